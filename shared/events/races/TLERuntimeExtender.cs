using System.Collections.Concurrent;
using System.Text;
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

    string? _playerId;

    static ITLEScheduler Scheduler => SharedLogicCore.Instance!.ServiceLocator!.Resolve<ITLEScheduler>();

    static DateTime Now => GameTime.time.ToDateTime;

    public override void Initialize(Profile profile) => _playerId = profile.id;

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
    public Task<bool> SetScore(string leaderboardId, long score) => Change(leaderboardId, leaderboard =>
        leaderboard.SetPlayerScore(new PlayerScoreRequest { PlayerScore = new() { PlayerId = _playerId, Score = score }, PivotTime = Now }));

    /// <summary>Adds points to the score of any player on a leaderboard.</summary>
    /// <returns>False if the leaderboard doesn't exist.</returns>
    public Task<bool> AddScoreForPlayer(string leaderboardId, string playerId, long score) => Change(leaderboardId, leaderboard =>
        leaderboard.AddPlayerScore(new PlayerScoreRequest { PlayerScore = new() { PlayerId = playerId, Score = score }, PivotTime = Now }));

    /// <summary>Adds the current player to a leaderboard of an event run, with a score of 0.</summary>
    public async Task<TLELeaderboardProperties> TryRegisterPlayer<T>(string eventId, uint tier, T payload)
    {
        var instance = await GetInstance(eventId);
        return await Register(instance, tier, _playerId, score: 0, payload);
    }

    /// <summary>Adds other players to the leaderboards of an event run.</summary>
    /// <returns>The ids of the leaderboards to which the players were added.</returns>
    public async Task<string[]> UpdatePlayers<T>(string eventId, uint tier, IEnumerable<(string playerId, long score, T payload)> players)
    {
        var instance = await GetInstance(eventId);
        // Several players can get into the same leaderboard.
        var ids = new SortedSet<string>(StringComparer.Ordinal);
        foreach (var (playerId, score, payload) in players)
        {
            var joined = await Register(instance, tier, playerId, score, payload);
            ids.Add(joined.Id!);
        }
        return [.. ids];
    }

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

    /// <summary>Returns what the game has stored about a player on a leaderboard, such as the name. Null if nothing is stored.</summary>
    public static T? GetProfilePayload<T>(TLEPlayerRank row)
    {
        string? text = row.BinaryPayload is { Length: > 0 } binary ? Encoding.UTF8.GetString(binary) : row.JsonPayload;
        return string.IsNullOrEmpty(text) ? default : Serialization.DeserializeFromString<T>(text);
    }

    /// <summary>Changes the data of the current player that others see on a leaderboard.</summary>
    /// <returns>False if the leaderboard doesn't exist.</returns>
    public Task<bool> SetPlayerData<T>(string leaderboardId, T payload) =>
        // Unlike the text of a registration, this one is indented. Both are read in the same way.
        Change(leaderboardId, leaderboard => leaderboard.SetPlayerData(_playerId!, ToPayload(payload, indent: true)));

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

    async Task<TLELeaderboardProperties> Register<T>(ITLEInstance instance, uint tier, string? playerId, long score, T payload)
    {
        var leaderboard = await instance.RegisterPlayer(new PlayerRegistrationRequest
        {
            Strategy = RegistrationStrategy.FillOrCreateNewBasket,
            Tier = tier,
            PivotTime = Now,
            BinaryPayload = ToPayload(payload, indent: false),
            PlayerScore = new() { PlayerId = playerId, Score = score },
        });
        var properties = await leaderboard.GetLeaderboardProperties();
        _leaderboards[properties.Id!] = leaderboard;
        return properties;
    }

    static byte[] ToPayload<T>(T payload, bool indent) => Encoding.UTF8.GetBytes(Serialization.SerializeToString(payload, indent));

    static TLEPlayerRank<T> FromRow<T>(TLEPlayerRank row) => new()
    {
        rank = row.Rank,
        score = row.PlayerScore!.Score,
        playerId = row.PlayerScore.PlayerId,
        payload = GetProfilePayload<T>(row),
    };
}
