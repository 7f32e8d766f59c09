namespace Corvane;

/// <summary>When a hint is given, and how often.</summary>
public class TipData
{
    public TipId id;

    /// <summary>Given below this player level; a negative one is no limit.</summary>
    public int untilLevel;

    /// <summary>The player has followed it so often that it never comes again.</summary>
    public int count = 1;

    public Duration cooldown;

    /// <summary>Seconds until the next hint; the usual pause when negative.</summary>
    public float customNextDelay = -1;
}
