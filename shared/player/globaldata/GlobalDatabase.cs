using Corvane.Contracts;

namespace Corvane;

/// <summary>
/// All global data: what operators have stored, and the defaults of the configuration for the rest. The client and the
/// local server share it, so it changes only by putting a finished state in place of the old one.
/// </summary>
/// <remarks>It holds the switches of the experiments, so they can't change it.</remarks>
[HideVariant]
public class GlobalDatabase : GameItemSingleton<GlobalDatabase>
{
    volatile Source _source = new([], null);
    volatile Snapshot? _snapshot;

    /// <summary>Subscribes to the data of all items that declare some. A second call replaces the first.</summary>
    /// <param name="services">The host's services; without them the defaults hold.</param>
    /// <param name="configs">Every item with global data.</param>
    public async Task Initialize(IServiceLocator? services, IEnumerable<IGlobalData> configs)
    {
        var source = new Source(configs.ToDictionary(config => config.BucketGuid),
            new GlobalDataStorageMediator(services?.Resolve<ISlGlobalDataReader>()));
        await source.Storage!.Subscribe([.. source.Configs.Keys]);

        var old = _source;
        _source = source;
        _snapshot = null;
        if (old.Storage != null)
            await old.Storage.UnsubscribeAll();
    }

    /// <summary>Every value as it is now.</summary>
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

    /// <param name="stored">What is stored; the defaults stand in for what is missing.</param>
    public IReadOnlyDictionary<ItemId, IGlobalDataInit?> GenerateSnapshot(IReadOnlyDictionary<ItemId, byte[]> stored) =>
        GenerateSnapshot(_source, stored);

    /// <summary>Reads a value from the service itself.</summary>
    public async Task<IGlobalDataInit?> Read(IGlobalData config) => _source.Storage is { } storage
        ? DeserializeBucket(config, (await storage.ReadSingle(config.BucketGuid))?.Data?.Data)
        : null;

    /// <summary>Stores a value for all players. The service counts the generation up.</summary>
    public async Task Write(ISlGlobalDataWriter writer, ItemId id, IGlobalDataInit value, StringVersion version)
    {
        if (_source.Storage is not { } storage)
            return;

        var guid = id.ToGuid();
        byte[] data = Serialization.Serialize(value).ToByteArray();
        var bucket = await storage.ReadSingle(guid);
        if (bucket == null)
        {
            Logger.Current.Log($"Creating new data for {guid}");
            bucket = new DataBucket { Id = guid };
        }
        bucket.Version = version;
        bucket.Data = new() { Type = value.GetType().FullName, Data = data };
        Logger.Current.Log($"Write Global Data {guid} {bucket.Generation} {Convert.ToHexString(data)}{Serialization.SerializeToString(value)}");
        await writer.Write([bucket]);

        if (_snapshot is { } snapshot)
            _snapshot = snapshot with { Values = new Dictionary<ItemId, IGlobalDataInit?>(snapshot.Values) { [id] = value } };
    }

    public async Task Dispose()
    {
        var old = _source;
        _source = new([], null);
        if (old.Storage != null)
            await old.Storage.UnsubscribeAll();
    }

    static Dictionary<ItemId, IGlobalDataInit?> GenerateSnapshot(Source source, IReadOnlyDictionary<ItemId, byte[]> stored)
    {
        var snapshot = new Dictionary<ItemId, IGlobalDataInit?>();
        foreach (var config in source.Configs.Values)
            if (config is GameItemBase item)
                snapshot[item.itemId] = DeserializeBucket(config, stored.GetValueOrDefault(item.itemId));
        return snapshot;
    }

    static Dictionary<ItemId, byte[]> GetStorageData(Source source, GlobalDataStorageMediator.State? state)
    {
        var stored = new Dictionary<ItemId, byte[]>();
        foreach (var (id, bucket) in state?.Buckets ?? [])
            if (source.Configs.GetValueOrDefault(id) is GameItemBase item && bucket.Data?.Data is { } data)
                stored[item.itemId] = data;
        return stored;
    }

    static IGlobalDataInit? DeserializeBucket(IGlobalData config, byte[]? data)
    {
        var value = data == null ? config.Global.GetDefault() : config.Global.Deserialize(data);
        value?.Init();
        return value;
    }

    sealed record Source(Dictionary<Guid, IGlobalData> Configs, GlobalDataStorageMediator? Storage);

    sealed record Snapshot(Source Source, GlobalDataStorageMediator.State? State, IReadOnlyDictionary<ItemId, IGlobalDataInit?> Values);
}
