using Corvane.Contracts;

namespace Corvane;

// Reads and writes the value of a single record, for the tools of operators. The game itself reads only snapshots of all values.
public partial class GlobalDatabase
{
    /// <summary>Reads a value directly from the service that stores it. Returns a default if none is stored, or null before <see cref="Initialize"/>.</summary>
    public async Task<IGlobalDataInit?> Read(IGlobalData config)
    {
        if (_source.Storage is not { } storage)
            return null;
        var bucket = await storage.ReadSingle(config.BucketGuid);
        return DeserializeBucket(config, bucket?.Data?.Data);
    }

    /// <summary>Stores a value for all players, in place of the previous one. Does nothing before <see cref="Initialize"/>.</summary>
    /// <param name="writer">The service that stores the value.</param>
    /// <param name="id">The id of the record to which the value belongs.</param>
    /// <param name="value">The new value.</param>
    /// <param name="version">The version of the game that writes the value. It only appears in logs.</param>
    public async Task Write(ISlGlobalDataWriter writer, ItemId id, IGlobalDataInit value, StringVersion version)
    {
        if (_source.Storage is not { } storage)
            return;
        var data = new SerializedTypeData { Type = value.GetType().FullName, Data = Serialization.Serialize(value).ToByteArray() };
        // An existing bucket is used again, because the service counts in it how often the value was written.
        var bucket = await storage.ReadSingle(id.ToGuid()) ?? CreateBucket(id.ToGuid());
        bucket.Version = version;
        bucket.Data = data;
        LogWrite(bucket, value);
        await writer.Write([bucket]);
        _source.UpdateSnapshot(id, value);
    }

    static DataBucket CreateBucket(Guid id)
    {
        Logger.Current.Log($"Creating new data for {id}");
        return new() { Id = id };
    }

    /// <summary>Logs the value twice: as bytes, from which it can be restored exactly, and as readable text, which begins with a brace.</summary>
    static void LogWrite(DataBucket bucket, IGlobalDataInit value)
    {
        string bytes = Convert.ToHexString(bucket.Data!.Data!);
        Logger.Current.Log($"Write Global Data {bucket.Id} {bucket.Generation} {bytes}{Serialization.SerializeToString(value)}");
    }
}
