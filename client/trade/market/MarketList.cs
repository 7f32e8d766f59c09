namespace Corvane.Gui.Trade;

/// <summary>The stalls of the market in two rows, which scroll horizontally if there are too many.</summary>
public sealed class MarketList : HorizontalScrollableList<MarketSlotView.Data, MarketSlotView>
{
    public MarketList()
    {
        lineCount = 2;
        linesFromTop = true;
        lineHeight = MarketSlotView.Height;
        lineSpacing = 14;
        spacing = 0;
        onlyScrollExceeding = true;
        scroll.OnTap = e =>
        {
            if (GetDragView(e, precise: true, out int index) is { } card)
                Clicked?.Invoke(card, index);
        };
    }

    /// <summary>Called with the stall that the player has clicked, and its index.</summary>
    public Action<MarketSlotView, int>? Clicked { get; set; }

    protected override float GetWidth(MarketSlotView.Data item) => MarketSlotView.Width;

    protected override MarketSlotView Instantiate() => new();
}
