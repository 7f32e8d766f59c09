namespace Corvane.Bake.Models;

/// <summary>A colour in a model. Numbers such as <c>0xE8703A</c> (red, green, blue) are converted to it automatically.</summary>
readonly record struct Paint(float R, float G, float B)
{
    public static implicit operator Paint(int hex) => new((hex >> 16 & 255) / 255f, (hex >> 8 & 255) / 255f, (hex & 255) / 255f);

    /// <summary>Makes a colour darker with an amount below 1, and brighter with an amount above 1.</summary>
    public static Paint operator *(Paint paint, float amount) => new(paint.R * amount, paint.G * amount, paint.B * amount);

    public Paint Mix(Paint other, float amount) => new(R + (other.R - R) * amount, G + (other.G - G) * amount, B + (other.B - B) * amount);
    public Paint Lighter(float amount) => Mix(0xFFFFFF, amount);
}

/// <summary>Chooses the colour of a face by its centre and its normal. Balls and tubes pass the direction from their middle to the face instead.</summary>
delegate Paint Brush(Vector3 at, Vector3 facing);
