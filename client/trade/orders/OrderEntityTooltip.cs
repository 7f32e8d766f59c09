using Corvane.Gui.World;
using Corvane.World;

namespace Corvane.Gui.Trade;

/// <summary>The sign above a building whose resident or guest has placed an order. A click opens the order.</summary>
public sealed class OrderEntityTooltip : PinTooltip
{
    public OrderEntityTooltip() : base("letter") => Pin.Clicked = () => entityBehaviour.Alive()?.Tap(ShowNote);

    public Order? order { get; private set; }

    public Task Show(EntityBehaviour entity, Order order)
    {
        UpdateOrder(order);
        return Show(entity);
    }

    public void UpdateOrder(Order order)
    {
        if (this.order == order)
            return;
        this.order = order;
        if (order.character?.Data is { } person)
            Pin.Icon = person.icon.guid;
        UpdateProgress();
    }

    protected override void OnEnable() => OwnWhileEnabled(Inventory.Follow(UpdateProgress));

    Task ShowNote() => order is { } note ? ScreenController.Screen<OrderBoardScreen>().Show(note) : Task.CompletedTask;

    /// <summary>Shows which fraction of the required items the player has. Items beyond the required amount don't count.</summary>
    void UpdateProgress()
    {
        if (order == null)
            return;
        var wallet = Inventory.InstanceReadonly;
        int total = order.required.Sum(stack => stack.amount), held = order.required.Sum(stack => Math.Clamp(wallet.Count(stack), 0, stack.amount));
        Pin.ShowProgress(held, total);
    }
}
