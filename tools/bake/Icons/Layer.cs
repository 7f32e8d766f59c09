namespace Corvane.Bake.Icons;

/// <summary>An SVG drawing and the square in which it lies, in a picture of 128 units a side.</summary>
readonly record struct Layer(string Svg, float X, float Y, float Size);
