using System.Text.Json;
using Corvane.Modules;

namespace Corvane;

/// <summary>The base class for the progress of events that follow a schedule. Stores the run to which the progress belongs.</summary>
/// <remarks>
/// A run can also be embedded: it has no schedule, but started individually for this player. Each run has three ids:
/// <see cref="ScheduleId"/> leads to its times, such as 0x00030001 for the repetition with index 1 of schedule record 3.
/// <see cref="guid"/> shows whether operators have moved it, such as 0000002a-0501-2024-0000-000000000000 for event 42 from 1 May 2024.
/// <see cref="AnalyticsGuid"/> names it in reports, such as 0000002a_2024-05-01_2024-05-08.
/// </remarks>
public abstract class ScheduledEventPromoProgress<TData> : EventPromoProgress<TData>, IServerAsyncEventObserver<Status.NewSessionEvent>,
    IEventProgressWithSchedule, IMiniEventGuidProgress, IEmbedEventProgress where TData : EventData
{
    /// <summary>Whether the event's final awards have been given. Events without such awards never set it.</summary>
    public bool Reset { get; internal set; }

    /// <summary>The id of the run in the schedule. <see cref="ScheduleId.Embed"/> for an embedded run, and None after the event has been completed.</summary>
    public ScheduleId ScheduleId { get; internal set; }

    /// <summary>An id that contains the event and the start date that the run had in the schedule when the player joined it.</summary>
    public string? guid { get; internal set; }

    /// <summary>The start of an embedded run. Otherwise null, because <see cref="ScheduleId"/> determines the start.</summary>
    public Timestamp EmbedStartTime { get; internal set; }

    /// <summary>The end of the run. When the event has been completed, <see cref="Timestamp.Maximum"/>.</summary>
    [Deadline] public Timestamp FinishTime { get; internal set; } = Timestamp.Maximum;

    public virtual bool IsEmbed => ScheduleId == ScheduleId.Embed;

    public override Timestamp StartTime => IsEmbed ? EmbedStartTime : ScheduleId.ToSchedule().startTime;
    public override Timestamp EndTime => FinishTime;
    public override bool HasTimeout => true;
    public override bool CanComplete => EndTime.Passed;

    /// <summary>Whether all analytics events contain the run's id while the event is running.</summary>
    public virtual bool TrackCommonGuid => true;

    /// <summary>A readable id of the run, with its first and its last day. Only analytics use it.</summary>
    public override string? AnalyticsGuid =>
        $"{Data.itemIdAsString.ToLowerInvariant()}_{StartTime.ToShortString("yyyy-MM-dd")}_{EndTime.ToShortString("yyyy-MM-dd")}";

    public virtual string AnalyticsGuidJson => JsonSerializer.Serialize(new { minievent_guid = AnalyticsGuid });

    public override void OnCreate()
    {
        var run = ChooseRun();
        ScheduleId = run.id;
        if (IsEmbed)
            EmbedStartTime = run.startTime;
        FinishTime = run.EndTime;
        guid = run.ToGuid(Data.itemId);
        base.OnCreate();
    }

    public override void OnAddedInModule()
    {
        // Analytics get the index of the repetition in the schedule, or -1 for an embedded run.
        int number = IsEmbed ? -1 : ScheduleId.ToIndex();
        AnalyticsEvent.MiniGameStart(guid, Data.itemId, Data.MiniGameType, number, GetStartDetails()).ServerTrack();
        base.OnAddedInModule();
    }

    public override void PreComplete(PromoCompleteMode mode)
    {
        AnalyticsEvent.MiniGameFinish(guid, Data.itemId, Data.MiniGameType, AnalyticsGuidJson).ServerTrack();
        base.PreComplete(mode);
    }

    /// <inheritdoc/>
    /// <remarks>
    /// The progress then belongs to no run: its start is null, and its end never comes. It was already removed from the player's promotions, so
    /// <see cref="FollowSchedule"/> isn't called any more.
    /// </remarks>
    public override void Complete(PromoCompleteMode mode)
    {
        FinishTime = Timestamp.Maximum;
        ScheduleId = ScheduleId.None;
        base.Complete(mode);
    }

    /// <summary>Finds the run for progress that was stored before events had a <see cref="ScheduleId"/>. Leaves its guid as it is.</summary>
    public virtual void MigrateSchedule()
    {
        if (ScheduleId == ScheduleId.None)
            ScheduleId = Data.NearestSchedule.id;
    }

    /// <summary>Updates the event at the start of a session, because operators may have moved the run since the last one.</summary>
    /// <returns>Whether the progress has changed.</returns>
    public virtual Task<bool> Event(Status.NewSessionEvent data)
    {
        bool hasNewEnd = FollowSchedule();
        return hasNewEnd ? Task.FromResult(true) : OnNewSession();
    }

    /// <inheritdoc/>
    public bool FollowSchedule()
    {
        var end = IsEmbed ? FinishTime : GetScheduledEnd();
        if (FinishTime == end)
            return false;
        FinishTime = end;
        return true;
    }

    /// <summary>Returns the details that analytics record when the event starts, as a JSON object.</summary>
    protected virtual string GetStartDetails() => AnalyticsGuidJson;

    /// <summary>Updates the progress at the start of a session. Not called if <see cref="FollowSchedule"/> has just changed the end of the run.</summary>
    /// <returns>Whether the progress has changed.</returns>
    protected virtual Task<bool> OnNewSession() => Task.FromResult(false);

    /// <summary>Returns the run to which new progress belongs: an embedded one if the player may start it, or otherwise the current or next one.</summary>
    ScheduleInfo ChooseRun() => Data is ScheduledEventData scheduled && Promotions.InstanceReadonly.EventAvailableToStartAsEmbed(Data)
        ? new(ScheduleId.Embed, Timestamp.Now, scheduled.duration)
        : Data.NearestSchedule;

    /// <summary>Returns when the run ends according to the current schedule. Runs that were moved or removed end now, unless they already have.</summary>
    Timestamp GetScheduledEnd()
    {
        var run = ScheduleId.ToSchedule();
        bool isMovedOrRemoved = run.ToGuid(Data.itemId) != guid;
        // Players can join a run before it starts. But if an earlier run is still active, the device's clock was ahead when the player joined this one.
        bool isBehindActiveRun = !run.startTime.Passed && Data.NearestSchedule.IsActive;
        return isMovedOrRemoved || isBehindActiveRun ? Timestamp.Min(FinishTime, Timestamp.Now) : run.EndTime;
    }
}
