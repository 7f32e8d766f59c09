namespace Corvane.World;

/// <summary>A service that the farm's scene has.</summary>
public sealed record HomeComponent(Func<WorldComponentT> Create) : IFeaturePart;

/// <summary>A service that all scenes of one run of the game share.</summary>
public sealed record GlobalComponent(Func<WorldGlobalComponent> Create) : IFeaturePart;

/// <summary>Somewhere the player can be.</summary>
/// <param name="Create">Makes the scene that configuration calls by that name; null for the name of another place.</param>
/// <param name="Preload">Reads what the first view needs, while the game starts. Null: the player never begins there.</param>
public sealed record Place(Func<string, GameScene?> Create, Func<Task>? Preload = null) : IFeaturePart;
