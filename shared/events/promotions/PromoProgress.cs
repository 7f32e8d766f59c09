namespace Corvane;

/// <summary>The player's progress in a running promotion, such as an offer or an event.</summary>
/// <remarks>
/// <para><see cref="PromoData.ProgressType"/> defines which subclass is used. The requests of <see cref="Modules.Promotions"/> call its methods:</para>
/// <list type="number">
/// <item>When the promotion starts: <see cref="OnCreate"/>, then <see cref="OnAddedInModule"/>.</item>
/// <item>While it is running: <see cref="Refresh"/>, <see cref="OnShow"/> and, after a login, <see cref="Validate"/>, each only if it is necessary.</item>
/// <item>When it ends: <see cref="PreComplete"/>, then <see cref="Complete"/>.</item>
/// </list>
/// </remarks>
[SharedSerializable, InitializeType]
public abstract class PromoProgress
{
    // Profiles don't contain the name of the subclass, so the serializer gets it from the promotion's record. Without a record, the progress is dropped.
    static PromoProgress() => Serialization.AddSerializer(
        new SerializationExtended.CallbackDiscriminatorSerializer<PromoProgress, ItemId>(
            nameof(dataId), id => DroppedContent.Find<PromoData>(id)?.ProgressType));

    public ItemId dataId { get; internal set; }

    public Timestamp started { get; internal set; }

    /// <summary>The last time that the promotion started, was refreshed, or was opened while <see cref="NeedToShow"/> was true.</summary>
    public Timestamp shown { get; internal set; }

    public PromoData Data => GameData.As<PromoData>(dataId, throwOnNotFound: true)!;

    /// <summary>Whether the promotion should open automatically again. By default false, because <see cref="Create"/> sets <see cref="shown"/>.</summary>
    /// <remarks>Promotions that open again, for example once a day, override this property. The client itself opens new promotions once.</remarks>
    public virtual bool NeedToShow => shown.IsNull;

    public virtual Timestamp StartTime => started;

    /// <summary>Whether the promotion is over. It is then completed automatically.</summary>
    public abstract bool CanComplete { get; }

    /// <summary>Whether the server must call <see cref="Validate"/> when the player connects.</summary>
    internal virtual bool NeedValidate => false;

    /// <summary>Whether the promotion is running but has nothing to sell to the player at the moment.</summary>
    public virtual bool Hidden => IsCooldown || IsUnneeded;

    /// <summary>Whether the player can't use what the promotion sells at the moment, for example because they already own it.</summary>
    public virtual bool IsUnneeded => false;

    /// <summary>Whether the promotion sells nothing at the moment, but will do so again soon without any action of the player.</summary>
    public virtual bool IsCooldown => false;

    /// <summary>Whether the promotion's content is outdated. The client then requests a <see cref="Refresh"/>.</summary>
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

    /// <summary>Called once for new progress, which the profile doesn't contain yet. Not called when stored progress is loaded.</summary>
    public virtual void OnCreate()
    {
    }

    /// <summary>Called after <see cref="OnCreate"/>, when the profile contains the progress.</summary>
    public virtual void OnAddedInModule()
    {
    }

    /// <summary>Called when the player opens the promotion and <see cref="NeedToShow"/> is true. <see cref="shown"/> is already the current time.</summary>
    public virtual void OnShow()
    {
    }

    /// <summary>Replaces outdated content. Called if <see cref="NeedRefresh"/> is true. <see cref="shown"/> is already the current time.</summary>
    public virtual void Refresh()
    {
    }

    /// <summary>Repairs the progress after a login, for example if a game was interrupted. Only called if <see cref="NeedValidate"/> is true.</summary>
    /// <param name="reconnecting">Whether the connection was lost, and the game has continued without a restart.</param>
    public virtual void Validate(bool reconnecting)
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

    /// <summary>Adds data that older versions of the game didn't store, and removes references to records that no longer exist.</summary>
    /// <remarks>Called each time that the progress was loaded.</remarks>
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
