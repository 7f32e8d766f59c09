namespace Corvane;

/// <summary>An amount that grows by itself, one unit a period, up to a limit, and counts purchases a day.</summary>
[SharedSerializable]
public abstract class AccumulatableAmount
{
    /// <summary>Units held, without those that grew since <see cref="updated"/>.</summary>
    public int count { get; internal set; }

    /// <summary>Start of the running period; null for an amount that does not grow.</summary>
    public Timestamp updated { get; internal set; }

    /// <summary>Game day of the last purchase that was counted.</summary>
    public int day { get; internal set; }

    public int dailyBought { get; internal set; }
}
