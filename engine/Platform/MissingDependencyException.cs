namespace Engine;

/// <summary>Thrown if the computer lacks something that the game needs, such as a graphics driver. The player sees the message.</summary>
sealed class MissingDependencyException(string message) : Exception(message);
