using Corvane.Modules;

namespace Corvane;

// The lives that games cost. They refill over time up to a limit, but players can also have more. A victory returns the life, with one exception: if
// the lives have refilled to the limit during the game, the player has lost nothing. Players who had more than the limit always get it back.
public abstract partial class TLEEventPromoProgress
{
    EventCostItemAmount Lives => Inventory.InstanceReadonly.eventCostItems[Data.eventCurrencyCost.eventCostItem!]!;

    /// <summary>Returns whether the player has more lives than the limit up to which they refill.</summary>
    public bool IsEventCurrencyOverLimit() => Lives.Count > Lives.GetLimit();

    void SpendLife()
    {
        // Simulations need no details for analytics.
        string details = Profile.current is TestProfile ? "" : AnalyticsGuidJson;
        Inventory.Instance.Spend(Data.eventCurrencyCost, new TransactionInfo(TransactionSource.MiniGameSpendLife, details: details));
    }

    /// <summary>Returns the life that a game has cost.</summary>
    /// <param name="wasOverLimit">The result of <see cref="IsEventCurrencyOverLimit"/> before the game.</param>
    void ReturnLife(bool wasOverLimit)
    {
        if (!wasOverLimit && Lives.IsFilled)
            return;
        var info = new TransactionInfo(TransactionSource.MiniGameAwardLife, 1, AnalyticsGuidJson);
        Inventory.Instance.Award(Data.eventCurrencyCost, checkStorage: false, info);
    }
}
