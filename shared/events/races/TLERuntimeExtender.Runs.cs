using Corvane.Contracts;

namespace Corvane;

// This class connects a player's profile with the service for time-limited events (TLE) and their leaderboards. This file is about the runs of events, such as
// a river race in the first week of May. The service calls a run an instance. It only knows runs that the server has announced or a cheat has created.
public sealed partial class TLERuntimeExtender
{
    /// <summary>Returns all event runs that aren't over yet, by the server's clock.</summary>
    public async Task<TLEEventInfo[]> GetEvents()
    {
        var instances = await Scheduler.GetTLEInstanceList(GameTime.realtime.ToDateTime);
        var properties = await Task.WhenAll(instances.Select(instance => instance.GetProperties()));
        return [.. properties.Select(FromInstanceProperties)];
    }

    /// <summary>Converts a run from the service's form to the game's.</summary>
    public static TLEEventInfo FromInstanceProperties(TLEInstanceProperties properties) => new()
    {
        eventId = properties.Id,
        startTime = Timestamp.FromDateTime(properties.StartTime),
        duration = Duration.FromTimeSpan(properties.Duration),
        basketSize = (int)properties.RatingBasketSize,
    };

    /// <summary>Returns an event run by its id. Throws an exception if it doesn't exist.</summary>
    public async Task<TLEEventInfo> GetEventInfo(string eventId)
    {
        var instance = await GetInstance(eventId);
        return FromInstanceProperties(await instance.GetProperties());
    }

    /// <summary>Creates an event run for a cheat.</summary>
    /// <param name="guid">The id of the run.</param>
    /// <param name="basketSize">The maximum number of players on a leaderboard.</param>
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

    /// <summary>Deletes an event run and its leaderboards, for a cheat.</summary>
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
        return FromInstanceProperties(properties.TLEInstanceProperties!); // Not null, because each leaderboard belongs to a run.
    }

    /// <summary>Returns an event run by its id. Throws an exception if it doesn't exist.</summary>
    /// <remarks>
    /// When the server starts, it announces the runs of the next days to the service. If the service doesn't know a run, that announcement may be outdated:
    /// the server has been running for days, or operators have changed the schedule. This method then announces the runs again.
    /// </remarks>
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
