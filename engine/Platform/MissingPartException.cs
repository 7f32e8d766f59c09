namespace Engine;

/// <summary>Thrown if the computer lacks something that the game needs, such as a graphics driver. The player sees the message.</summary>
sealed class MissingPartException(string message) : Exception(message);
