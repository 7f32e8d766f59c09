namespace Corvane.Services;

/// <summary>Registers a component of the developers' console. It is only created in builds with a console.</summary>
/// <param name="Create">Creates the component. Called once per run of the game.</param>
public sealed record ConsolePart(Func<Component> Create) : IFeaturePart;
