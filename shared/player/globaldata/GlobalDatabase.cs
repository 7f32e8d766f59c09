using Corvane.Contracts;

namespace Corvane;

/// <summary>The values that all players share: those stored on the server, and defaults for the rest.</summary>
/// <remarks>
/// <para>A record with global data, such as the schedule of an event, has a default value in the configuration. While the servers run, operators can store
/// another value. The part Operators lets them do so.</para>
/// <para>The game reads snapshots: each contains the values of all records at one moment, by the ids of the records. The part Snapshots creates them.</para>
/// <para>Experiments can't change this record, because it contains their own settings.</para>
/// </remarks>
[HideVariant]
public partial class GlobalDatabase : GameItemSingleton<GlobalDatabase>
{
    /// <summary>The records and their stored values. The client and the local server use it on several threads, so it is only replaced as a whole.</summary>
    volatile Source _source = new([], storage: null);

    /// <summary>Subscribes to the stored values of the given records. A second call ends the subscriptions of the first.</summary>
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
    public Task Dispose() => Replace(new([], storage: null));

    /// <summary>Returns the current snapshot. It is the same object until a value changes.</summary>
    public IReadOnlyDictionary<ItemId, IGlobalDataInit?> SnapshotData() => _source.GetSnapshot();

    /// <summary>Returns the current value of a record, or null if it has none of this type.</summary>
    public T? GetObjectFromSnapshot<T>(ItemId id) where T : class => SnapshotData().GetValueOrDefault(id) as T;

    async Task Replace(Source source)
    {
        var old = Interlocked.Exchange(ref _source, source);
        if (old.Storage != null)
            await old.Storage.UnsubscribeAll();
    }
}
