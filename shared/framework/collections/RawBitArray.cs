using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>An array of flags, stored as bytes with the lowest bit first.</summary>
/// <remarks>Setting a flag extends the array up to the flag's index, so check indexes from requests first.</remarks>
public abstract class RawBitArray : ISelfSerializer
{
    byte[] _data;

    protected RawBitArray(byte[]? data = null) => _data = data ?? [];

    /// <summary>The number of flags for which the array has space, a multiple of 8.</summary>
    public int Length => _data.Length * 8;

    protected bool Get(int index)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(index);
        return index / 8 < _data.Length && (_data[index / 8] & Mask(index)) != 0;
    }

    protected void Set(int index, bool value)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(index);
        if (index / 8 >= _data.Length)
        {
            if (!value)
                return;
            Array.Resize(ref _data, index / 8 + 1);
        }
        if (value)
            _data[index / 8] |= Mask(index);
        else
            _data[index / 8] &= (byte)~Mask(index);
    }

    /// <summary>Clears all flags and makes space for at least <paramref name="capacity"/> of them.</summary>
    public void Clear(int capacity)
    {
        if (_data.Length < Bytes(capacity))
            _data = new byte[Bytes(capacity)];
        else
            Array.Clear(_data);
    }

    public void EnsureCapacity(int capacity)
    {
        if (_data.Length < Bytes(capacity))
            Array.Resize(ref _data, Bytes(capacity));
    }

    /// <summary>Returns the sum of all bytes, which is a cheap way to notice that a flag was set.</summary>
    public int GetContentHash() => _data.Sum(part => part);

    public bool ShouldSerialize() => true;

    public void Serialize(BsonWriter writer) => writer.WriteBytes(_data);

    public void Deserialize(BsonReader reader, ref bool changed)
    {
        byte[] stored = reader.ReadBytes();
        changed |= !stored.AsSpan().SequenceEqual(_data);
        _data = stored;
    }

    static int Bytes(int bits) => (bits + 7) / 8;

    static byte Mask(int index) => (byte)(1 << index % 8);
}
