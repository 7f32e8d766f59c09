namespace Corvane;

/// <summary>Thrown if the barn has no room for a reward.</summary>
public sealed class NotEnoughStorageException()
    : SharedLogicException(ErrorType.NotEnoughResources, "Out of space in the storage");
