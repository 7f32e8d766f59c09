using System.Collections.Immutable;
using Corvane.Contracts;

namespace Corvane;

// Creates snapshots. The service keeps each stored value in a bucket, whose id is that of the record as a GUID. Records without a bucket have their default.
public partial class GlobalDatabase
{
    /// <summary>Creates a snapshot from the serialized values that the client has received at login.</summary>
    /// <param name="stored">The values by the ids of their records. Records without a value get their default.</param>
    public IReadOnlyDictionary<ItemId, IGlobalDataInit?> GenerateSnapshot(IReadOnlyDictionary<ItemId, byte[]> stored) =>
        CreateSnapshot(_source.Configs.Values, stored);

    static Dictionary<ItemId, IGlobalDataInit?> CreateSnapshot(IEnumerable<IGlobalData> configs, IReadOnlyDictionary<ItemId, byte[]> stored)
    {
        var snapshot = new Dictionary<ItemId, IGlobalDataInit?>();
        foreach (var config in configs)
            if (config is GameItemBase item)
                snapshot[item.itemId] = DeserializeBucket(config, stored.GetValueOrDefault(item.itemId));
        return snapshot;
    }

    /// <summary>Returns a record's value, or its default if <paramref name="data"/> is null.</summary>
    static IGlobalDataInit? DeserializeBucket(IGlobalData config, byte[]? data)
    {
        var value = data == null ? config.Global.GetDefault() : config.Global.Deserialize(data);
        value?.Init();
        return value;
    }

    /// <summary>Returns the serialized values by the ids of their records, as the client receives them at login.</summary>
    static Dictionary<ItemId, byte[]> GetStorageData(Dictionary<Guid, IGlobalData> configs, ImmutableDictionary<Guid, DataBucket> buckets)
    {
        var stored = new Dictionary<ItemId, byte[]>();
        foreach (var (id, bucket) in buckets)
            if (configs.GetValueOrDefault(id) is GameItemBase item && bucket.Data?.Data is { } data)
                stored[item.itemId] = data;
        return stored;
    }

    /// <summary>The records and their stored values, with the last snapshot of them.</summary>
    /// <param name="configs">The records by the ids of their buckets.</param>
    /// <param name="storage">The stored values, or null if there are no records.</param>
    sealed class Source(Dictionary<Guid, IGlobalData> configs, GlobalDataStorageMediator? storage)
    {
        volatile Snapshot? _last;

        public Dictionary<Guid, IGlobalData> Configs => configs;
        public GlobalDataStorageMediator? Storage => storage;

        /// <summary>Returns the last snapshot, or a new one if the buckets have changed since then.</summary>
        public IReadOnlyDictionary<ItemId, IGlobalDataInit?> GetSnapshot()
        {
            // Each change creates a new dictionary of buckets, so it is enough to compare the references.
            var buckets = storage?.ActualData ?? ImmutableDictionary<Guid, DataBucket>.Empty;
            if (_last is { } last && last.Buckets == buckets)
                return last.Values;
            var values = CreateSnapshot(configs.Values, GetStorageData(configs, buckets));
            _last = new(buckets, values);
            return values;
        }

        /// <summary>Adds a value that an operator has just stored. Otherwise, it would appear only when the service reports it.</summary>
        /// <remarks>The value belongs to the last snapshot. The next one is created only from what the service has reported by then.</remarks>
        public void UpdateSnapshot(ItemId id, IGlobalDataInit value)
        {
            if (_last is not { } last)
                return;
            var updated = last with { Values = new Dictionary<ItemId, IGlobalDataInit?>(last.Values) { [id] = value } };
            // If another thread has created a snapshot in the meantime, that one stays, because it can contain other changes.
            Interlocked.CompareExchange(ref _last, updated, last);
        }

        sealed record Snapshot(ImmutableDictionary<Guid, DataBucket> Buckets, IReadOnlyDictionary<ItemId, IGlobalDataInit?> Values);
    }
}
