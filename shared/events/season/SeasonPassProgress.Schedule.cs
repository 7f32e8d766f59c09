namespace Corvane;

// The run in which the player takes part. A season can have several runs, and the schedule determines when each one starts and ends.
public sealed partial class SeasonPassProgress
{
    public ScheduleId scheduleId { get; internal set; }

    /// <summary>The id of the run, which contains its start date. If the id no longer matches the schedule, operators have moved the run.</summary>
    public string? guid { get; internal set; }

    /// <summary>The end of the run. Changes of the schedule apply from the player's next session.</summary>
    [Deadline] public Timestamp endTime { get; internal set; }

    public Timestamp StartTime => scheduleId.ToSchedule().startTime;

    public bool CanBeCompleted => !endTime.IsNull && endTime.Passed;

    /// <summary>Sets the id and end of the season's run if they are missing: in a new season, or in profiles from older versions of the game.</summary>
    internal void SetSchedule()
    {
        if (scheduleId != ScheduleId.None)
            return;
        var run = data.NearestSchedule;
        scheduleId = run.id;
        endTime = run.IsNone ? Timestamp.Now : run.EndTime;
        guid = run.ToGuid(data.itemId);
    }

    /// <summary>Adjusts the season's end to the schedule. The season ends now if its run was moved to another day or hasn't started yet.</summary>
    /// <remarks>A season can start too early if the device's clock was ahead.</remarks>
    /// <returns>Whether the end has changed.</returns>
    internal bool OnNewSession()
    {
        var run = scheduleId.ToSchedule();
        if (run.IsNone)
            return false;
        bool isValid = run.startTime.Passed && run.ToGuid(data.itemId) == guid;
        var end = isValid ? run.EndTime : Timestamp.Min(endTime, Timestamp.Now);
        if (endTime == end)
            return false;
        endTime = end;
        return true;
    }
}
