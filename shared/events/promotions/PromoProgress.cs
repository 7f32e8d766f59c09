namespace Corvane;

/// <summary>The player's progress in a running promotion. <see cref="PromoData.ProgressType"/> defines which subclass is used.</summary>
[SharedSerializable, InitializeType]
public abstract class PromoProgress
{
    static PromoProgress() => Serialization.AddSerializer(
        new SerializationExtended.CallbackDiscriminatorSerializer<PromoProgress, ItemId>(
            nameof(dataId), id => DroppedContent.Find<PromoData>(id)?.ProgressType));

    public ItemId dataId { get; internal set; }

    public Timestamp started { get; internal set; }

    /// <summary>The time at which the promotion started. Some promotions update it when they are refreshed or shown.</summary>
    public Timestamp shown { get; internal set; }

    public PromoData Data => GameData.As<PromoData>(dataId, throwOnNotFound: true)!;

    /// <summary>Whether the promotion should open automatically again. Usually false, because <see cref="Create"/> sets <see cref="shown"/>.</summary>
    public virtual bool NeedToShow => shown.IsNull;

    public virtual Timestamp StartTime => started;

    /// <summary>Whether the promotion is over. It is then completed automatically.</summary>
    public abstract bool CanComplete { get; }

    /// <summary>Whether the server must call <see cref="Validate"/> when the player connects.</summary>
    internal virtual bool NeedValidate => false;

    /// <summary>Whether the promotion is running but has nothing to show at the moment.</summary>
    public virtual bool Hidden => IsCooldown || IsUnneeded;

    /// <summary>Whether the player can't use what the promotion sells at the moment, for example because they already own it.</summary>
    public virtual bool IsUnneeded => false;

    public virtual bool IsCooldown => false;

    /// <summary>Whether the promotion's content is outdated. <see cref="Refresh"/> must then be called before the promotion is shown.</summary>
    public virtual bool NeedRefresh => false;

    /// <summary>The way in which the promotion would end if it ended now.</summary>
    public virtual PromoCompleteMode Result => PromoCompleteMode.Completed;

    /// <summary>Creates the progress of a promotion that starts now. The caller adds it to <see cref="Modules.Promotions.progress"/>.</summary>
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

    /// <summary>Called at the end of the promotion, before a result replaces this progress in the profile.</summary>
    public virtual void PreComplete(PromoCompleteMode mode)
    {
    }

    /// <summary>Called at the end of the promotion, after a result has replaced this progress in the profile.</summary>
    public virtual void Complete(PromoCompleteMode mode)
    {
    }

    public virtual void Validate(bool reconnecting)
    {
    }

    /// <summary>Adds data that older versions of the game didn't store, and removes references to records that no longer exist.</summary>
    internal virtual void Repair()
    {
    }

    /// <summary>Raised when a promotion has ended.</summary>
    /// <param name="progress">The promotion's progress. That of a scheduled event no longer contains the times of the run.</param>
    public readonly record struct CompleteEvent(PromoProgress progress) : IServerEvent;
}

/// <summary>The player's progress in a promotion whose record has the class <typeparamref name="T"/>.</summary>
public abstract class PromoProgress<T> : PromoProgress where T : PromoData
{
    public new T Data => (T)base.Data;
}
