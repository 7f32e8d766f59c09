/*
 * Checks how GlobalDatabase combines an experiment's built-in settings with stored buckets.
 * Initialize gets a fake store from Services, and the store answers Subscribe with its buckets and
 * keeps the callback. The test then calls that callback itself to play later changes, and reads
 * the results from the database's snapshot.
 */
using Corvane.Contracts;

namespace Corvane.Tests;

public class GlobalDataTests
{
    readonly Store _store = new();
    readonly GlobalDatabase _database = new();

    [Fact]
    public async Task StoredSettingsAreReplacedOnlyByNewerOnes()
    {
        var experiment = TestContent.Experiment;
        _store.Buckets = [Bucket(experiment, freeze: true, generation: 5)];
        await _database.Initialize(new Services(_store), [experiment, TestContent.EndedExperiment]);

        Assert.True(Read(experiment).freeze);
        // The store has no bucket for this experiment, so the snapshot holds the very object that
        // the experiment brought along.
        Assert.Same(TestContent.EndedExperiment.global.Value, Read(TestContent.EndedExperiment));

        var before = _database.SnapshotData();
        // Generation 5 is already loaded, so this bucket is dropped although its content differs,
        // and even the snapshot object stays the same. Only generation 6 replaces the settings.
        await _store.Update(Bucket(experiment, freeze: false, generation: 5), default);
        Assert.Same(before, _database.SnapshotData());
        await _store.Update(Bucket(experiment, freeze: false, generation: 6), default);
        Assert.False(Read(experiment).freeze);
    }

    [Fact]
    public void BucketIdIsDerivedFromTheItemId() =>
        Assert.Equal("00000001-0000-0000-0000-000000000000", ((ItemId)1).ToGuid().ToString());

    ExperimentGlobalData Read(ExperimentData experiment) =>
        _database.GetObjectFromSnapshot<ExperimentGlobalData>(experiment.itemId)!;

    static DataBucket Bucket(ExperimentData experiment, bool freeze, uint generation) => new()
    {
        Id = experiment.BucketGuid,
        Generation = generation,
        Data = new() { Data = Serialization.Serialize(new ExperimentGlobalData { freeze = freeze }).ToByteArray() },
    };

    sealed class Store
    {
        public DataBucket[] Buckets { get; set; } = [];
        /// <summary>
        /// This is null until Subscribe has run, so a test must initialize the database before it
        /// calls this.
        /// </summary>
        public Func<DataBucket, CancellationToken, Task> Update { get; private set; } = null!;

        public Task<IReadOnlyList<DataBucket>> Subscribe(Guid[] buckets, Func<DataBucket, CancellationToken, Task> onUpdate)
        {
            Update = onUpdate;
            return Task.FromResult<IReadOnlyList<DataBucket>>(Buckets);
        }
    }

    sealed class Services(Store store) : IServiceLocator
    {
        /// <summary>
        /// Whatever service the database asks for, it gets a fake made from the same store.
        /// </summary>
        public T Resolve<T>() where T : class => FakeService.For<T>(store);

        public T ResolveScoped<T>(object scope) where T : class => Resolve<T>();
    }
}
