using System.Diagnostics.CodeAnalysis;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Keeps the responses to a player's latest requests, so that a backend can answer a repeated request without running it again.</summary>
/// <remarks>
/// <para>The backend calculates the hashes of the requests, and stores the pool with the player's data. The game itself doesn't use this class.</para>
/// <para>The pool is stored as one array: hash, response, hash, response, and so on.</para>
/// </remarks>
public sealed class RequestPool : ISelfSerializer
{
    const int Capacity = 5;

    /// <summary>The responses with the hashes of their requests, beginning with the oldest. Null or empty if there are none.</summary>
    List<(int hash, AnyObjectWrapper response)>? _list;

    /// <summary>Adds the response to a request that has just run.</summary>
    public void MarkRequest(int hash, IByteBuffer response)
    {
        _list ??= [];
        _list.Add((hash, new AnyObjectWrapper(response)));
        if (_list.Count > Capacity)
            _list.RemoveAt(0);
    }

    /// <summary>Finds the response to a request with this hash. If there are several, returns the oldest.</summary>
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

    /// <summary>Reads a hash and its response into the entry with this index, or into a new one.</summary>
    void ReadEntry(BsonReader reader, int index, ref bool changed)
    {
        int hash = reader.ReadInt32();
        bool exists = index < _list!.Count;
        var response = exists ? _list[index].response : default;
        // EndArray must be called before each element of an array, and the response is an element of its own.
        if (!reader.EndArray())
            response.Deserialize(reader, ref changed);
        if (exists)
            _list[index] = (hash, response);
        else
            _list.Add((hash, response));
    }
}
