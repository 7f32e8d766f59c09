namespace Corvane.Gallery;

/// <summary>Where a model stands on the world page.</summary>
/// <param name="Turn">In degrees.</param>
/// <param name="Size">1 is its own.</param>
/// <param name="Walks">Moves about, so the ground below it can't have its shade baked in.</param>
sealed record Place(string Model, float X, float Z, float Turn = 0, float Size = 1, float Height = 0, bool Walks = false);
