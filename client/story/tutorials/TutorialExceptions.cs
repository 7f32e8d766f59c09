namespace Corvane.Story;

/// <summary>Thrown if a tutorial can't continue because something it needs is missing. If the tutorial has an id, it isn't offered again.</summary>
public sealed class AbortTutorialException(string? message = null) : Exception(message);

/// <summary>Thrown in the current step when the player skips the tutorial.</summary>
public sealed class SkipTutorialException : Exception;

/// <summary>Thrown when the game restarts, or when the tutorial's subject, such as an event, no longer exists.</summary>
public sealed class ClearTutorialException : OperationCanceledException;
