namespace Corvane;

/// <summary>The farm's entities by their numbers.</summary>
public sealed class PlayerMapCollection : SceneIdCollection<PlayerEntity>;
