namespace Corvane;

/// <summary>The player's progress with a running promotion.</summary>
[SharedSerializable]
public abstract class PromoProgress
{
    public ItemId dataId { get; internal set; }

    public Timestamp started { get; internal set; }

    public Timestamp shown { get; internal set; }

    public virtual Timestamp StartTime => started;

    public PromoData Data => GameData.As<PromoData>(dataId, throwOnNotFound: true)!;
}
