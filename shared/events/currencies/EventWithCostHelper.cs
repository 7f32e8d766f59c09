using Corvane.Modules;

namespace Corvane;

static class EventWithCostHelper
{
    /// <summary>Sets the player's amount of an event's currency to the starting amount of a run.</summary>
    public static void OnAddedProgressInModule(IEventWithCost data, IMiniEventGuidProgress guidProgress)
    {
        Inventory.Instance.SpendAll(data.EventCurrencyCost, TransactionSource.MiniGameClearLife);
        if (data.GetCurrencyAmountOnStart() is { exists: true } start)
            Inventory.Instance.Award(start, checkStorage: false,
                new TransactionInfo(TransactionSource.MiniGameGetStartLife, details: guidProgress.AnalyticsGuidJson));
    }
}
