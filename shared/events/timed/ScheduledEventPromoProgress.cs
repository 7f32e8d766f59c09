using System.Text.Json;
using Corvane.Modules;

namespace Corvane;

/// <summary>Progress of an event that knows which of its runs it belongs to.</summary>
public abstract class ScheduledEventPromoProgress<TData> : EventPromoProgress<TData>, IServerAsyncEventObserver<Status.NewSessionEvent>,
    IEventProgressWithSchedule, IMiniEventGuidProgress, IEmbedEventProgress where TData : EventData
{
    /// <summary>The last awards were given.</summary>
    public bool Reset { get; internal set; }

    public ScheduleId ScheduleId { get; internal set; }

    /// <summary>The name of the run. It tells when operators have moved it.</summary>
    public string? guid { get; internal set; }

    /// <summary>Of a run without a schedule.</summary>
    public Timestamp EmbedStartTime { get; internal set; }

    [Deadline] public Timestamp FinishTime { get; internal set; } = Timestamp.Maximum;

    public virtual bool IsEmbed => ScheduleId == ScheduleId.Embed;

    public override Timestamp StartTime => IsEmbed ? EmbedStartTime : ScheduleId.ToSchedule().startTime;
    public override Timestamp EndTime => FinishTime;
    public override bool HasTimeout => true;
    public override bool CanComplete => EndTime.Passed;

    public virtual bool TrackCommonGuid => true;

    public override string? AnalyticsGuid =>
        $"{Data.itemIdAsString.ToLowerInvariant()}_{StartTime.ToShortString("yyyy-MM-dd")}_{EndTime.ToShortString("yyyy-MM-dd")}";

    public virtual string AnalyticsGuidJson => JsonSerializer.Serialize(new { minievent_guid = AnalyticsGuid });

    public override void OnCreate()
    {
        var schedule = Data.NearestSchedule;
        if (Data is ScheduledEventData scheduled && Promotions.InstanceReadonly.EventAvailableToStartAsEmbed(Data))
        {
            schedule = new(ScheduleId.Embed, Timestamp.Now, scheduled.duration);
            EmbedStartTime = schedule.startTime;
        }
        ScheduleId = schedule.id;
        FinishTime = schedule.EndTime;
        guid = schedule.ToGuid(Data.itemId);
        base.OnCreate();
    }

    public override void OnAddedInModule()
    {
        string details = this is IExpeditionEventProgress
            ? JsonSerializer.Serialize(new { expedition_guid = AnalyticsGuid, energy = Inventory.InstanceReadonly.expeditionEnergy })
            : AnalyticsGuidJson;
        int number = IsEmbed ? -1 : ScheduleId.ToIndex();
        AnalyticsEvent.MiniGameStart(guid, Data.itemId, Data.MiniGameType, number, details).ServerTrack();
        base.OnAddedInModule();
    }

    public override void PreComplete(PromoCompleteMode mode)
    {
        AnalyticsEvent.MiniGameFinish(guid, Data.itemId, Data.MiniGameType, AnalyticsGuidJson).ServerTrack();
        base.PreComplete(mode);
    }

    public override void Complete(PromoCompleteMode mode)
    {
        FinishTime = Timestamp.Maximum;
        ScheduleId = ScheduleId.None;
        base.Complete(mode);
    }

    public virtual void MigrateSchedule()
    {
        if (ScheduleId == ScheduleId.None)
            ScheduleId = Data.NearestSchedule.id;
    }

    /// <summary>Operators may have moved the run since the player was here last.</summary>
    public virtual Task<bool> Event(Status.NewSessionEvent data) => FollowSchedule() ? Task.FromResult(true) : OnNewSession();

    /// <summary>A run that is no more ends at once. One that hasn't begun, because the clock was ahead or is behind, only gives way to another that is on.</summary>
    public bool FollowSchedule()
    {
        if (IsEmbed)
            return false;
        var schedule = ScheduleId.ToSchedule();
        bool exists = schedule.ToGuid(Data.itemId) == guid && (schedule.startTime.Passed || !Data.NearestSchedule.IsActive);
        var end = exists ? schedule.EndTime : Timestamp.Min(FinishTime, Timestamp.Now);
        if (FinishTime == end)
            return false;
        FinishTime = end;
        return true;
    }

    /// <returns>Whether the progress changed.</returns>
    protected virtual Task<bool> OnNewSession() => Task.FromResult(false);
}
