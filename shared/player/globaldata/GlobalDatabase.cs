using System.Collections.Immutable;
using Corvane.Contracts;

namespace Corvane;

/// <summary>The values that all players share: those stored on the server, and defaults for the rest.</summary>
/// <remarks>
/// <para>A record with global data, such as the schedule of an event, has a default value in the configuration. While the servers run, operators can store
/// another value. A service keeps the serialized value in a bucket, whose id is that of the record as a GUID.</para>
/// <para>The client and the local server share this object and use it on several threads, so a change always replaces the whole state.</para>
/// <para>Experiments can't change this record, because it contains their own settings.</para>
/// </remarks>
[HideVariant]
public partial class GlobalDatabase : GameItemSingleton<GlobalDatabase>
{
    volatile Source _source = Source.None;

    /// <summary>The last result of <see cref="SnapshotData"/>, and what it is based on. Null before the first call.</summary>
    volatile Snapshot? _snapshot;

    /// <summary>Subscribes to the stored data of the given records. A second call ends the subscriptions of the first.</summary>
    /// <param name="services">The services of the host, or null to use only default values.</param>
    /// <param name="configs">All records with global data.</param>
    public async Task Initialize(IServiceLocator? services, IEnumerable<IGlobalData> configs)
    {
        var configsByBucket = configs.ToDictionary(config => config.BucketGuid);
        var storage = new GlobalDataStorageMediator(services?.Resolve<ISlGlobalDataReader>());
        await storage.Subscribe([.. configsByBucket.Keys]);
        await Replace(new(configsByBucket, storage));
    }

    /// <summary>Ends all subscriptions, and forgets all records.</summary>
    public Task Dispose() => Replace(Source.None);

    /// <summary>Returns the current values of all records with global data, by the ids of the records.</summary>
    /// <remarks>Returns the same object until a value changes.</remarks>
    public IReadOnlyDictionary<ItemId, IGlobalDataInit?> SnapshotData()
    {
        var source = _source;
        var buckets = source.Storage?.ActualData ?? ImmutableDictionary<Guid, DataBucket>.Empty;
        if (_snapshot is { } known && known.Source == source && known.Buckets == buckets)
            return known.Values;
        var created = new Snapshot(source, buckets, GenerateSnapshot(source, GetStorageData(source, buckets)));
        _snapshot = created;
        return created.Values;
    }

    public T? GetObjectFromSnapshot<T>(ItemId id) where T : class => SnapshotData().GetValueOrDefault(id) as T;

    /// <summary>Deserializes the global data that the client has received at login.</summary>
    /// <param name="stored">The serialized values by the ids of their records.</param>
    /// <returns>The values of all records with global data. Records without a serialized value have their default.</returns>
    public IReadOnlyDictionary<ItemId, IGlobalDataInit?> GenerateSnapshot(IReadOnlyDictionary<ItemId, byte[]> stored) =>
        GenerateSnapshot(_source, stored);

    /// <summary>Shows a value that was just stored. Otherwise it would appear only when the service reports the change.</summary>
    void UpdateSnapshot(ItemId id, IGlobalDataInit value)
    {
        if (_snapshot is not { } snapshot)
            return;
        var changed = snapshot with { Values = new Dictionary<ItemId, IGlobalDataInit?>(snapshot.Values) { [id] = value } };
        // Keeps a snapshot that another thread has created in the meantime, because it can contain other changes.
        Interlocked.CompareExchange(ref _snapshot, changed, snapshot);
    }

    async Task Replace(Source source)
    {
        var old = _source;
        _source = source;
        if (old.Storage != null)
            await old.Storage.UnsubscribeAll();
    }

    /// <summary>Deserializes the values of all records of a source. Those without a serialized value have their default.</summary>
    static Dictionary<ItemId, IGlobalDataInit?> GenerateSnapshot(Source source, IReadOnlyDictionary<ItemId, byte[]> stored)
    {
        var snapshot = new Dictionary<ItemId, IGlobalDataInit?>();
        foreach (var config in source.Configs.Values)
            if (config is GameItemBase item)
                snapshot[item.itemId] = DeserializeBucket(config, stored.GetValueOrDefault(item.itemId));
        return snapshot;
    }

    /// <summary>Returns the serialized values by the ids of their records.</summary>
    /// <remarks>The client receives them in the same form at login, so that both create their snapshots in the same way.</remarks>
    static Dictionary<ItemId, byte[]> GetStorageData(Source source, ImmutableDictionary<Guid, DataBucket> buckets)
    {
        var stored = new Dictionary<ItemId, byte[]>();
        foreach (var (id, bucket) in buckets)
            if (source.Configs.GetValueOrDefault(id) is GameItemBase item && bucket.Data?.Data is { } data)
                stored[item.itemId] = data;
        return stored;
    }

    /// <summary>Returns a record's value, or its default if <paramref name="data"/> is null.</summary>
    static IGlobalDataInit? DeserializeBucket(IGlobalData config, byte[]? data)
    {
        var value = data == null ? config.Global.GetDefault() : config.Global.Deserialize(data);
        value?.Init();
        return value;
    }

    /// <summary>Where the values come from.</summary>
    /// <param name="Configs">All records with global data, by the ids of their buckets.</param>
    /// <param name="Storage">The stored values. Null before <see cref="Initialize"/>.</param>
    sealed record Source(Dictionary<Guid, IGlobalData> Configs, GlobalDataStorageMediator? Storage)
    {
        public static readonly Source None = new([], null);
    }

    /// <summary>The values of all records at one moment. Outdated if the source or its buckets have been replaced.</summary>
    /// <param name="Source">The source of the values.</param>
    /// <param name="Buckets">The buckets that the source had at that moment.</param>
    /// <param name="Values">The values by the ids of their records.</param>
    sealed record Snapshot(Source Source, ImmutableDictionary<Guid, DataBucket> Buckets, IReadOnlyDictionary<ItemId, IGlobalDataInit?> Values);
}
