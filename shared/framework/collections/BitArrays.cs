namespace Corvane;

/// <summary>An array of flags with an integer index.</summary>
public sealed class BitArray : RawBitArray
{
    public BitArray()
    {
    }

    public BitArray(int capacity) => EnsureCapacity(capacity);

    /// <summary>Uses the given array itself, not a copy.</summary>
    public BitArray(byte[] data) : base(data)
    {
    }

    public bool this[int index]
    {
        get => Get(index);
        set => Set(index, value);
    }
}

/// <summary>An array of flags with an id as the index, such as a <see cref="SceneId"/>. The id must be a small number and not negative.</summary>
public class EnumBitArray<T> : RawBitArray where T : struct, Enum
{
    public bool this[T index]
    {
        get => Get(SerializationUtilities.AsInt(index));
        set => Set(SerializationUtilities.AsInt(index), value);
    }
}

/// <summary>Flags for the expansions of the farm: true if the expansion is open.</summary>
public sealed class ExpansionIdBitArray : EnumBitArray<ExpansionId>;

/// <summary>Flags for the objects in a scene, such as obstacles: true if the object was removed.</summary>
public sealed class SceneIdBitArray : EnumBitArray<SceneId>;

/// <summary>Flags for the nodes of an expedition: true if the node is completed.</summary>
public sealed class FileIdBitArray : EnumBitArray<FileId>;
