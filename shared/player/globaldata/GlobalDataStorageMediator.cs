using System.Collections.Immutable;
using Corvane.Contracts;

namespace Corvane;

/// <summary>Keeps an up-to-date copy of the values that operators have stored for all players.</summary>
/// <remarks>The service that stores them keeps each value in a bucket, and can report changes on any thread.</remarks>
/// <param name="reader">The service, or null if nothing is stored.</param>
public sealed class GlobalDataStorageMediator(ISlGlobalDataReader? reader)
{
    readonly Lock _updating = new();
    volatile ImmutableDictionary<Guid, DataBucket> _actualData = ImmutableDictionary<Guid, DataBucket>.Empty;

    /// <summary>The stored values by the ids of their buckets. Each change replaces the dictionary, so the same instance always has the same values.</summary>
    public ImmutableDictionary<Guid, DataBucket> ActualData => _actualData;

    /// <summary>Reads the stored values with these ids, and receives their changes from now on.</summary>
    public async Task Subscribe(Guid[] buckets)
    {
        // Values that are already known are removed first, so that each has only one subscription and is read again.
        await Unsubscribe([.. buckets.Where(_actualData.ContainsKey)]);
        if (reader == null)
            return;
        var stored = await reader.Subscribe(buckets, OnUpdateHandler);
        ApplyNewDataBuckets(stored);
    }

    /// <summary>Stops receiving changes of the stored values, and removes all values from <see cref="ActualData"/>.</summary>
    public Task UnsubscribeAll() => Unsubscribe([.. _actualData.Keys]);

    /// <summary>Reads a value directly from the service. Returns null if none is stored.</summary>
    public async Task<DataBucket?> ReadSingle(Guid bucket)
    {
        if (reader == null)
            return null;
        var found = await reader.Read([bucket]);
        return found.FirstOrDefault();
    }

    /// <summary>Updates <see cref="ActualData"/> with the given values. Skips those that aren't newer than the known ones.</summary>
    /// <remarks>
    /// The service raises the generation of a bucket each time it stores a value. A change can arrive before the older value that was requested.
    /// </remarks>
    public void ApplyNewDataBuckets(IEnumerable<DataBucket> buckets, CancellationToken cancellation = default)
    {
        lock (_updating)
        {
            var updated = _actualData;
            foreach (var bucket in buckets)
            {
                cancellation.ThrowIfCancellationRequested();
                bool isNewer = !updated.TryGetValue(bucket.Id, out var known) || bucket.Generation > known.Generation;
                if (isNewer)
                    updated = updated.SetItem(bucket.Id, bucket);
            }
            _actualData = updated;
        }
    }

    async Task Unsubscribe(Guid[] buckets)
    {
        if (buckets.Length == 0)
            return;
        if (reader != null)
            await reader.Unsubscribe(buckets, OnUpdateHandler);
        // Only now, because the service can report changes until the subscription has ended.
        lock (_updating)
            _actualData = _actualData.RemoveRange(buckets);
    }

    /// <summary>Called by the service when an operator has stored a new value.</summary>
    Task OnUpdateHandler(DataBucket bucket, CancellationToken cancellation)
    {
        using var scope = Logger.Current.BeginScope("DataBucketId", bucket.Id);
        Logger.Current.Log($"Received new data: {bucket.Id} {bucket.Version} ({SharedLogicCore.Instance?.Version}) "
            + (bucket.Data?.Type ?? "<NONE>"));
        ApplyNewDataBuckets([bucket], cancellation);
        return Task.CompletedTask;
    }
}
