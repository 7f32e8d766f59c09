namespace Corvane.Services;

/// <summary>A component that stands in the scene of the developers' console, and only in builds that have one.</summary>
/// <param name="Create">Called once for each run of the game.</param>
public sealed record ConsolePart(Func<Component> Create) : IFeaturePart;
