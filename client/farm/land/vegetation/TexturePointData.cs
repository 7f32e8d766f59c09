using System.Buffers.Binary;

namespace Corvane.Farm;

/// <summary>A list of points on the ground, each with a kind of object. A point takes nine bytes: x and z as floats, then the index of the kind.</summary>
public sealed class TexturePointData
{
    public const int BLOCK_BYTES_SIZE = 9;

    readonly byte[] _dataBytes;
    (Vector2 Point, byte Kind, uint Number)[]? _data;

    public TexturePointData(byte[] dataFile)
    {
        _dataBytes = dataFile;
        if (dataFile.Length % BLOCK_BYTES_SIZE != 0)
            Log.Error($"The last {dataFile.Length % BLOCK_BYTES_SIZE} bytes of the terrain's points are an incomplete point and are ignored.");
    }

    public (Vector2 Point, byte Kind, uint Number)[] GetCachedData() => _data ??= [.. EnumerateData()];

    public IEnumerable<(Vector2 Point, byte Kind, uint Number)> EnumerateData()
    {
        for (int at = 0; at + BLOCK_BYTES_SIZE <= _dataBytes.Length; at += BLOCK_BYTES_SIZE)
            yield return (new(Read(at), Read(at + 4)), _dataBytes[at + 8], (uint)(at / BLOCK_BYTES_SIZE));
    }

    float Read(int at) => BinaryPrimitives.ReadSingleLittleEndian(_dataBytes.AsSpan(at));
}
