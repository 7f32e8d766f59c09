namespace Corvane.Contracts;

/// <summary>The service that runs timed events with leaderboards.</summary>
public interface ITLEScheduler
{
    Task<ITLEInstance> CreateTLE(TLEInstanceProperties properties, CancellationToken cancellation = default);
    Task<bool> UpdateTLE(TLEInstanceProperties properties, CancellationToken cancellation = default);
    Task DeleteTLE(string instanceId, CancellationToken cancellation = default);
    Task<IEnumerable<ITLEInstance>> GetTLEInstanceList(DateTime pivotTime, CancellationToken cancellation = default);
    Task<ITLEInstance?> GetTLEInstance(string instanceId, CancellationToken cancellation = default);
    Task<ITLELeaderboard?> GetTLELeaderboard(string leaderboardId, CancellationToken cancellation = default);

    Task<IEnumerable<ITLELeaderboard>> GetPlayerLeaderboards(
        string playerId, int offset, int count, CancellationToken cancellation = default);

    Task<ITLEInstance> CreateOrUpdateTLE(TLEInstanceProperties properties, CancellationToken cancellation = default);
}

/// <summary>One run of a timed event.</summary>
public interface ITLEInstance
{
    string Id { get; }

    bool IsValid(DateTime pivotTime);

    /// <summary>Adds a player to one of the event's leaderboards. Each leaderboard is for players of one tier.</summary>
    /// <returns>The leaderboard to which the player belongs.</returns>
    Task<ITLELeaderboard> RegisterPlayer(
        uint tier, TLEPlayerScore playerScore, string? jsonPayload, CancellationToken cancellation = default);

    /// <inheritdoc cref="RegisterPlayer(uint, TLEPlayerScore, string, CancellationToken)"/>
    Task<ITLELeaderboard> RegisterPlayer(PlayerRegistrationRequest request, CancellationToken cancellation = default);

    Task<TLEInstanceProperties> GetProperties(CancellationToken cancellation = default);
    Task<ITLELeaderboard?> GetTLELeaderboard(string leaderboardId, CancellationToken cancellation = default);
    Task<IEnumerable<ITLELeaderboard>> GetTLELeaderboardList(int offset, int count, CancellationToken cancellation = default);
}

/// <summary>The leaderboard of one group of players who compete in a timed event.</summary>
public interface ITLELeaderboard
{
    string Id { get; }

    bool IsValid(DateTime pivotTime);
    Task<TLELeaderboardProperties> GetLeaderboardProperties();
    Task<long> AddPlayerScore(TLEPlayerScore playerScore, CancellationToken cancellation = default);
    Task<long> AddPlayerScore(PlayerScoreRequest request, CancellationToken cancellation = default);
    Task SetPlayerScore(TLEPlayerScore playerScore, CancellationToken cancellation = default);
    Task SetPlayerScore(PlayerScoreRequest request, CancellationToken cancellation = default);
    Task SetPlayerData(string playerId, string? jsonPayload, CancellationToken cancellation = default);
    Task<IEnumerable<TLEPlayerRank>> GetRanks(CancellationToken cancellation = default);
    Task<TLEPlayerRank?> GetPlayerRank(string playerId, CancellationToken cancellation = default);
    Task SetPlayerData(string playerId, byte[]? binaryPayload, CancellationToken cancellation = default);
}
