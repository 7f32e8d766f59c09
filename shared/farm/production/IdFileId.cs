namespace Corvane;

/// <summary>An order in a factory's queue.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class IdFileId
{
    /// <summary>The order's number within its factory.</summary>
    public int id;

    /// <summary>The recipe; none marks a free place.</summary>
    public FileId fileId;
}
