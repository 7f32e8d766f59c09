using Corvane.Contracts;

namespace Corvane;

/// <summary>
/// Runs timed events and their leaderboards on the device itself. Each event and each leaderboard is a small file, so
/// they outlive the game.
/// </summary>
public sealed class TLESchedulerStub : ITLEScheduler
{
    readonly TLEFiles _files;
    readonly OrderedDictionary<string, TLEInstanceStub> _events = new();
    readonly OrderedDictionary<string, TLELeaderboardStub> _leaderboards = new();

    public TLESchedulerStub(string folder)
    {
        _files = new(folder);
        foreach (var properties in _files.ReadEvents())
            _events[properties.Id!] = new(this, properties);
        foreach (var (id, tier, users) in _files.ReadLeaderboards())
            if (_events.TryGetValue(TLEFiles.EventOf(id), out var owner))
                _leaderboards[id] = new(_files, new() { Id = id, Tier = tier, TLEInstanceProperties = owner.Properties }, users);
            else
                Logger.Current.LogError($"Leaderboard {id} belongs to no event");
    }

    public IReadOnlyCollection<TLELeaderboardStub> Leaderboards => _leaderboards.Values;

    /// <summary>Forgets all events, from the next start on.</summary>
    public static void ClearStorage(string folder)
    {
        if (Directory.Exists(folder))
            Directory.Delete(folder, recursive: true);
    }

    public Task<ITLEInstance> CreateTLE(TLEInstanceProperties properties, CancellationToken cancellation = default)
    {
        _files.Write(properties);
        var created = new TLEInstanceStub(this, properties);
        _events[properties.Id!] = created;
        return Task.FromResult<ITLEInstance>(created);
    }

    public Task<bool> UpdateTLE(TLEInstanceProperties properties, CancellationToken cancellation = default)
    {
        var known = _events[properties.Id!];
        _files.Write(properties);
        known.Update(properties);
        return Task.FromResult(true);
    }

    public async Task<ITLEInstance> CreateOrUpdateTLE(TLEInstanceProperties properties, CancellationToken cancellation = default)
    {
        if (!_events.TryGetValue(properties.Id!, out var known))
            return await CreateTLE(properties, cancellation);
        await UpdateTLE(properties, cancellation);
        return known;
    }

    public Task DeleteTLE(string instanceId, CancellationToken cancellation = default)
    {
        _files.Delete(instanceId);
        foreach (var leaderboard in LeaderboardForEvent(instanceId))
            _leaderboards.Remove(leaderboard.Id);
        _events.Remove(instanceId);
        return Task.CompletedTask;
    }

    public Task<ITLEInstance?> GetTLEInstance(string instanceId, CancellationToken cancellation = default) =>
        Task.FromResult<ITLEInstance?>(_events.TryGetValue(instanceId, out var found) ? found : null);

    /// <summary>The events that run then or later.</summary>
    public Task<IEnumerable<ITLEInstance>> GetTLEInstanceList(DateTime pivotTime, CancellationToken cancellation = default) =>
        Task.FromResult<IEnumerable<ITLEInstance>>(_events.Values.Where(instance => instance.End >= pivotTime).ToArray());

    public Task<ITLELeaderboard?> GetTLELeaderboard(string leaderboardId, CancellationToken cancellation = default) =>
        Task.FromResult<ITLELeaderboard?>(_leaderboards.TryGetValue(leaderboardId, out var found) ? found : null);

    public Task<IEnumerable<ITLELeaderboard>> GetPlayerLeaderboards(
        string playerId, int offset, int count, CancellationToken cancellation = default) =>
        Task.FromResult<IEnumerable<ITLELeaderboard>>([.. _leaderboards.Values]);

    public TLELeaderboardStub[] LeaderboardForEvent(string instanceId) =>
        [.. _leaderboards.Values.Where(leaderboard => leaderboard.EventId == instanceId)];

    /// <summary>Its file is written with its first player.</summary>
    public TLELeaderboardStub AddLeaderboard(TLEInstanceProperties properties, uint tier)
    {
        string id = TLELeaderboardExtensions.CreateNewId(properties.Id, UniqueId.NewUuid(), tier);
        return _leaderboards[id] = new(_files, new() { Id = id, Tier = tier, TLEInstanceProperties = properties }, new());
    }
}
