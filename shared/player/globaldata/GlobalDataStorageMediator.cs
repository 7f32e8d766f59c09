using Corvane.Contracts;

namespace Corvane;

/// <summary>Keeps an up-to-date copy of the values that operators have stored for all players.</summary>
/// <remarks>
/// <para>The service can report changes on any thread, so each change creates a new immutable <see cref="State"/>.</para>
/// <para>There are three numbers: the service raises <c>Generation</c> each time it stores a value, so the higher one is newer.
/// <see cref="State.Version"/> only counts the changes of this copy. <c>DataBucket.Version</c> comes from the value's writer, and is only logged.</para>
/// </remarks>
/// <param name="reader">The service that stores the data, or null if nothing is stored.</param>
public sealed class GlobalDataStorageMediator(ISlGlobalDataReader? reader)
{
    readonly Lock _updating = new();
    volatile State _state = new(0, []);

    public State Current => _state;

    /// <summary>Reads the stored values with these ids, and receives their changes from now on.</summary>
    public async Task Subscribe(Guid[] buckets)
    {
        // Values that are already known are removed first, so that each has only one subscription and is read again.
        await Unsubscribe([.. buckets.Where(_state.Buckets.ContainsKey)]);
        if (reader == null)
            return;
        var stored = await reader.Subscribe(buckets, OnUpdateHandler);
        ApplyNewDataBuckets(stored);
    }

    /// <summary>Stops receiving changes of the stored values, and removes all values from <see cref="Current"/>.</summary>
    public Task UnsubscribeAll() => Unsubscribe([.. _state.Buckets.Keys]);

    public async Task<DataBucket?> ReadSingle(Guid bucket)
    {
        if (reader == null)
            return null;
        var found = await reader.Read([bucket]);
        return found.FirstOrDefault();
    }

    /// <summary>Updates <see cref="Current"/> with the given values. Skips a value if the same or a newer version of it is already there.</summary>
    public void ApplyNewDataBuckets(IEnumerable<DataBucket> buckets, CancellationToken cancellation = default)
    {
        lock (_updating)
        {
            var known = new Dictionary<Guid, DataBucket>(_state.Buckets);
            bool changed = false;
            foreach (var bucket in buckets)
            {
                cancellation.ThrowIfCancellationRequested();
                if (known.TryGetValue(bucket.Id, out var old) && old.Generation >= bucket.Generation)
                    continue;
                known[bucket.Id] = bucket;
                changed = true;
            }
            if (changed)
                _state = new(_state.Version + 1, known);
        }
    }

    async Task Unsubscribe(Guid[] buckets)
    {
        if (buckets.Length == 0)
            return;
        if (reader != null)
            await reader.Unsubscribe(buckets, OnUpdateHandler);
        lock (_updating)
            _state = new(_state.Version + 1, _state.Buckets.Where(bucket => !buckets.Contains(bucket.Key)).ToDictionary());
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

    /// <summary>The stored values at one moment. They are never changed, but replaced by a new instance.</summary>
    /// <param name="Version">A number that increases with every change.</param>
    /// <param name="Buckets">The stored values by their ids.</param>
    public sealed record State(int Version, Dictionary<Guid, DataBucket> Buckets);
}
