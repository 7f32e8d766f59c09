using System.Diagnostics.CodeAnalysis;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Stores the latest responses by the hashes of their requests, so that repeated requests needn't run again. Not used at present.</summary>
/// <remarks>Stored as one array: hash, response, hash, response, and so on.</remarks>
public sealed class RequestPool : ISelfSerializer
{
    const int Capacity = 5;

    List<(int hash, AnyObjectWrapper response)>? _list;

    public void MarkRequest(int hash, IByteBuffer response)
    {
        _list ??= [];
        _list.Add((hash, new AnyObjectWrapper(response)));
        if (_list.Count > Capacity)
            _list.RemoveAt(0);
    }

    /// <summary>Finds the oldest stored response to a request with this hash.</summary>
    public bool TryCheckResponse(int hash, [NotNullWhen(true)] out IByteBuffer? response)
    {
        int index = _list?.FindIndex(entry => entry.hash == hash) ?? -1;
        response = index < 0 ? null : _list![index].response.GetRaw() as IByteBuffer;
        return response != null;
    }

    public void Serialize(BsonWriter writer)
    {
        if (_list == null)
        {
            writer.WriteNull();
            return;
        }
        writer.WriteStartArray();
        foreach (var (hash, response) in _list)
        {
            writer.WriteInt32(hash);
            response.Serialize(writer);
        }
        writer.WriteEndArray();
    }

    public void Deserialize(BsonReader reader, ref bool changed)
    {
        _list ??= [];
        int count = 0;
        if (reader.StartArray())
            for (; !reader.EndArray(); count++)
                ReadEntry(reader, count, ref changed);
        _list.RemoveRange(count, _list.Count - count);
    }

    public bool ShouldSerialize() => true;

    void ReadEntry(BsonReader reader, int index, ref bool changed)
    {
        int hash = reader.ReadInt32();
        var response = index < _list!.Count ? _list[index].response : default;
        if (!reader.EndArray())
            response.Deserialize(reader, ref changed);
        if (index < _list.Count)
            _list[index] = (hash, response);
        else
            _list.Add((hash, response));
    }
}
