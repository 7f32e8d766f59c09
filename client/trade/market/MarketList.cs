using Corvane.Services;

namespace Corvane.Gui.Trade;

/// <summary>The stalls of the market in two rows, which scroll horizontally if there are too many. Analytics are told which offers the player sees.</summary>
public sealed class MarketList : HorizontalScrollableList<MarketSlotView.Data, MarketSlotView>
{
    /// <summary>The indices of the offers that were already reported to analytics.</summary>
    readonly HashSet<int> _trackedSlots = [];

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

    /// <summary>Scrolls to the first stall. From now on, all offers can be reported again.</summary>
    public void BeginWithFirstOffer()
    {
        _trackedSlots.Clear();
        scroll.Value = default;
    }

    /// <summary>Reports the visible offers to analytics, each of them only once.</summary>
    public void TrackOffers()
    {
        foreach (var (card, index) in GetVisibleViewIndex())
            if (card.data.offer is { } offer && _trackedSlots.Add(index))
                // The index runs down each column. Analytics count columns from the left and rows from the bottom, both from 1.
                AnalyticsEvent.ViewMarketItem(offer, 1 + index / lineCount, lineCount - index % lineCount).ClientTrack();
    }

    protected override float GetWidth(MarketSlotView.Data item) => MarketSlotView.Width;

    protected override MarketSlotView Instantiate() => new();
}
