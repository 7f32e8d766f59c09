namespace Corvane.Services;

/// <summary>Registers a component for the scene of the developers' console. It only exists in builds with a console.</summary>
/// <param name="Create">Creates the component. Called once per run of the game.</param>
public sealed record ConsolePart(Func<Component> Create) : IFeaturePart;
