namespace Corvane;

/// <summary>The player's progress with one placement of a rewarded video.</summary>
[SharedSerializable]
public abstract class AdvertisementProgressBase
{
    /// <summary>The placement's configuration, which also names the class of its progress.</summary>
    public ItemId dataId { get; internal set; }

    /// <summary>When the video was last shown, or when the placement was armed.</summary>
    public Timestamp lastShowTime { get; internal set; }

    /// <summary>Shows on the day of <see cref="lastShowTime"/>.</summary>
    public int showCount { get; internal set; }

    /// <summary>Armed: the next show needs no cooldown.</summary>
    public bool isActive { get; internal set; }
}
