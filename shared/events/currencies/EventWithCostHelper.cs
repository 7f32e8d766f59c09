using Corvane.Modules;

namespace Corvane;

static class EventWithCostHelper
{
    /// <summary>Replaces what the player has left of an event's currency with the amount for the start of a run.</summary>
    public static void OnAddedProgressInModule(IEventWithCost data, IMiniEventGuidProgress guidProgress)
    {
        Inventory.Instance.SpendAll(data.EventCurrencyCost, TransactionSource.MiniGameClearLife);
        if (data.GetCurrencyAmountOnStart() is { exists: true } start)
            Inventory.Instance.Award(start, checkStorage: false,
                new TransactionInfo(TransactionSource.MiniGameGetStartLife, details: guidProgress.AnalyticsGuidJson));
    }
}
