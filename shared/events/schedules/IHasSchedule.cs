namespace Corvane;

/// <summary>A configuration item that runs at certain times.</summary>
public interface IHasSchedule
{
    /// <summary>Holds while nobody has scheduled the item.</summary>
    ScheduleInfo DefaultSchedule { get; }

    /// <summary>The running or the next run.</summary>
    ScheduleInfo NearestSchedule { get; }

    /// <summary>Corrects a record of the item that operators have entered.</summary>
    void ValidateSchedule(ScheduleRecordData record);
}

/// <summary>An item that operators schedule for all players.</summary>
public interface IHasGlobalSchedule : IHasSchedule;
