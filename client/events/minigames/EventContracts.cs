using Corvane.Gui;
using Corvane.Modules;
using Corvane.Services;

namespace Corvane.Events;

/// <summary>An event in which the player's score earns awards stage by stage.</summary>
public interface IPromoStageAwards
{
    LeaderboardAwardData AwardData { get; }

    /// <summary>The icon of the points.</summary>
    Sprite? ScoreSprite => AwardData.scoreSprite.GetSprite();
}

/// <summary>An event in which players compete on a leaderboard.</summary>
public interface IPromoLeaderboard : IPromoStageAwards
{
    bool HasLeaderboard { get; }

    /// <summary>The leaderboard that the server sent last, or null if the server hasn't sent any yet.</summary>
    TLE.TLELeaderboard? Leaderboard { get; }

    bool IsActiveTimeRange { get; }

    /// <summary>The title above the leaderboard while it shows no final results.</summary>
    LString EmptyRatingHeader { get; }

    /// <summary>Returns how many ranks a player has gained since the leaderboard was last shown. Negative if the player has lost ranks.</summary>
    int RatingOffsetForPlayer(string? playerId);

    /// <summary>Stores the leaderboard, so that <see cref="RatingOffsetForPlayer"/> can compare the next one with it.</summary>
    void SaveLeaderboard();
}

/// <summary>An event in which playing costs lives. In the digging event, these are shovels.</summary>
public interface IEventWithCostBehaviour : IEventPromoBehavior
{
    IEventWithCost EventWithCost { get; }

    /// <summary>The lives that the player has.</summary>
    ItemStack Life { get; }

    bool CanAddLife { get; }

    /// <summary>Opens the screen where the player can get more lives.</summary>
    /// <returns>The result of the purchase, or null if the player got nothing.</returns>
    Task<PurchaseResult?> ShowNeedLifeScreen();

    /// <summary>Creates the analytics event for a purchase of lives.</summary>
    /// <param name="amount">The number of lives that were bought.</param>
    AnalyticsEvent CreateOnBuyLifeAnalyticsEvent(int amount);
}

/// <summary>An event in which the player can regularly collect a free item, such as shovels or energy.</summary>
public interface IEventWithAccumulatableItemBehaviour : IEventPromoBehavior
{
    bool CanCollectFreeCurrency { get; }

    /// <summary>The amount that the player gets each time they collect the free item.</summary>
    int AccumulationCount { get; }

    Duration AccumulationDuration { get; }

    /// <summary>The time at which the player can collect the free item again.</summary>
    Timestamp AccumulationTime { get; }
}

/// <summary>An event in which the player spends energy that refills over time. The event's icon shows how much energy is left.</summary>
public interface IEventWithEnergyBehaviour
{
    CurrencyAmount Energy { get; }
}
