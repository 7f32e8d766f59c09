namespace Corvane;

/// <summary>An entry in a factory's queue: a recipe that is waiting, running or finished.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class IdFileId
{
    /// <summary>The number of this queue entry, unique within its factory.</summary>
    public int id;

    /// <summary>The recipe, or <see cref="FileId.None"/> if the slot is free.</summary>
    public FileId fileId;
}
