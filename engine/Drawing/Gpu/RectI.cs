namespace Engine;

/// <summary>A rectangle in whole pixels. X and Y are counted from the bottom left.</summary>
readonly record struct RectI(int X, int Y, int Width, int Height);
