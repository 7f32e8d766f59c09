using Corvane.Contracts;

namespace Corvane;

// The runs of events, which the service calls instances. Cheats can also create and delete them.
public sealed partial class TLERuntimeExtender
{
    /// <summary>Returns all event runs that aren't over yet, by the server's clock.</summary>
    public async Task<TLEEventInfo[]> GetEvents()
    {
        var instances = await Scheduler.GetTLEInstanceList(GameTime.realtime.ToDateTime);
        var properties = await Task.WhenAll(instances.Select(instance => instance.GetProperties()));
        return [.. properties.Select(FromInstanceProperties)];
    }

    public static TLEEventInfo FromInstanceProperties(TLEInstanceProperties properties) => new()
    {
        eventId = properties.Id,
        startTime = Timestamp.FromDateTime(properties.StartTime),
        duration = Duration.FromTimeSpan(properties.Duration),
        basketSize = (int)properties.RatingBasketSize,
    };

    public async Task<TLEEventInfo> GetEventInfo(string eventId)
    {
        var instance = await GetInstance(eventId);
        return FromInstanceProperties(await instance.GetProperties());
    }

    public async Task<TLEEventInfo> CreateEvent(string guid, Timestamp start, Duration duration, int basketSize)
    {
        var created = await Scheduler.CreateOrUpdateTLE(new()
        {
            Id = guid,
            StartTime = start.ToDateTime,
            Duration = duration.ToTimeSpan,
            RatingBasketSize = (uint)basketSize,
        });
        return FromInstanceProperties(await created.GetProperties());
    }

    /// <returns>The remaining event runs.</returns>
    public async Task<TLEEventInfo[]> DeleteEvent(string eventId)
    {
        await Scheduler.DeleteTLE(eventId);
        return await GetEvents();
    }

    /// <summary>Returns the event run to which a leaderboard belongs, or null if the leaderboard doesn't exist.</summary>
    public async Task<TLEEventInfo?> GetEventFromLeaderboard(string leaderboardId)
    {
        var leaderboard = await GetLeaderboard(leaderboardId);
        if (leaderboard == null)
            return null;
        var properties = await leaderboard.GetLeaderboardProperties();
        return FromInstanceProperties(properties.TLEInstanceProperties!);
    }

    /// <summary>Returns an event run by its id. If the service doesn't know it, first announces the runs of the next days, if necessary.</summary>
    /// <remarks>This is necessary if the server has been running for days, or if operators have changed the schedule in the meantime.</remarks>
    static async Task<ITLEInstance> GetInstance(string eventId)
    {
        var known = await Scheduler.GetTLEInstance(eventId);
        if (known != null)
            return known;
        if (SharedLogicCore.Instance is CorvaneSharedLogic { IsTLEAnnounced: false } logic)
            await logic.InitTLE();
        return await Scheduler.GetTLEInstance(eventId) ?? throw new AssertionException($"TLE {eventId} not found");
    }
}
