using Corvane.Modules;

namespace Corvane.Gui.Spending;

/// <summary>All of the stack is missing.</summary>
public class DefaultNeedItemResource(ItemStack item) : INeedItemResource
{
    public ItemStack Stack => item;

    public ItemStack MissingStack => item.WithAmount(Missing);

    public virtual int Missing => Bought ? 0 : item.amount;

    public bool Bought { get; set; }

    public int GetCashCost() => SharedUtils.GetCashCost(MissingStack);

    public async Task Buy(LocationType? location)
    {
        var request = MissingStack.BuyRequest(location);
        Bought = true;
        try
        {
            await request;
        }
        catch
        {
            Bought = false;
            throw;
        }
    }
}

/// <summary>What the player owns isn't missing.</summary>
public sealed class NeedItemWithInventoryResource(ItemStack item) : DefaultNeedItemResource(item)
{
    /// <summary>Not above 0 when there is enough.</summary>
    public override int Missing => Bought ? 0 : Stack.amount - Inventory.InstanceReadonly.Count(Stack);
}
