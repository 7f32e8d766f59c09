using Corvane.Contracts;

namespace Corvane.Modules;

/// <summary>
/// Gives access to the service for timed events, which manages their leaderboards. Errors of the service are logged, and the
/// player's request continues.
/// </summary>
public sealed partial class TLE : Module<TLE>
{
    /// <summary>The connection to the service, or null on the client.</summary>
    static TLERuntimeExtender? tle => Profile.current!.Extenders<TLERuntimeExtender>().FirstOrDefault();

    public Task SetScore(string leaderboardId, int progressScore) => Ask(service => service.SetScore(leaderboardId, progressScore));

    public async Task<TLELeaderboardProperties?> RegisterInLeaderboard(string eventId, int tier, TLEPlayerInfo info) =>
        (await Ask(service => service.TryRegisterPlayer(eventId, (uint)tier, info))).Value;

    public Task SetData(string leaderboardId, TLEPlayerInfo info) => Ask(service => service.SetPlayerData(leaderboardId, info));

    /// <summary>Returns the current player's rank on a leaderboard.</summary>
    public Task<Answer<TLEPlayerRank<TLEPlayerInfo>?>> GetPlayerRank(string leaderboardId) =>
        Ask(service => service.GetPlayerRank<TLEPlayerInfo>(leaderboardId, Profile.current!.id!));

    public Task<Answer<TLEEventInfo?>> GetEventInfoFromLeaderboard(string leaderboardId) =>
        Ask(service => service.GetEventFromLeaderboard(leaderboardId));

    static async Task<Answer<T>> Ask<T>(Func<TLERuntimeExtender, Task<T>> question)
    {
        if (tle is not { } service)
            return default;
        try
        {
            return new(true, await question(service));
        }
        catch (Exception exception)
        {
            Logger.Current.LogException(exception);
            return new(exception is TLEException, default!); // The service throws a TLEException if it doesn't know the object. That is a response, too.
        }
    }

    /// <summary>The response of the service to a call.</summary>
    /// <param name="Given">Whether the service has responded. If not, the call can be repeated later.</param>
    /// <param name="Value">The result. Null if the service doesn't know the requested object.</param>
    public readonly record struct Answer<T>(bool Given, T Value);
}
