using Corvane.Services;

namespace Corvane.Gui.Trade;

/// <summary>Reports to analytics that the player has opened the market, and which offers were visible.</summary>
sealed class MarketTracking(MarketList offers)
{
    /// <summary>The indices of the offers that were already reported.</summary>
    readonly HashSet<int> _trackedSlots = [];

    bool _onOpenAnalyticSended;

    /// <summary>Must be called when the market opens.</summary>
    public void Begin()
    {
        _onOpenAnalyticSended = false;
        ForgetOffers();
    }

    /// <summary>Must be called when all offers were replaced.</summary>
    public void ForgetOffers() => _trackedSlots.Clear();

    /// <summary>Reports what wasn't reported yet. Must be called when other offers become visible.</summary>
    public void Track()
    {
        if (!_onOpenAnalyticSended)
            AnalyticsEvent.Create(DetailType.OpenMarketWindow).ClientTrack();
        _onOpenAnalyticSended = true;
        foreach (var (card, index) in offers.GetVisibleViewIndex())
        {
            if (card.data.offer == null || !_trackedSlots.Add(index))
                continue;
            // The index runs down each column. Analytics count columns from the left and rows from the bottom, both from 1.
            int lines = offers.lineCount;
            AnalyticsEvent.ViewMarketItem(card.data.offer, 1 + index / lines, lines - index % lines).ClientTrack();
        }
    }
}
