namespace Engine;

/// <summary>The machine lacks something that every game needs, but it has a display to say so on.</summary>
sealed class MissingPartException(string message) : Exception(message);
