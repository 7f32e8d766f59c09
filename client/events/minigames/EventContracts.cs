using Corvane.Gui;
using Corvane.Services;

namespace Corvane.Events;

// The behaviour of an event implements these interfaces for what the event has, so that one view can show it for all events.

/// <summary>An event in which the player's score earns awards stage by stage.</summary>
public interface IPromoStageAwards
{
    LeaderboardAwardData AwardData { get; }
    Sprite? ScoreSprite => AwardData.ScoreSprite.GetSprite();
}

/// <summary>An event in which players compete on a leaderboard.</summary>
public interface IPromoLeaderboard : IPromoStageAwards
{
    /// <summary>Whether the player has a place on a leaderboard. Players get one with their first award.</summary>
    bool HasLeaderboard { get; }

    /// <summary>The leaderboard that the server sent last, or null if there is none.</summary>
    TLE.TLELeaderboard? Leaderboard { get; }

    /// <summary>Whether the event's time isn't up yet, so that the ranks can still change.</summary>
    bool IsActiveTimeRange { get; }

    /// <summary>The title above the leaderboard while it shows no final results.</summary>
    LString EmptyRatingHeader { get; }

    /// <summary>Returns how many ranks a player has gained since the previous leaderboard was loaded. Negative if the player has lost ranks.</summary>
    int RatingOffsetForPlayer(string? playerId);

    /// <summary>Returns one of the awards for the final ranks, or null if there are fewer.</summary>
    /// <param name="block">The index of the award. 0 is the best.</param>
    EventLeaderboardAward? GetAward(int block) => AwardData.leaderboardAwards.At(block);

    /// <summary>Returns the heading above the players who get this award.</summary>
    LString? GetLeaderboardHeader(int block) => AwardData.GetHeader(block);

    /// <summary>Stores the leaderboard, so that <see cref="RatingOffsetForPlayer"/> compares the next one with it.</summary>
    void SaveLeaderboard();
}

/// <summary>An event with a mini-game.</summary>
public interface IEventPlayMinigame
{
    int Score { get; }
    EventData EventData { get; }

    /// <summary>Plays the next level. If the player has no lives, first opens the screen that offers some.</summary>
    /// <returns>True if a level was played. The task completes when the player has left the game.</returns>
    Task<bool> PlayMinigame();
}

/// <summary>An event in which playing costs lives. In the digging event, these are shovels.</summary>
public interface IEventWithCostBehaviour : IEventPromoBehavior
{
    IEventWithCost EventWithCost { get; }

    /// <summary>The lives that the player has.</summary>
    ItemStack Life { get; }

    /// <summary>Whether the player can get more lives. False if they would be useless, for example after the event's end.</summary>
    bool CanAddLife { get; }

    /// <summary>Opens the screen where the player can get more lives.</summary>
    /// <returns>The result of the purchase. If the player got nothing, it is null or has an error.</returns>
    Task<PurchaseResult?> ShowNeedLifeScreen();

    AnalyticsEvent CreateOnBuyLifeAnalyticsEvent(int amount);
}

/// <summary>An event in which the player can regularly collect a free item, such as shovels or energy.</summary>
public interface IEventWithAccumulatableItemBehaviour : IEventPromoBehavior
{
    bool CanCollectFreeCurrency { get; }

    /// <summary>The amount that the player gets each time they collect the free item.</summary>
    int AccumulationCount { get; }

    /// <summary>How long the player must wait after collecting the free item.</summary>
    Duration AccumulationDuration { get; }

    /// <summary>The time at which the player can collect the free item again.</summary>
    Timestamp AccumulationTime { get; }
}

/// <summary>An event in which the player spends energy that refills over time. The event's icon shows how much energy is left.</summary>
public interface IEventWithEnergyBehaviour
{
    CurrencyAmount Energy { get; }
}
