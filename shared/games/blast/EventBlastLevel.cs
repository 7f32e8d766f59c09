namespace Corvane;

/// <summary>A level of an event with the tile puzzle.</summary>
public sealed class EventBlastLevel : BlastLevel
{
    /// <summary>The <see cref="complexity"/> of a level that doesn't come from a pool.</summary>
    public const int NoComplexity = -1;

    /// <summary>The points for winning the level.</summary>
    public int levelScore { get; internal set; }

    /// <summary>The id of the event's record.</summary>
    public ItemId eventData { get; internal set; }

    /// <summary>The index of the pool from which the level comes.</summary>
    public int complexity { get; internal set; }

    /// <summary>Whether the player still had the event's free continuation when this round started.</summary>
    public bool hasFreeRedeemOnStart { get; internal set; }

    public BlastEventData Data => GameData.As<BlastEventData>(eventData, throwOnNotFound: true)!;

    /// <summary>The index of the next price for continuing the round. Negative if the player can continue for free.</summary>
    public int RedeemIndex => Math.Max(buyMoves, 0) - (hasFreeRedeemOnStart ? 1 : 0);

    public override ItemStack LevelCost => Data.eventCurrencyCost;

    public override int MovesBuyAmount => Data.buyMovesCount;

    public override ItemStack[] GetMovesCost() => RedeemIndex < 0 ? [] : GetMovesCost(RedeemIndex);

    /// <summary>Returns a price for continuing the round.</summary>
    /// <param name="redeemIndex">The index of the price in <see cref="TLEEventData.redeemData"/>. The last price also applies to higher indices.</param>
    public ItemStack[] GetMovesCost(int redeemIndex) =>
        Data.redeemData is { Length: > 0 } prices ? [.. prices[Math.Min(redeemIndex, prices.Length - 1)].items] : [];

    public string GetComplexityName() => complexity < 0 ? "Tutorial"
        : Enum.IsDefined((BlastEventLevelPoolData.Complexity)complexity) ? ((BlastEventLevelPoolData.Complexity)complexity).ToString()
        : "Unknown";
}

/// <summary>The next levels of a pool, as indices in <see cref="BlastEventLevelPoolData.LevelPoolSettings.levels"/>.</summary>
[SharedSerializable]
public sealed class EventBlastLevelPool
{
    public List<int> levels { get; internal set; } = [];
}
