using BenchmarkDotNet.Attributes;
using MongoDB.Bson.IO;

namespace Corvane.Bench;

/// <summary>Measures reading a collection with 5,000 entries. The client reads the farm's objects in this way when the server has changed them.</summary>
public class LargeCollections
{
    const int Count = 5000;

    readonly SceneIdCollection<int> _collection = new();
    byte[] _same = [];
    byte[] _others = [];

    [GlobalSetup]
    public void Prepare()
    {
        _same = Write(firstKey: 1);
        _others = Write(firstKey: 1 + Count);
    }

    [Benchmark]
    public void ReadTheSame() => Read(_same);

    /// <summary>Replaces all entries twice: first with others, then with the original ones, so that each run starts with the same collection.</summary>
    [Benchmark]
    public void ReadOthers()
    {
        Read(_others);
        Read(_same);
    }

    void Read(byte[] document) => Serialization.Populate(new ByteArrayBuffer(document, isReadOnly: true), _collection, out _);

    static byte[] Write(int firstKey)
    {
        var collection = new SceneIdCollection<int>();
        for (int i = 0; i < Count; i++)
            collection[(SceneId)(firstKey + i)] = i;
        return Serialization.Serialize(collection).ToByteArray();
    }
}
