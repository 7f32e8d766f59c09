namespace Corvane;

/// <summary>The barn has no room for an award.</summary>
public sealed class NotEnoughStorageException()
    : SharedLogicException(ErrorType.NotEnoughResources, "Out of space in the storage");
