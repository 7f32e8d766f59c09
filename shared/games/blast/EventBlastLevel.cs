namespace Corvane;

/// <summary>A level of an event.</summary>
public sealed class EventBlastLevel : BlastLevel
{
    /// <summary>Of a level that comes before all pools.</summary>
    public const int NoComplexity = -1;

    /// <summary>What winning it is worth.</summary>
    public int levelScore { get; internal set; }

    /// <summary>The event.</summary>
    public ItemId eventData { get; internal set; }

    /// <summary>The pool that it came from.</summary>
    public int complexity { get; internal set; }

    /// <summary>The first time that this round goes on is free.</summary>
    public bool hasFreeRedeemOnStart { get; internal set; }

    public BlastEventData Data => GameData.As<BlastEventData>(eventData, throwOnNotFound: true)!;

    /// <summary>Which price comes next; below 0 while it is free.</summary>
    public int RedeemIndex => Math.Max(buyMoves, 0) - (hasFreeRedeemOnStart ? 1 : 0);

    public override ItemStack LevelCost => Data.eventCurrencyCost;

    public override int MovesBuyAmount => Data.buyMovesCount;

    public override ItemStack[] GetMovesCost() => RedeemIndex < 0 ? [] : GetMovesCost(RedeemIndex);

    /// <param name="redeemIndex">Which price. The last one stays.</param>
    public ItemStack[] GetMovesCost(int redeemIndex) =>
        Data.redeemData is { Length: > 0 } prices ? [.. prices[Math.Min(redeemIndex, prices.Length - 1)].items] : [];

    public string GetComplexityName() => complexity < 0 ? "Tutorial"
        : Enum.IsDefined((BlastEventLevelPoolData.Complexity)complexity) ? ((BlastEventLevelPoolData.Complexity)complexity).ToString()
        : "Unknown";
}

/// <summary>Levels of a pool that are still to come, as positions in it.</summary>
[SharedSerializable]
public sealed class EventBlastLevelPool
{
    public List<int> levels { get; internal set; } = [];
}
