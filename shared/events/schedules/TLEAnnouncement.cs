using Corvane.Contracts;

namespace Corvane;

/// <summary>An announcement of timed events to the <see cref="ITLEScheduler"/>, which then creates leaderboards for their players.</summary>
sealed class TLEAnnouncement
{
    /// <summary>How far ahead events are announced.</summary>
    static readonly Duration Period = Duration.Days(10);

    readonly ITLEScheduler _service;
    readonly Timestamp _start = Timestamp.Now;

    /// <summary>The global data at the time of the announcement, which contains the schedule. Each change of the data creates another object.</summary>
    readonly object? _globalData = GlobalDatabase.Instance?.SnapshotData();

    TLEAnnouncement(ITLEScheduler service) => _service = service;

    /// <summary>Announces all events that run in the next days. The service updates those that it already knows.</summary>
    public static async Task<TLEAnnouncement> Send(ITLEScheduler service)
    {
        var announcement = new TLEAnnouncement(service);
        foreach (var run in announcement.FindRuns())
            await service.CreateOrUpdateTLE(new()
            {
                Id = run.guid,
                StartTime = run.startTime.ToDateTime,
                Duration = run.duration.ToTimeSpan,
                RatingBasketSize = (uint)run.basketSize,
            });
        return announcement;
    }

    /// <summary>Returns whether the service still knows all current events. False if the period is over, or if operators have changed the schedule.</summary>
    public bool IsCurrent(ITLEScheduler service) =>
        _service == service
        && _globalData == GlobalDatabase.Instance?.SnapshotData()
        && Timestamp.Now >= _start
        && Timestamp.Now < _start + Period;

    /// <summary>Returns the runs of all events with leaderboards. An experiment can replace an event with a record that has no runs.</summary>
    IEnumerable<TLEScheduleInfo> FindRuns() =>
        GameData.AllAsInterface<ITLEScheduleContext>().SelectMany(data => data?.Schedule(_start, _start + Period) ?? []);
}
