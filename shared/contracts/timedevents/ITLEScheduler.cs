namespace Corvane.Contracts;

/// <summary>The service that runs timed events with leaderboards. "TLE" stands for "time-limited event".</summary>
/// <remarks>
/// As soon as a player has enough points, the game registers them for the running event, and they join one of its leaderboards. All times are in UTC.
/// </remarks>
public interface ITLEScheduler
{
    Task<ITLEInstance> CreateTLE(TLEInstanceProperties properties, CancellationToken cancellation = default);

    /// <summary>Changes the settings of an event that already exists.</summary>
    /// <returns>Whether the event was changed.</returns>
    Task<bool> UpdateTLE(TLEInstanceProperties properties, CancellationToken cancellation = default);

    /// <summary>Deletes an event and all of its leaderboards.</summary>
    Task DeleteTLE(string instanceId, CancellationToken cancellation = default);

    /// <summary>Returns the events that haven't ended at the time <paramref name="pivotTime"/>, including those that start later.</summary>
    Task<IEnumerable<ITLEInstance>> GetTLEInstanceList(DateTime pivotTime, CancellationToken cancellation = default);

    /// <summary>Returns an event, or null if it doesn't exist.</summary>
    Task<ITLEInstance?> GetTLEInstance(string instanceId, CancellationToken cancellation = default);

    /// <summary>Returns a leaderboard of any event, or null if it doesn't exist.</summary>
    Task<ITLELeaderboard?> GetTLELeaderboard(string leaderboardId, CancellationToken cancellation = default);

    /// <summary>Returns a page of the leaderboards that a player has joined.</summary>
    Task<IEnumerable<ITLELeaderboard>> GetPlayerLeaderboards(
        string playerId, int offset, int count, CancellationToken cancellation = default);

    Task<ITLEInstance> CreateOrUpdateTLE(TLEInstanceProperties properties, CancellationToken cancellation = default);
}

/// <summary>One run of a timed event.</summary>
public interface ITLEInstance
{
    string Id { get; }

    /// <summary>Returns whether the event is running at the time <paramref name="pivotTime"/>.</summary>
    bool IsValid(DateTime pivotTime);

    /// <summary>Adds a player to one of the event's leaderboards. Each leaderboard is for players of one tier.</summary>
    /// <returns>The leaderboard to which the player belongs.</returns>
    Task<ITLELeaderboard> RegisterPlayer(
        uint tier, TLEPlayerScore playerScore, string? jsonPayload, CancellationToken cancellation = default);

    /// <inheritdoc cref="RegisterPlayer(uint, TLEPlayerScore, string, CancellationToken)"/>
    Task<ITLELeaderboard> RegisterPlayer(PlayerRegistrationRequest request, CancellationToken cancellation = default);

    Task<TLEInstanceProperties> GetProperties(CancellationToken cancellation = default);

    /// <summary>Returns one of the event's leaderboards, or null if it doesn't exist.</summary>
    Task<ITLELeaderboard?> GetTLELeaderboard(string leaderboardId, CancellationToken cancellation = default);

    /// <summary>Returns a page of the event's leaderboards.</summary>
    Task<IEnumerable<ITLELeaderboard>> GetTLELeaderboardList(int offset, int count, CancellationToken cancellation = default);
}

/// <summary>The leaderboard of one group of players who compete in a timed event.</summary>
/// <remarks>
/// Besides the score, the service stores a payload for each player: data that only the game understands, such as the name and avatar to show.
/// The payload is either JSON or binary. A new one replaces the old one.
/// </remarks>
public interface ITLELeaderboard
{
    string Id { get; }

    /// <summary>Returns whether the leaderboard accepts scores at the time <paramref name="pivotTime"/>.</summary>
    bool IsValid(DateTime pivotTime);

    Task<TLELeaderboardProperties> GetLeaderboardProperties();

    /// <summary>Adds points to a player's score.</summary>
    /// <returns>The points that were added.</returns>
    Task<long> AddPlayerScore(TLEPlayerScore playerScore, CancellationToken cancellation = default);

    /// <inheritdoc cref="AddPlayerScore(TLEPlayerScore, CancellationToken)"/>
    Task<long> AddPlayerScore(PlayerScoreRequest request, CancellationToken cancellation = default);

    /// <summary>Replaces a player's score.</summary>
    Task SetPlayerScore(TLEPlayerScore playerScore, CancellationToken cancellation = default);

    /// <inheritdoc cref="SetPlayerScore(TLEPlayerScore, CancellationToken)"/>
    Task SetPlayerScore(PlayerScoreRequest request, CancellationToken cancellation = default);

    /// <summary>Replaces a player's payload.</summary>
    Task SetPlayerData(string playerId, string? jsonPayload, CancellationToken cancellation = default);

    /// <summary>Returns all players, the highest score first. Only this service determines ranks.</summary>
    Task<IEnumerable<TLEPlayerRank>> GetRanks(CancellationToken cancellation = default);

    /// <summary>Returns a player's rank and score, or null if the player isn't on this leaderboard.</summary>
    Task<TLEPlayerRank?> GetPlayerRank(string playerId, CancellationToken cancellation = default);

    /// <inheritdoc cref="SetPlayerData(string, string, CancellationToken)"/>
    Task SetPlayerData(string playerId, byte[]? binaryPayload, CancellationToken cancellation = default);
}
