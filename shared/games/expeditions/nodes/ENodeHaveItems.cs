using Corvane.Modules;

namespace Corvane;

/// <summary>A goal that is reached when the player owns a certain number of an item.</summary>
public class ENodeHaveItems : ENodeCondition
{
    public ItemStack items;

    public override int Total => items.amount;

    public override int GetProgress(ExpeditionNodeProgress? progress) => Inventory.InstanceReadonly.Count(items);

    public override IModulesSubscriber AddSubscribers(IModulesSubscriber subscriber) => subscriber.To<Inventory>();

    public override bool Validate(out string? error) => !items.exists ? Fail("Не указан требуемый предмет", out error) : base.Validate(out error);
}
