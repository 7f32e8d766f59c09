using System.Collections.Concurrent;
using Corvane.Contracts;

namespace Corvane;

/// <summary>Connects a player's profile with the service for timed events and their leaderboards. "TLE" stands for "time-limited event".</summary>
/// <remarks>
/// The service calls each run of an event an instance. The players of a run compete in small groups, called baskets, each with its own leaderboard.
/// Players of different tiers never meet.
/// </remarks>
public sealed partial class TLERuntimeExtender : RuntimeExtender, IServerExtender
{
    /// <summary>The leaderboards that were requested before, by id. Null for ids that the service doesn't know.</summary>
    /// <remarks>
    /// The ids are unique, so an unknown leaderboard can't appear later. A new one is added when a player is registered.
    /// Two tasks can use the dictionary at once: the next request, and an update of the player's name that is still running.
    /// </remarks>
    readonly ConcurrentDictionary<string, ITLELeaderboard?> _leaderboards = new();

    /// <summary>The id of the profile's player. <see cref="Initialize"/> sets it before any other method is called.</summary>
    string _playerId = null!;

    static ITLEScheduler Scheduler => SharedLogicCore.Instance!.ServiceLocator!.Resolve<ITLEScheduler>();

    static DateTime Now => GameTime.time.ToDateTime;

    public override void Initialize(Profile profile) => _playerId = profile.id!;

    public override void Ready()
    {
    }

    public override void Dispose() => _leaderboards.Clear();

    /// <returns>Null if the service doesn't know the leaderboard.</returns>
    public async Task<ITLELeaderboard?> GetLeaderboard(string leaderboardId)
    {
        if (!_leaderboards.TryGetValue(leaderboardId, out var leaderboard))
            _leaderboards[leaderboardId] = leaderboard = await Scheduler.GetTLELeaderboard(leaderboardId);
        return leaderboard;
    }

    /// <summary>Sets the current player's score on a leaderboard.</summary>
    /// <returns>False if the leaderboard doesn't exist.</returns>
    public Task<bool> SetScore(string leaderboardId, long score) =>
        Change(leaderboardId, leaderboard => leaderboard.SetPlayerScore(CreateScoreRequest(_playerId, score)));

    /// <summary>Adds points to the score of any player on a leaderboard.</summary>
    /// <returns>False if the leaderboard doesn't exist.</returns>
    public Task<bool> AddScoreForPlayer(string leaderboardId, string playerId, long score) =>
        Change(leaderboardId, leaderboard => leaderboard.AddPlayerScore(CreateScoreRequest(playerId, score)));

    /// <returns>Null if the leaderboard doesn't exist or the player isn't on it.</returns>
    public async Task<TLEPlayerRank<T>?> GetPlayerRank<T>(string leaderboardId, string playerId)
    {
        var leaderboard = await GetLeaderboard(leaderboardId);
        if (leaderboard == null)
            return null;
        var row = await leaderboard.GetPlayerRank(playerId);
        return row == null ? null : FromRow<T>(row);
    }

    /// <summary>Returns all players on a leaderboard, the best first. Empty if the leaderboard doesn't exist.</summary>
    public async Task<TLEPlayerRank<T>[]> Leaderboard<T>(string leaderboardId)
    {
        var leaderboard = await GetLeaderboard(leaderboardId);
        if (leaderboard == null)
            return [];
        var rows = await leaderboard.GetRanks();
        return [.. rows.Select(FromRow<T>)];
    }

    /// <summary>Changes a leaderboard.</summary>
    /// <returns>False if the leaderboard doesn't exist.</returns>
    async Task<bool> Change(string leaderboardId, Func<ITLELeaderboard, Task> change)
    {
        var leaderboard = await GetLeaderboard(leaderboardId);
        if (leaderboard == null)
            return false;
        await change(leaderboard);
        return true;
    }

    static PlayerScoreRequest CreateScoreRequest(string playerId, long score) =>
        new() { PlayerScore = new() { PlayerId = playerId, Score = score }, PivotTime = Now };
}
