using Corvane.Modules;
using Corvane.Services;

namespace Corvane.Events;

/// <summary>An event whose score earns awards on the way.</summary>
public interface IPromoStageAwards
{
    Sprite? ScoreSprite { get; }
    LeaderboardAwardData AwardData { get; }
}

/// <summary>Players compete in it.</summary>
public interface IPromoLeaderboard : IPromoStageAwards
{
    bool HasLeaderboard { get; }

    /// <summary>As it was last heard of; none before that.</summary>
    TLE.TLELeaderboard? Leaderboard { get; }

    bool IsActiveTimeRange { get; }

    /// <summary>Said where there is no ranking yet.</summary>
    LString EmptyRatingHeader { get; }

    /// <summary>Places won since the player last looked; below 0 when they were lost.</summary>
    int RatingOffsetForPlayer(string? playerId);

    /// <param name="row">Of the awards, the best first.</param>
    /// <returns>Null beyond the last one.</returns>
    EventLeaderboardAward? GetAward(int row);

    /// <param name="block">A row of the awards. Those beyond the last heading share it.</param>
    LString? GetLeaderboardHeader(int block);

    /// <summary>The player has seen it as it is now.</summary>
    void SaveLeaderboard();
}

/// <summary>Something is played in it.</summary>
public interface IEventPlayMinigame
{
    int Score { get; }
    EventData EventData { get; }

    /// <returns>Ends when the player comes back; false when nothing was played.</returns>
    Task<bool> PlayMinigame();
}

/// <summary>Each game in it costs a life.</summary>
public interface IEventWithCostBehaviour : IEventPromoBehavior
{
    IEventWithCost EventWithCost { get; }

    /// <summary>Those that the player has.</summary>
    ItemStack Life { get; }

    bool CanAddLife { get; }

    /// <summary>Shows where to get more.</summary>
    /// <returns>What the player got; null for nothing.</returns>
    Task<PurchaseResult?> ShowNeedLifeScreen();

    /// <param name="amount">Lives that were bought.</param>
    AnalyticsEvent CreateOnBuyLifeAnalyticsEvent(int amount);
}

/// <summary>Its currency is also given away, from time to time.</summary>
public interface IEventWithAccumulatableItemBehaviour : IEventPromoBehavior
{
    bool CanCollectFreeCurrency { get; }

    /// <summary>So much is waiting, or comes next.</summary>
    int AccumulationCount { get; }

    Duration AccumulationDuration { get; }

    /// <summary>When the next of it comes.</summary>
    Timestamp AccumulationTime { get; }
}

/// <summary>It takes energy, which grows by itself. Its icon shows how much there is.</summary>
public interface IEventWithEnergyBehaviour
{
    CurrencyAmount Energy { get; }
}
