namespace Engine;

/// <summary>A rectangle of whole pixels, from the bottom left.</summary>
readonly record struct RectI(int X, int Y, int Width, int Height);
