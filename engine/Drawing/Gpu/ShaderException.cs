namespace Engine;

/// <summary>Thrown when a shader can't be compiled. The message is mostly that of the graphics driver.</summary>
sealed class ShaderException(string message) : Exception(message);
