using Corvane.Gui.World;
using Corvane.Modules;
using Corvane.World;

namespace Corvane.Gui.Trade;

/// <summary>Over a home, who of those that live there has written to the order board. A click leads to the note.</summary>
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

    protected override void OnEnable()
    {
        OwnWhileEnabled(Inventory.Follow(UpdateProgress));
    }

    Task ShowNote() => order is { } note ? ScreenController.Screen<OrderBoardScreen>().Show(note) : Task.CompletedTask;

    /// <summary>How much of what is asked for the player has. Too much of one thing makes up for no other.</summary>
    void UpdateProgress()
    {
        if (order == null)
            return;
        var wallet = Inventory.InstanceReadonly;
        int total = order.required.Sum(stack => stack.amount), held = order.required.Sum(stack => Math.Clamp(wallet.Count(stack), 0, stack.amount));
        Pin.IsReady = held >= total;
        Pin.Progress = held < total ? held / (float)total : null;
    }
}
