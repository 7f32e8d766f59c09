using Corvane.Contracts;

namespace Corvane.Modules;

/// <summary>Gives access to the service for timed events, which manages their leaderboards.</summary>
/// <remarks>If the service fails, the methods log the error, and the player's request continues.</remarks>
public sealed partial class TLE : Module<TLE>
{
    /// <summary>The player's connection to the service for timed events, or null on the client.</summary>
    static TLERuntimeExtender? tle => Profile.current!.Extenders<TLERuntimeExtender>().FirstOrDefault();

    public Task SetScore(string leaderboardId, int progressScore) => Call(service => service.SetScore(leaderboardId, progressScore));

    public async Task<TLELeaderboardProperties?> RegisterInLeaderboard(string eventId, int tier, TLEPlayerInfo info) =>
        (await Call(service => service.TryRegisterPlayer(eventId, (uint)tier, info))).Value;

    public Task SetData(string leaderboardId, TLEPlayerInfo info) => Call(service => service.SetPlayerData(leaderboardId, info));

    /// <summary>Returns the current player's rank on a leaderboard.</summary>
    public Task<ServiceResponse<TLEPlayerRank<TLEPlayerInfo>?>> GetPlayerRank(string leaderboardId) =>
        Call(service => service.GetPlayerRank<TLEPlayerInfo>(leaderboardId, Profile.current!.id!));

    public Task<ServiceResponse<TLEEventInfo?>> GetEventInfoFromLeaderboard(string leaderboardId) =>
        Call(service => service.GetEventFromLeaderboard(leaderboardId));

    static async Task<ServiceResponse<T>> Call<T>(Func<TLERuntimeExtender, Task<T>> call)
    {
        if (tle is not { } service)
            return default;
        try
        {
            return new(true, await call(service));
        }
        catch (Exception exception)
        {
            Logger.Current.LogException(exception);
            return new(exception is TLEException, default!); // The service throws a TLEException if it doesn't know the object. That is a response, too.
        }
    }

    /// <summary>The response of the service for timed events.</summary>
    /// <param name="HasResponded">Whether the service has responded. If not, the call can be repeated later.</param>
    /// <param name="Value">The result. Null if the service doesn't know the requested object.</param>
    public readonly record struct ServiceResponse<T>(bool HasResponded, T Value);
}
