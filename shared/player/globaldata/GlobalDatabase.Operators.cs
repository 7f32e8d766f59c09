using Corvane.Contracts;

namespace Corvane;

// Reads and writes single values, for the tools of operators. The game itself reads only snapshots of all values.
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

    /// <summary>Stores a value for all players. Does nothing before <see cref="Initialize"/>.</summary>
    public async Task Write(ISlGlobalDataWriter writer, ItemId id, IGlobalDataInit value, StringVersion version)
    {
        if (_source.Storage is not { } storage)
            return;

        byte[] data = Serialization.Serialize(value).ToByteArray();
        var bucket = await storage.ReadSingle(id.ToGuid()) ?? CreateBucket(id.ToGuid());
        bucket.Version = version;
        bucket.Data = new() { Type = value.GetType().FullName, Data = data };
        // The log contains the value twice: as bytes, from which it can be restored exactly, and as readable text.
        Logger.Current.Log($"Write Global Data {bucket.Id} {bucket.Generation} {Convert.ToHexString(data)}{Serialization.SerializeToString(value)}");
        await writer.Write([bucket]);
        UpdateSnapshot(id, value);
    }

    static DataBucket CreateBucket(Guid id)
    {
        Logger.Current.Log($"Creating new data for {id}");
        return new() { Id = id };
    }
}
