namespace Engine;

/// <summary>What the driver says about a shader.</summary>
sealed class ShaderException(string message) : Exception(message);
