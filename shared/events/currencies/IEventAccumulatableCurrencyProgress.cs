namespace Corvane;

/// <summary>The player's progress in an event that regularly gives its currency for free.</summary>
public interface IEventAccumulatableCurrencyProgress : IEventPromoProgress, ITimedPromoProgress
{
    /// <summary>The time from which the player can collect the next gift.</summary>
    Timestamp AccumulationTime { get; }

    bool CanCollectCurrency { get; }

    /// <summary>Gives the player the available gift, and starts the wait for the next one.</summary>
    void CollectCurrency();
}
