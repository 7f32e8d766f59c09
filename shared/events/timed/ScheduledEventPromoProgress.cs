using System.Text.Json;
using Corvane.Modules;

namespace Corvane;

/// <summary>The base class for the progress of events that follow a schedule. Stores the run to which the progress belongs.</summary>
/// <remarks>
/// <para>A run can also be embedded: it has no schedule, but started individually for this player. Each run has three ids:
/// <see cref="ScheduleId"/> leads to its times, such as 0x00030001 for the repetition with index 1 of schedule record 3.
/// <see cref="guid"/> shows whether operators have moved it, such as 0000002a-0501-2024-0000-000000000000 for event 42 from 1 May 2024.
/// <see cref="AnalyticsGuid"/> names it in reports, such as 0000002a_2024-05-01_2024-05-08.</para>
/// <para>This file contains the start and the end of the event. ScheduledEventPromoProgress.Schedule.cs reacts to changes of the schedule.</para>
/// </remarks>
public abstract partial class ScheduledEventPromoProgress<TData> : EventPromoProgress<TData>, IServerAsyncEventObserver<Status.NewSessionEvent>,
    IEventProgressWithSchedule, IMiniEventGuidProgress, IEmbedEventProgress where TData : EventData
{
    /// <summary>Whether the final awards of a town week or leaderboard are settled. Digs and expeditions use <c>isFinished</c> instead.</summary>
    public bool Reset { get; internal set; }

    /// <summary>The id of the run in the schedule. <see cref="ScheduleId.Embed"/> for an embedded run, and None after the event has been completed.</summary>
    public ScheduleId ScheduleId { get; internal set; }

    /// <summary>An id that contains the event and the start date that the run had in the schedule when the player joined it.</summary>
    public string? guid { get; internal set; }

    /// <summary>The start of an embedded run. Not set for other runs, because <see cref="ScheduleId"/> determines their start.</summary>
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
