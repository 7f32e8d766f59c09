namespace Corvane;

/// <summary>The player's progress with a running promotion. Its configuration names the class.</summary>
[SharedSerializable, InitializeType]
public abstract class PromoProgress
{
    static PromoProgress() => Serialization.AddSerializer(
        new SerializationExtended.CallbackDiscriminatorSerializer<PromoProgress, ItemId>(
            nameof(dataId), id => DroppedContent.Find<PromoData>(id)?.ProgressType));

    public ItemId dataId { get; internal set; }

    public Timestamp started { get; internal set; }

    /// <summary>When the player last saw it.</summary>
    public Timestamp shown { get; internal set; }

    public PromoData Data => GameData.As<PromoData>(dataId, throwOnNotFound: true)!;

    public virtual bool NeedToShow => shown.IsNull;

    public virtual Timestamp StartTime => started;

    /// <summary>It is over: the next check completes it.</summary>
    public abstract bool CanComplete { get; }

    /// <summary>The server must look after it when the player connects.</summary>
    internal virtual bool NeedValidate => false;

    /// <summary>Runs, but has nothing to show now.</summary>
    public virtual bool Hidden => IsCooldown || IsUnneeded;

    /// <summary>The player has what it sells, and can't use it twice.</summary>
    public virtual bool IsUnneeded => false;

    public virtual bool IsCooldown => false;

    /// <summary>It has become old, and is made anew when the player sees it.</summary>
    public virtual bool NeedRefresh => false;

    /// <summary>How it would end now.</summary>
    public virtual PromoCompleteMode Result => PromoCompleteMode.Completed;

    /// <summary>Starts a promotion. Only the module that keeps it makes it run.</summary>
    public static PromoProgress Create(PromoData data)
    {
        var progress = (PromoProgress)Activator.CreateInstance(data.ProgressType)!;
        progress.dataId = data.itemId;
        progress.started = progress.shown = Timestamp.Now;
        progress.OnCreate();
        return progress;
    }

    public virtual void OnCreate()
    {
    }

    public virtual void OnShow()
    {
    }

    public virtual void Refresh()
    {
    }

    public virtual void OnAddedInModule()
    {
    }

    /// <summary>Runs before a result takes its place.</summary>
    public virtual void PreComplete(PromoCompleteMode mode)
    {
    }

    /// <summary>Runs afterwards.</summary>
    public virtual void Complete(PromoCompleteMode mode)
    {
    }

    public virtual void Validate(bool reconnecting)
    {
    }

    /// <summary>Makes what an older build hasn't stored, and leaves out what the content no longer has.</summary>
    internal virtual void Repair()
    {
    }

    /// <summary>A promotion has ended.</summary>
    /// <param name="progress">As it was then.</param>
    public readonly record struct CompleteEvent(PromoProgress progress) : IServerEvent;
}

/// <summary>Progress with a promotion whose configuration is a <typeparamref name="T"/>.</summary>
public abstract class PromoProgress<T> : PromoProgress where T : PromoData
{
    public new T Data => (T)base.Data;
}
