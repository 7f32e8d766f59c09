using Corvane.Modules;

namespace Corvane;

// Keeps the end of a scheduled run up to date, because operators can move or remove the run while the player takes part in it.
public abstract partial class ScheduledEventPromoProgress<TData>
{
    /// <summary>Updates the event at the start of a session: the end of the run or, if that hasn't changed, what subclasses store.</summary>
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

    /// <summary>Finds the run for progress that was stored before events had a <see cref="ScheduleId"/>. Leaves its guid as it is.</summary>
    /// <remarks>Profiles contain only the progress of running events, so None doesn't mean here that the event was completed.</remarks>
    public virtual void MigrateSchedule()
    {
        if (ScheduleId == ScheduleId.None)
            ScheduleId = Data.NearestSchedule.id;
    }

    /// <summary>Updates what a subclass stores, at the start of a session. Not called if the end of the run has just changed.</summary>
    /// <returns>Whether the progress has changed.</returns>
    protected virtual Task<bool> OnNewSession() => Task.FromResult(false);

    Timestamp GetScheduledEnd()
    {
        var run = ScheduleId.ToSchedule();
        // Without a valid run, the event ends now, unless it is already over.
        return IsStillValid(run) ? run.EndTime : Timestamp.Min(FinishTime, Timestamp.Now);
    }

    /// <summary>Returns whether the player can go on with the run.</summary>
    bool IsStillValid(ScheduleInfo run)
    {
        bool isMovedOrRemoved = run.ToGuid(Data.itemId) != guid;
        // Players can join a run before it starts. But if an earlier run is still active, the device's clock was ahead when the player joined this one.
        bool isBehindActiveRun = !run.startTime.Passed && Data.NearestSchedule.IsActive;
        return !isMovedOrRemoved && !isBehindActiveRun;
    }
}
