namespace Corvane.Gui.Trade;

/// <summary>A slot of the order board. When its order is replaced, the old order shrinks before the new one appears.</summary>
/// <param name="choose">Called with the index of the slot when the player clicks its order.</param>
/// <param name="speedup">Called with the index of the slot when the player wants to pay for its next order instead of waiting for it.</param>
public sealed class OrderSlotView(Action<int> choose, Action<int> speedup) : UIComponent, IDataView<OrderSlotView.Data>
{
    /// <summary>The time in which a completed or removed order disappears, in seconds.</summary>
    const float LeaveTime = .2f;

    /// <summary>The order that the player has seen last on this visit, or null. It disappears with an animation when another one replaces it.</summary>
    Order? _order;

    /// <param name="Order">The order, even if the slot is still waiting for it. Null for an empty slot.</param>
    public readonly record struct Data(Order? Order, int Index, bool IsChosen);

    /// <summary>The view of the current order. Null until <see cref="SetData"/> is called.</summary>
    public OrderItemView View { get; private set; } = null!;

    public void SetData(Data data)
    {
        var before = _order;
        _order = data.Order;
        // Other orders may have changed. A new view for the same state would end a press on the old one without a click.
        if (View != null && View.Shows(data))
            return;
        Object.DestroyChildren();
        var clicked = data.Order is { IsCooldown: false } ? choose : speedup;
        View = Object.AddChild(new OrderItemView(data, () => clicked(data.Index)));
        if (before == null || before.i == data.Order?.i)
            return;
        var old = Object.AddChild(new OrderItemView(data with { Order = before }, clicked: null));
        old.Object.ScaleTo(0, LeaveTime, Ease.InQuad).InRealTime().OnEnd(_ => old.DestroyObject());
        View.Pop().After(LeaveTime);
    }

    /// <summary>Lets the next order appear without an animation, because the player hasn't seen the current one on this visit.</summary>
    public void ForgetOrder() => _order = null;
}
