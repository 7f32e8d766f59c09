using Corvane.Modules;

namespace Corvane;

static class EventWithCostHelper
{
    /// <summary>Each run begins with the same amount of the event's currency.</summary>
    public static void OnAddedProgressInModule(IEventWithCost data, IMiniEventGuidProgress guidProgress)
    {
        Inventory.Instance.SpendAll(data.EventCurrencyCost, TransactionSource.MiniGameClearLife);
        if (data.GetCurrencyAmountOnStart() is { exists: true } start)
            Inventory.Instance.Award(start, checkStorage: false,
                new TransactionInfo(TransactionSource.MiniGameGetStartLife, details: guidProgress.AnalyticsGuidJson));
    }
}
