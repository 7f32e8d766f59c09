namespace Corvane;

/// <summary>Tufts by numbers of their own, which have nothing to do with those of the farm map.</summary>
public sealed class GrassEntityCollection : SceneIdCollection<GrassEntity>;
