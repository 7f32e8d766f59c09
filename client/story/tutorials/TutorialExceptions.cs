namespace Corvane.Story;

/// <summary>A tutorial can't go on: what it needs isn't there.</summary>
public sealed class AbortTutorialException(string? message = null) : Exception(message);

/// <summary>The player has had enough of it.</summary>
public sealed class SkipTutorialException : Exception;

/// <summary>The game starts anew, or what it is about has ended.</summary>
public sealed class ClearTutorialException : OperationCanceledException;
