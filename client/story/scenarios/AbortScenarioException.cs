namespace Corvane.Story;

/// <summary>The world isn't as a scene expects it. The scene ends.</summary>
public sealed class AbortScenarioException(string? message = null) : Exception(message);
