namespace Corvane;

/// <summary>The settings of a tip: until which player level it is shown, and how often.</summary>
public class TipData
{
    public TipId id;

    /// <summary>The player level from which the tip isn't shown any more. A negative number means no limit.</summary>
    public int untilLevel;

    /// <summary>How often the player must read the tip until it isn't shown any more.</summary>
    public int count = 1;

    public Duration cooldown;

    /// <summary>The time between this tip and the next one, in seconds. If negative, <see cref="TipsData.showDelay"/> is used.</summary>
    public float customNextDelay = -1;
}
