namespace Corvane;

/// <summary>Flags by number.</summary>
public sealed class BitArray : RawBitArray
{
    public BitArray()
    {
    }

    public BitArray(int capacity) => EnsureCapacity(capacity);

    /// <summary>Works on the given array itself.</summary>
    public BitArray(byte[] data) : base(data)
    {
    }

    public bool this[int index]
    {
        get => Get(index);
        set => Set(index, value);
    }
}

/// <summary>Flags by an identifier that is a small number.</summary>
public class EnumBitArray<T> : RawBitArray where T : struct, Enum
{
    public bool this[T index]
    {
        get => Get(SerializationUtilities.AsInt(index));
        set => Set(SerializationUtilities.AsInt(index), value);
    }
}

/// <summary>Farm expansions that are open.</summary>
public sealed class ExpansionIdBitArray : EnumBitArray<ExpansionId>;

/// <summary>Obstacles of a scene that are cleared.</summary>
public sealed class SceneIdBitArray : EnumBitArray<SceneId>;

/// <summary>Expedition nodes that are completed.</summary>
public sealed class FileIdBitArray : EnumBitArray<FileId>;
