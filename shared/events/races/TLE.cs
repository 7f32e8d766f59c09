using Corvane.Contracts;

namespace Corvane.Modules;

/// <summary>
/// The way to the service of timed events, whose leaderboards players compete on. When it fails, that is logged, and the
/// player's request goes on.
/// </summary>
public sealed partial class TLE : Module<TLE>
{
    /// <summary>Only servers have one.</summary>
    static TLERuntimeExtender? tle => Profile.current!.Extenders<TLERuntimeExtender>().FirstOrDefault();

    public Task SetScore(string leaderboardId, int progressScore) => Ask(service => service.SetScore(leaderboardId, progressScore));

    public async Task<TLELeaderboardProperties?> RegisterInLeaderboard(string eventId, int tier, TLEPlayerInfo info) =>
        (await Ask(service => service.TryRegisterPlayer(eventId, (uint)tier, info))).Value;

    public Task SetData(string leaderboardId, TLEPlayerInfo info) => Ask(service => service.SetPlayerData(leaderboardId, info));

    /// <summary>The current player's place.</summary>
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
            return new(exception is TLEException, default!); // It refuses what it doesn't know.
        }
    }

    /// <summary>What the service said.</summary>
    /// <param name="Given">It said something. Otherwise it may say so later.</param>
    /// <param name="Value">None when it knows of none.</param>
    public readonly record struct Answer<T>(bool Given, T Value);
}
