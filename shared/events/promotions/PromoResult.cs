namespace Corvane;

/// <summary>The result of a promotion that has ended. <see cref="PromoData.ResultType"/> defines which subclass is used.</summary>
[SharedSerializable, InitializeType]
public class PromoResult
{
    static PromoResult() => Serialization.AddSerializer(
        new SerializationExtended.CallbackDiscriminatorSerializer<PromoResult, ItemId>(
            nameof(dataId), id => DroppedContent.Find<PromoData>(id)?.ResultType));

    public ItemId dataId { get; internal set; }

    public Timestamp completed { get; internal set; }

    public PromoCompleteMode completeMode { get; internal set; }

    /// <summary>The time at which the promotion started for this player.</summary>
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
