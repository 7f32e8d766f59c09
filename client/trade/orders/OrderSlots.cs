namespace Corvane.Gui.Trade;

/// <summary>The slots of the order board, in a grid.</summary>
sealed class OrderSlots : SimpleList<OrderSlotView, OrderSlotView.Data>
{
    /// <summary>The minimum number of slots. Some of them stay empty at first.</summary>
    const int MinCount = 9;

    /// <inheritdoc cref="OrderSlotView(Action{int}, Action{int})"/>
    public OrderSlots(Action<int> choose, Action<int> speedup) : base(() => new(choose, speedup)) => container = new Grid
    {
        CellSize = new(OrderItemView.Width, OrderItemView.Height),
        Gap = new(22),
        Columns = 3,
        Align = new(.5f, 1),
        Padding = new(20, 26),
        With = [new ShapeImage { Shape = new WellShape(Color.Hex(0xD9A871), Color.Hex(0xB9854F), 26) }],
        Rect = { Grow = 1 }
    };

    /// <param name="chosen">The index of the selected order, or -1.</param>
    public void Show(Order?[] orders, int chosen)
    {
        int count = Math.Max(MinCount, orders.Length);
        SetData(Enumerable.Range(0, count).Select(i => new OrderSlotView.Data(orders.At(i), i, IsChosen: i == chosen)));
    }
}
