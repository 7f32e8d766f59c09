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

/// <summary>One timed event.</summary>
public interface ITLEInstance
{
    string Id { get; }

    bool IsValid(DateTime pivotTime);

    /// <returns>The leaderboard that the player was placed in.</returns>
    Task<ITLELeaderboard> RegisterPlayer(
        uint tier, TLEPlayerScore playerScore, string? jsonPayload, CancellationToken cancellation = default);

    /// <inheritdoc cref="RegisterPlayer(uint, TLEPlayerScore, string, CancellationToken)"/>
    Task<ITLELeaderboard> RegisterPlayer(PlayerRegistrationRequest request, CancellationToken cancellation = default);

    Task<TLEInstanceProperties> GetProperties(CancellationToken cancellation = default);
    Task<ITLELeaderboard?> GetTLELeaderboard(string leaderboardId, CancellationToken cancellation = default);
    Task<IEnumerable<ITLELeaderboard>> GetTLELeaderboardList(int offset, int count, CancellationToken cancellation = default);
}

/// <summary>One group of players who compete in an event.</summary>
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
