using Corvane.Contracts;

namespace Corvane;

/// <summary>Runs timed events and their leaderboards on the device. Each event and each leaderboard has its own file.</summary>
public sealed class TLESchedulerStub(string folder) : ITLEScheduler
{
    readonly TLEFiles _files = new(folder);

    public IReadOnlyCollection<TLELeaderboardStub> Leaderboards => LeaderboardsById.Values;

    /// <summary>The events by their ids. Their files are read at the first use, when the game can already show errors.</summary>
    OrderedDictionary<string, TLEInstanceStub> Events => field ??= ReadEvents();

    /// <summary>The leaderboards by their ids. Their files are read at the first use, when the game can already show errors.</summary>
    OrderedDictionary<string, TLELeaderboardStub> LeaderboardsById => field ??= ReadLeaderboards();

    /// <summary>Deletes the files of all events. A scheduler that has already read the files keeps its events.</summary>
    public static void ClearStorage(string folder)
    {
        if (Directory.Exists(folder))
            Directory.Delete(folder, recursive: true);
    }

    public Task<ITLEInstance> CreateTLE(TLEInstanceProperties properties, CancellationToken cancellation = default)
    {
        _files.Write(properties);
        var created = new TLEInstanceStub(this, properties);
        Events[properties.Id!] = created;
        return Task.FromResult<ITLEInstance>(created);
    }

    public Task<bool> UpdateTLE(TLEInstanceProperties properties, CancellationToken cancellation = default)
    {
        var known = Events[properties.Id!];
        _files.Write(properties);
        known.Update(properties);
        return Task.FromResult(true);
    }

    public async Task<ITLEInstance> CreateOrUpdateTLE(TLEInstanceProperties properties, CancellationToken cancellation = default)
    {
        if (!Events.TryGetValue(properties.Id!, out var known))
            return await CreateTLE(properties, cancellation);
        await UpdateTLE(properties, cancellation);
        return known;
    }

    public Task DeleteTLE(string instanceId, CancellationToken cancellation = default)
    {
        _files.Delete(instanceId);
        foreach (var leaderboard in LeaderboardForEvent(instanceId))
            LeaderboardsById.Remove(leaderboard.Id);
        Events.Remove(instanceId);
        return Task.CompletedTask;
    }

    public Task<ITLEInstance?> GetTLEInstance(string instanceId, CancellationToken cancellation = default) =>
        Task.FromResult<ITLEInstance?>(Events.TryGetValue(instanceId, out var found) ? found : null);

    /// <summary>Returns the events that haven't ended at the given time.</summary>
    public Task<IEnumerable<ITLEInstance>> GetTLEInstanceList(DateTime pivotTime, CancellationToken cancellation = default) =>
        Task.FromResult<IEnumerable<ITLEInstance>>(Events.Values.Where(instance => instance.End >= pivotTime).ToArray());

    public Task<ITLELeaderboard?> GetTLELeaderboard(string leaderboardId, CancellationToken cancellation = default) =>
        Task.FromResult<ITLELeaderboard?>(LeaderboardsById.TryGetValue(leaderboardId, out var found) ? found : null);

    public Task<IEnumerable<ITLELeaderboard>> GetPlayerLeaderboards(
        string playerId, int offset, int count, CancellationToken cancellation = default) =>
        Task.FromResult<IEnumerable<ITLELeaderboard>>([.. LeaderboardsById.Values]);

    public TLELeaderboardStub[] LeaderboardForEvent(string instanceId) =>
        [.. LeaderboardsById.Values.Where(leaderboard => leaderboard.EventId == instanceId)];

    /// <summary>Creates a leaderboard. Its file is written when the first player joins.</summary>
    public TLELeaderboardStub AddLeaderboard(TLEInstanceProperties properties, uint tier)
    {
        string id = TLELeaderboardExtensions.CreateNewId(properties.Id, UniqueId.NewUuid(), tier);
        return LeaderboardsById[id] = new(_files, new() { Id = id, Tier = tier, TLEInstanceProperties = properties }, new());
    }

    OrderedDictionary<string, TLEInstanceStub> ReadEvents()
    {
        var events = new OrderedDictionary<string, TLEInstanceStub>();
        foreach (var properties in _files.ReadEvents())
            events[properties.Id!] = new(this, properties);
        return events;
    }

    OrderedDictionary<string, TLELeaderboardStub> ReadLeaderboards()
    {
        var leaderboards = new OrderedDictionary<string, TLELeaderboardStub>();
        foreach (var (id, tier, users) in _files.ReadLeaderboards())
            if (Events.TryGetValue(TLEFiles.EventOf(id), out var owner))
                leaderboards[id] = new(_files, new() { Id = id, Tier = tier, TLEInstanceProperties = owner.Properties }, users);
            else
                Logger.Current.LogError($"Leaderboard {id} belongs to no event");
        return leaderboards;
    }
}
