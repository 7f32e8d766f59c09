using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>
/// One flag for each small non-negative number, stored as bytes with bit 0 lowest. Setting a bit grows the storage up
/// to it, so check an id that comes from outside before you set its bit.
/// </summary>
public abstract class RawBitArray : ISelfSerializer
{
    byte[] _data;

    protected RawBitArray(byte[]? data = null) => _data = data ?? [];

    /// <summary>In bits, a multiple of 8.</summary>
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

    /// <summary>Clears all bits and makes room for this many.</summary>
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

    /// <summary>The sum of all bytes: enough to notice that something was set.</summary>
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
