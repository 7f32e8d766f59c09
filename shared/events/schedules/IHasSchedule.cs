namespace Corvane;

/// <summary>A record that runs at certain times, such as an event or an offer.</summary>
public interface IHasSchedule
{
    /// <summary>The run that applies if none is scheduled.</summary>
    ScheduleInfo DefaultSchedule { get; }

    /// <summary>The current run, or otherwise the next one.</summary>
    ScheduleInfo NearestSchedule { get; }

    /// <summary>Corrects a schedule that operators have entered for this record, for example its duration.</summary>
    void ValidateSchedule(ScheduleRecordData record);
}

/// <summary>A record that operators can schedule for all players.</summary>
public interface IHasGlobalSchedule : IHasSchedule;
