namespace Corvane;

/// <summary>The tufts of grass by their ids, which are independent of the ids in <see cref="PlayerMapCollection"/>.</summary>
public sealed class GrassEntityCollection : SceneIdCollection<GrassEntity>;
