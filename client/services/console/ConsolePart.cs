namespace Corvane.Services;

/// <summary>Registers a component of the developers' console. It is created together with the console.</summary>
/// <param name="Create">Creates the component. Called once per run of the game.</param>
public sealed record ConsolePart(Func<Component> Create) : IFeaturePart;
