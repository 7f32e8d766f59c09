namespace Corvane;

/// <summary>How a promotion ended for the player. Its configuration names the class.</summary>
[SharedSerializable, InitializeType]
public class PromoResult
{
    static PromoResult() => Serialization.AddSerializer(
        new SerializationExtended.CallbackDiscriminatorSerializer<PromoResult, ItemId>(
            nameof(dataId), id => DroppedContent.Find<PromoData>(id)?.ResultType));

    public ItemId dataId { get; internal set; }

    public Timestamp completed { get; internal set; }

    public PromoCompleteMode completeMode { get; internal set; }

    /// <summary>When the player joined.</summary>
    public Timestamp startTime { get; internal set; }

    public static PromoResult Create(PromoProgress progress, PromoCompleteMode mode)
    {
        var result = (PromoResult)Activator.CreateInstance(progress.Data.ResultType)!;
        result.Init(progress, mode);
        return result;
    }

    public virtual void Init(PromoProgress progress, PromoCompleteMode mode)
    {
        dataId = progress.dataId;
        completed = Timestamp.Now;
        completeMode = mode;
        startTime = progress.started;
    }
}
