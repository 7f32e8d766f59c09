using Corvane.Contracts;

namespace Corvane;

/// <summary>The values that all players share: those stored on the server, and defaults for the rest.</summary>
/// <remarks>
/// <para>A record with global data, such as the schedule of an event, has a default value in the configuration. While the servers run, operators can store
/// another value. A service keeps the serialized value in a bucket, whose id is that of the record as a GUID.</para>
/// <para>The client and the local server share this object, so a change always replaces the whole state. Experiments can't change
/// this record, because it contains their own settings.</para>
/// </remarks>
[HideVariant]
public class GlobalDatabase : GameItemSingleton<GlobalDatabase>
{
    volatile Source _source = Source.None;

    /// <summary>The result of the last call of <see cref="SnapshotData"/>, or null.</summary>
    volatile Snapshot? _snapshot;

    /// <summary>Subscribes to the stored data of the given records. A second call ends the subscriptions of the first.</summary>
    /// <param name="services">The services of the host, or null to use only default values.</param>
    /// <param name="configs">All records with global data.</param>
    public async Task Initialize(IServiceLocator? services, IEnumerable<IGlobalData> configs)
    {
        var source = new Source(configs.ToDictionary(config => config.BucketGuid),
            new GlobalDataStorageMediator(services?.Resolve<ISlGlobalDataReader>()));
        await source.Storage!.Subscribe([.. source.Configs.Keys]);
        await Replace(source);
    }

    /// <summary>Ends all subscriptions, and forgets all records.</summary>
    public Task Dispose() => Replace(Source.None);

    /// <summary>Returns the current values of all records with global data, by the ids of the records.</summary>
    public IReadOnlyDictionary<ItemId, IGlobalDataInit?> SnapshotData()
    {
        var source = _source;
        var state = source.Storage?.Current;
        var snapshot = _snapshot;
        if (snapshot == null || snapshot.Source != source || snapshot.State != state)
            _snapshot = snapshot = new(source, state, GenerateSnapshot(source, GetStorageData(source, state)));
        return snapshot.Values;
    }

    public T? GetObjectFromSnapshot<T>(ItemId id) where T : class => SnapshotData().GetValueOrDefault(id) as T;

    /// <summary>Deserializes the global data that the client has received at login.</summary>
    /// <param name="stored">The serialized values by the ids of their records.</param>
    /// <returns>The values of all records with global data. Records without a serialized value have their default.</returns>
    public IReadOnlyDictionary<ItemId, IGlobalDataInit?> GenerateSnapshot(IReadOnlyDictionary<ItemId, byte[]> stored) =>
        GenerateSnapshot(_source, stored);

    /// <summary>Reads a value directly from the service that stores it. Returns a default if none is stored, or null before <see cref="Initialize"/>.</summary>
    public async Task<IGlobalDataInit?> Read(IGlobalData config)
    {
        if (_source.Storage is not { } storage)
            return null;
        var bucket = await storage.ReadSingle(config.BucketGuid);
        return DeserializeBucket(config, bucket?.Data?.Data);
    }

    /// <summary>Stores a value for all players. Does nothing before <see cref="Initialize"/>.</summary>
    public async Task Write(ISlGlobalDataWriter writer, ItemId id, IGlobalDataInit value, StringVersion version)
    {
        if (_source.Storage is not { } storage)
            return;

        byte[] data = Serialization.Serialize(value).ToByteArray();
        var bucket = await storage.ReadSingle(id.ToGuid()) ?? CreateBucket(id.ToGuid());
        bucket.Version = version;
        bucket.Data = new() { Type = value.GetType().FullName, Data = data };
        Logger.Current.Log($"Write Global Data {bucket.Id} {bucket.Generation} {Convert.ToHexString(data)}{Serialization.SerializeToString(value)}");
        await writer.Write([bucket]);

        // Shows the new value at once. If another thread replaces the snapshot at the same time, the value appears when the service reports the change.
        if (_snapshot is { } snapshot)
            _snapshot = snapshot with { Values = new Dictionary<ItemId, IGlobalDataInit?>(snapshot.Values) { [id] = value } };
    }

    async Task Replace(Source source)
    {
        var old = _source;
        _source = source;
        if (old.Storage != null)
            await old.Storage.UnsubscribeAll();
    }

    static DataBucket CreateBucket(Guid id)
    {
        Logger.Current.Log($"Creating new data for {id}");
        return new() { Id = id };
    }

    static Dictionary<ItemId, IGlobalDataInit?> GenerateSnapshot(Source source, IReadOnlyDictionary<ItemId, byte[]> stored)
    {
        var snapshot = new Dictionary<ItemId, IGlobalDataInit?>();
        foreach (var config in source.Configs.Values)
            if (config is GameItemBase item)
                snapshot[item.itemId] = DeserializeBucket(config, stored.GetValueOrDefault(item.itemId));
        return snapshot;
    }

    /// <summary>Returns the stored data in the form in which the client receives it at login: by the ids of the records.</summary>
    static Dictionary<ItemId, byte[]> GetStorageData(Source source, GlobalDataStorageMediator.State? state)
    {
        var stored = new Dictionary<ItemId, byte[]>();
        foreach (var (id, bucket) in state?.Buckets ?? [])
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
    /// <param name="Storage">The buckets, or null before <see cref="Initialize"/>.</param>
    sealed record Source(Dictionary<Guid, IGlobalData> Configs, GlobalDataStorageMediator? Storage)
    {
        public static readonly Source None = new([], null);
    }

    /// <summary>The values of all records at one moment.</summary>
    /// <param name="Source">The source of the values. The snapshot is outdated if this or <paramref name="State"/> has been replaced.</param>
    /// <param name="State">The buckets that the snapshot is based on.</param>
    /// <param name="Values">The values by the ids of their records.</param>
    sealed record Snapshot(Source Source, GlobalDataStorageMediator.State? State, IReadOnlyDictionary<ItemId, IGlobalDataInit?> Values);
}
