using Corvane.Contracts;

namespace Corvane.Tests;

/// <summary>A host where no operator has changed anything, so the defaults of the configuration hold.</summary>
sealed class EmptyGlobalData : ISlGlobalDataReader
{
    public Task<IReadOnlyList<DataBucket>> Subscribe(
        Guid[] buckets, Func<DataBucket, CancellationToken, Task> onUpdate, CancellationToken cancellation = default) =>
        Task.FromResult<IReadOnlyList<DataBucket>>([]);

    public Task Unsubscribe(
        Guid[] buckets, Func<DataBucket, CancellationToken, Task> onUpdate, CancellationToken cancellation = default) =>
        Task.CompletedTask;

    public Task<IReadOnlyList<DataBucket>> Read(IEnumerable<Guid> buckets, CancellationToken cancellation = default) =>
        Task.FromResult<IReadOnlyList<DataBucket>>([]);
}
