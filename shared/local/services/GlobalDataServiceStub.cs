using Corvane.Contracts;

namespace Corvane;

/// <summary>Stores no data, so that the values of the configuration apply to all players.</summary>
public sealed class GlobalDataServiceStub : ISlGlobalDataReader, ISlGlobalDataWriter
{
    static readonly Task<IReadOnlyList<DataBucket>> NoBuckets = Task.FromResult<IReadOnlyList<DataBucket>>([]);

    public Task<IReadOnlyList<DataBucket>> Subscribe(
        Guid[] buckets, Func<DataBucket, CancellationToken, Task> onUpdate, CancellationToken cancellation = default) => NoBuckets;

    public Task Unsubscribe(
        Guid[] buckets, Func<DataBucket, CancellationToken, Task> onUpdate, CancellationToken cancellation = default) =>
        Task.CompletedTask;

    public Task<IReadOnlyList<DataBucket>> Read(IEnumerable<Guid> buckets, CancellationToken cancellation = default) => NoBuckets;

    public Task<IReadOnlyList<uint>> Write(IEnumerable<DataBucket> buckets, CancellationToken cancellation = default) =>
        Task.FromResult<IReadOnlyList<uint>>([]);
}
