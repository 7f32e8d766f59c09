namespace Corvane.Bake.Icons;

/// <summary>An SVG drawing, and the square that it fills in an icon with a side length of 128 units.</summary>
readonly record struct Layer(string Svg, float X, float Y, float Size);
