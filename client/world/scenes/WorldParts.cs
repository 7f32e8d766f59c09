namespace Corvane.World;

/// <summary>Adds a component to the scene of the farm and the town.</summary>
public sealed record HomeComponent(Func<WorldComponentT> Create) : IFeaturePart;

/// <summary>Adds a component that all scenes share. It is created anew when the game restarts.</summary>
public sealed record GlobalComponent(Func<WorldGlobalComponent> Create) : IFeaturePart;

/// <summary>Adds a scene that the player can visit.</summary>
/// <param name="Create">Creates the scene if it has the given name. Otherwise returns null.</param>
/// <param name="Preload">Loads the assets for the first view while the game starts. Null if the game never starts in this scene.</param>
public sealed record SceneFactory(Func<string, GameScene?> Create, Func<Task>? Preload = null) : IFeaturePart;
