namespace Corvane.Contracts;

/// <summary>Reads the data that all players share.</summary>
public interface ISlGlobalDataReader
{
    /// <summary>Starts calling <paramref name="onUpdate"/> whenever one of the shared values with the given ids has changed.</summary>
    /// <returns>The current values.</returns>
    Task<IReadOnlyList<DataBucket>> Subscribe(
        Guid[] buckets, Func<DataBucket, CancellationToken, Task> onUpdate, CancellationToken cancellation = default);

    Task Unsubscribe(
        Guid[] buckets, Func<DataBucket, CancellationToken, Task> onUpdate, CancellationToken cancellation = default);

    Task<IReadOnlyList<DataBucket>> Read(IEnumerable<Guid> buckets, CancellationToken cancellation = default);
}

/// <summary>Writes the data that all players share.</summary>
public interface ISlGlobalDataWriter
{
    Task<IReadOnlyList<uint>> Write(IEnumerable<DataBucket> buckets, CancellationToken cancellation = default);
}

/// <summary>One value that all players share.</summary>
public sealed class DataBucket
{
    public StringVersion? Version { get; set; }
    public Guid Id { get; set; }
    public SerializedTypeData? Data { get; set; }

    /// <summary>A number that the service increases each time the value is written. 0 for a new value.</summary>
    public uint Generation { get; set; }
}

public sealed class SerializedTypeData
{
    /// <summary>The full type name of the value.</summary>
    public string? Type { get; set; }

    /// <summary>The value as a BSON document.</summary>
    public byte[]? Data { get; set; }
}
