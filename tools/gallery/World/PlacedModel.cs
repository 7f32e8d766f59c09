namespace Corvane.Gallery;

/// <summary>A model on the world page, with its position.</summary>
/// <param name="Turn">The rotation about the vertical axis, in degrees.</param>
/// <param name="Walks">Whether the model can move around. Such a model gets a separate shadow on the ground below it.</param>
sealed record PlacedModel(string Model, float X, float Z, float Turn = 0, float Size = 1, float Height = 0, bool Walks = false);
