using Corvane.Modules;

namespace Corvane;

static class EventWithCostHelper
{
    /// <summary>Resets an event's currency to its starting amount when the event starts.</summary>
    public static void OnAddedProgressInModule(IEventWithCost data, IMiniEventGuidProgress guidProgress)
    {
        Inventory.Instance.SpendAll(data.EventCurrencyCost, TransactionSource.MiniGameClearLife);
        if (data.GetCurrencyAmountOnStart() is { exists: true } start)
            Inventory.Instance.Award(start, checkStorage: false,
                new TransactionInfo(TransactionSource.MiniGameGetStartLife, details: guidProgress.AnalyticsGuidJson));
    }
}
