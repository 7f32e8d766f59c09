using System.Text.Json;
using Corvane.Modules;

namespace Corvane;

/// <summary>The base class for the progress in a timed event, such as the town week. Stores the run of the event in which the player takes part.</summary>
/// <remarks>
/// <para>An event can have many runs. A scheduled run has the same times for all players. An embedded run isn't in the schedule: it starts when the player
/// joins, and has a fixed duration.</para>
/// <para>This file contains the start and the end of the event. ScheduledEventPromoProgress.Schedule.cs reacts to changes of the schedule.</para>
/// </remarks>
public abstract partial class ScheduledEventPromoProgress<TData> : EventPromoProgress<TData>, IServerAsyncEventObserver<Status.NewSessionEvent>,
    IEventProgressWithSchedule, IMiniEventGuidProgress, IEmbedEventProgress where TData : EventData
{
    /// <summary>Whether the final awards of a town week or leaderboard are settled. Digs and expeditions use <c>isFinished</c> instead.</summary>
    public bool Reset { get; internal set; }

    /// <summary>The id under which the schedule contains the run, such as 0x00030001 for the repetition with index 1 of record 3.</summary>
    /// <remarks><see cref="ScheduleId.Embed"/> for an embedded run, and None after the event has been completed.</remarks>
    public ScheduleId ScheduleId { get; internal set; }

    /// <summary>An id with the event and the day of the start, such as 0000002a-0501-2024-0000-000000000000 for event 42 on 1 May 2024.</summary>
    /// <remarks>Stays the same if operators move the run to another day, or remove it. That is how <see cref="FollowSchedule"/> notices this.</remarks>
    public string? guid { get; internal set; }

    /// <summary>The start of an embedded run. Not set for other runs, because <see cref="ScheduleId"/> determines their start.</summary>
    public Timestamp EmbedStartTime { get; internal set; }

    /// <summary>The end of the run, or <see cref="Timestamp.Maximum"/> after the event has been completed.</summary>
    [Deadline] public Timestamp FinishTime { get; internal set; } = Timestamp.Maximum;

    public virtual bool IsEmbed => ScheduleId == ScheduleId.Embed;

    public override Timestamp StartTime => IsEmbed ? EmbedStartTime : ScheduleId.ToSchedule().startTime;
    public override Timestamp EndTime => FinishTime;
    public override bool HasTimeout => true;
    public override bool CanComplete => EndTime.Passed;

    /// <summary>Whether all analytics events contain the run's id while the event is running.</summary>
    public virtual bool TrackCommonGuid => true;

    /// <summary>An id of the run for analytics, with its first and its last day, such as 0000002a_2024-05-01_2024-05-08.</summary>
    public override string? AnalyticsGuid =>
        $"{Data.itemIdAsString.ToLowerInvariant()}_{StartTime.ToShortString("yyyy-MM-dd")}_{EndTime.ToShortString("yyyy-MM-dd")}";

    /// <summary>The run's id as a JSON object, for the details of analytics events.</summary>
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
        int repetition = IsEmbed ? -1 : ScheduleId.ToIndex();
        AnalyticsEvent.MiniGameStart(guid, Data.itemId, Data.MiniGameType, repetition, GetStartDetails()).ServerTrack();
        base.OnAddedInModule();
    }

    public override void PreComplete(PromoCompleteMode mode)
    {
        AnalyticsEvent.MiniGameFinish(guid, Data.itemId, Data.MiniGameType, AnalyticsGuidJson).ServerTrack();
        base.PreComplete(mode);
    }

    /// <inheritdoc/>
    /// <remarks>
    /// The progress then belongs to no run: its start isn't set, and its end never comes. It was already removed from the player's promotions, so
    /// <see cref="FollowSchedule"/> isn't called any more.
    /// </remarks>
    public override void Complete(PromoCompleteMode mode)
    {
        FinishTime = Timestamp.Maximum;
        ScheduleId = ScheduleId.None;
        base.Complete(mode);
    }

    /// <summary>Returns the details that analytics record when the event starts, as a JSON object.</summary>
    protected virtual string GetStartDetails() => AnalyticsGuidJson;

    /// <summary>Returns the run to which new progress belongs: an embedded one if the player may start it, or otherwise the current or next one.</summary>
    ScheduleInfo ChooseRun() => Data is ScheduledEventData scheduled && Promotions.InstanceReadonly.EventAvailableToStartAsEmbed(Data)
        ? new(ScheduleId.Embed, Timestamp.Now, scheduled.duration)
        : Data.NearestSchedule;
}
