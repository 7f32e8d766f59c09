/*
 * Holds the players of one leaderboard in memory, with their scores and payloads, and copies each
 * change to a file. The changing methods find or add the player with GetOrAdd, change the entry
 * and then call Save, which writes the whole leaderboard again. Ranks aren't stored: each query
 * sorts the players anew, and ties depend on the order of the list, so new players must be added
 * at its end.
 */
using System.Text;
using Corvane.Contracts;

namespace Corvane;

/// <summary>The leaderboard of one group of players in a timed event. Every change is saved at once.</summary>
public sealed class TLELeaderboardStub : ITLELeaderboard
{
    readonly TLEFiles _files;
    readonly TLELeaderboardProperties _properties;
    readonly Users _users;

    /// <summary>
    /// Internal because TLEFiles is internal too. Nothing is written here, so a new leaderboard has
    /// no file until the first Save.
    /// </summary>
    internal TLELeaderboardStub(TLEFiles files, TLELeaderboardProperties properties, Users users)
    {
        _files = files;
        _properties = properties;
        _users = users;
    }

    public string Id => _properties.Id!;

    public string EventId => _properties.TLEInstanceProperties!.Id!;

    public int Count => _users.users.Count;

    public bool Has(string playerId) => _users.users.Exists(user => user.playerId == playerId);

    public bool IsValid(DateTime pivotTime) => true;

    public Task<TLELeaderboardProperties> GetLeaderboardProperties() => Task.FromResult(_properties);

    public Task<long> AddPlayerScore(PlayerScoreRequest request, CancellationToken cancellation = default) =>
        AddPlayerScore(request.PlayerScore!, cancellation);

    /// <returns>The score that was added, not the total.</returns>
    public Task<long> AddPlayerScore(TLEPlayerScore playerScore, CancellationToken cancellation = default)
    {
        var user = GetOrAdd(playerScore.PlayerId!);
        // A player who is new here starts at 0, so adding 30 gives 30. The request contains a long
        // but an int is stored, so the score is converted before the addition.
        user.score = WalletMath.Add(user.score, WalletMath.Saturate(playerScore.Score));
        Save();
        return Task.FromResult(playerScore.Score);
    }

    public Task SetPlayerScore(PlayerScoreRequest request, CancellationToken cancellation = default) =>
        SetPlayerScore(request.PlayerScore!, cancellation);

    public Task SetPlayerScore(TLEPlayerScore playerScore, CancellationToken cancellation = default)
    {
        GetOrAdd(playerScore.PlayerId!).score = WalletMath.Saturate(playerScore.Score);
        Save();
        return Task.CompletedTask;
    }

    /// <summary>
    /// The conversion to text also selects the overload that takes a string, which does the work.
    /// </summary>
    public Task SetPlayerData(string playerId, byte[]? binaryPayload, CancellationToken cancellation = default) =>
        SetPlayerData(playerId, ToText(binaryPayload), cancellation);

    public Task SetPlayerData(string playerId, string? jsonPayload, CancellationToken cancellation = default)
    {
        GetOrAdd(playerId).json = jsonPayload;
        Save();
        return Task.CompletedTask;
    }

    /// <summary>
    /// Changes both values with a single write of the file, where SetPlayerScore and SetPlayerData
    /// would need two.
    /// </summary>
    public void SetPlayerScoreAndData(TLEPlayerScore playerScore, byte[]? binaryPayload)
    {
        var user = GetOrAdd(playerScore.PlayerId!);
        user.score = WalletMath.Saturate(playerScore.Score);
        user.json = ToText(binaryPayload);
        Save();
    }

    /// <summary>Returns all players, the best first. If two have the same score, the one who joined first comes first.</summary>
    public Task<IEnumerable<TLEPlayerRank>> GetRanks(CancellationToken cancellation = default) =>
        Task.FromResult<IEnumerable<TLEPlayerRank>>(Rank());

    /// <summary>
    /// A rank depends on the scores of the others, so all players are ranked first. The result is
    /// null for a player who isn't on the leaderboard, and the player isn't added.
    /// </summary>
    public Task<TLEPlayerRank?> GetPlayerRank(string playerId, CancellationToken cancellation = default) =>
        Task.FromResult(Array.Find(Rank(), rank => rank.PlayerScore!.PlayerId == playerId));

    /// <summary>
    /// OrderByDescending is a stable sort, which keeps equal scores in the order of joining. Ranks
    /// start at 0: if A, B and C joined in this order with 10, 30 and 30 points, B gets 0, C gets 1
    /// and A gets 2. A missing payload becomes an empty array, not null.
    /// </summary>
    TLEPlayerRank[] Rank() => [.. _users.users.OrderByDescending(user => user.score).Select((user, index) => new TLEPlayerRank
    {
        Rank = index,
        PlayerScore = new() { PlayerId = user.playerId, Score = user.score },
        BinaryPayload = Encoding.UTF8.GetBytes(user.json ?? ""),
    })];

    /// <summary>
    /// A new player is added at the end, with a score of 0 and no payload. This doesn't save, so
    /// the caller must call Save after its change.
    /// </summary>
    UserData GetOrAdd(string playerId)
    {
        if (_users.users.Find(user => user.playerId == playerId) is { } known)
            return known;
        var added = new UserData { playerId = playerId };
        _users.users.Add(added);
        return added;
    }

    void Save() => _files.Write(_properties, _users);

    static string? ToText(byte[]? payload) => payload == null ? null : Encoding.UTF8.GetString(payload);

    /// <summary>The players in the order in which they joined.</summary>
    [SharedSerializable]
    public sealed class Users
    {
        public List<UserData> users { get; internal set; } = [];
    }

    [SharedSerializable]
    public sealed class UserData
    {
        public string playerId { get; internal set; } = "";
        public int score { get; internal set; }
        public string? json { get; internal set; }
    }
}
