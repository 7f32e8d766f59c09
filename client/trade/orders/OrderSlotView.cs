namespace Corvane.Gui.Trade;

/// <summary>A slot of the order board. When its order is replaced, the old order shrinks before the new one appears.</summary>
/// <param name="choose">Called when the player clicks the order.</param>
/// <param name="speedup">Called when the player wants to pay for the next order instead of waiting for it.</param>
public sealed class OrderSlotView(int index, Action choose, Action speedup) : UIComponent
{
    /// <summary>The order that the player has seen last on this visit, or null. It disappears with an animation when another one replaces it.</summary>
    Order? _order;

    /// <summary>The look of the <see cref="View"/>. If it stays the same, the view isn't replaced when the player's items change.</summary>
    string _look = "";

    /// <summary>The view of the current order. Null until <see cref="Show"/> is called.</summary>
    public OrderItemView View { get; private set; } = null!;

    /// <param name="order">The order, or null for an empty slot.</param>
    public void Show(Order? order, bool isChosen)
    {
        var before = _order;
        _order = order;
        var look = OrderItemView.GetLook(order, isChosen);
        if (View != null && look == _look)
            return;
        _look = look;
        Object.DestroyChildren();
        View = new OrderItemView(order, index, isChosen, choose, speedup);
        Object.AddChild(View);
        if (before != null && before.i != order?.i)
            View.Replace(Object.AddChild(new OrderItemView(before, index, isChosen)));
    }

    /// <summary>Lets the next order appear without an animation, because the player hasn't seen the current one on this visit.</summary>
    public void ForgetOrder() => _order = null;
}
