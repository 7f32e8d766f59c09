using System.Text.Json.Serialization;

namespace Engine;

/// <summary>A colour with straight alpha, each channel from 0 to 1. Data files may leave the alpha out.</summary>
[method: JsonConstructor]
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static Color White => new(1, 1, 1);
    public static Color Black => new(0, 0, 0);

    /// <summary>Transparent white. A colour that is blended towards it fades without getting darker.</summary>
    public static Color Clear => new(1, 1, 1, 0);

    /// <summary>Returns the colour for a number such as <c>0xFFF6E3</c>, with two digits each for red, green and blue.</summary>
    public static Color Hex(int rgb, float alpha = 1) => new((rgb >> 16 & 255) / 255f, (rgb >> 8 & 255) / 255f, (rgb & 255) / 255f, alpha);

    public static Color Lerp(Color from, Color to, float amount) =>
        new(from.R + (to.R - from.R) * amount, from.G + (to.G - from.G) * amount, from.B + (to.B - from.B) * amount, from.A + (to.A - from.A) * amount);

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>Returns the colour with its alpha multiplied by a factor.</summary>
    public Color Fade(float alpha) => this with { A = A * alpha };

    /// <summary>Returns the colour as text, such as <c>FFF6E3</c>, with two digits each for red, green and blue. Leaves out the alpha.</summary>
    public string ToHex() => $"{(int)(R * 255 + .5f):X2}{(int)(G * 255 + .5f):X2}{(int)(B * 255 + .5f):X2}";
}
