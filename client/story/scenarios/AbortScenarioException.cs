namespace Corvane.Story;

/// <summary>Thrown if a character, an object or anything else that a scenario needs is missing. The scenario then ends.</summary>
public sealed class AbortScenarioException(string? message = null) : Exception(message);
