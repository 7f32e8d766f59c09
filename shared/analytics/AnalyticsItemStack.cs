using Corvane.Modules;

namespace Corvane;

/// <summary>A stack, as reported to analytics.</summary>
[SharedSerializable]
public abstract class AnalyticsItemStack
{
    [Serialized] public readonly string? resource_type;
    [Serialized] public readonly string? item_id;

    protected AnalyticsItemStack(ItemStack stack)
    {
        resource_type = AnalyticsEvent.GetResourceType(stack)?.ToString();
        item_id = stack.IsAnyItem ? stack.itemId.ToKeyString() : null;
    }

    /// <summary>The amounts to report for a stack: its amount, the required amount, or the required amount and what the player owns.</summary>
    public enum Type
    {
        Amount = 0,
        Required = 1,
        InventoryRequired = 2,
    }

    public static AnalyticsItemStack GetStack(ItemStack stack, Type type) => type switch
    {
        Type.InventoryRequired => new InventoryRequiredItemStack(stack),
        Type.Required => new RequiredItemStack(stack),
        _ => new AmountItemStack(stack),
    };

    public static string ToJsonString(ItemStack stack, Type type) => Serialization.SerializeToString(GetStack(stack, type));
}

public sealed class AmountItemStack(ItemStack stack) : AnalyticsItemStack(stack)
{
    public readonly int amount = stack.amount;
}

public class RequiredItemStack(ItemStack stack) : AnalyticsItemStack(stack)
{
    public readonly int amount_required = stack.amount;
}

/// <summary>A stack that the player needs, together with the amount that the player owns.</summary>
public sealed class InventoryRequiredItemStack(ItemStack stack) : RequiredItemStack(stack)
{
    public readonly int amount_on_hands = Inventory.InstanceReadonly.Count(stack);
}
