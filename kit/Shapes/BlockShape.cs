using SkiaSharp;

namespace Corvane.Kit;

/// <summary>The shape that most things are made of: a toy block with a light top edge and a darker lip below.</summary>
/// <param name="Tone">Its colours.</param>
/// <param name="Radius">Of the corners.</param>
/// <param name="Lip">Height of what is seen below the face: 9 for buttons, 7 for cards, 6 for counters.</param>
/// <param name="Edge">Height of the light edge.</param>
public sealed record BlockShape(Tone Tone, float Radius, float Lip, float Edge = 4) : DrawnShape
{
    /// <summary>A soft shadow on whatever lies below.</summary>
    public bool HasShadow { get; init; } = true;

    /// <summary>A thick line around it, for what is chosen.</summary>
    public Color? Ring { get; init; }

    public const float RingWidth = 7;

    public override Vector2 Size => new(2 * Radius + 4, 2 * Radius + 4 + Lip);
    public override Edges Border => new(Radius + 1, Radius + 1, Radius + 1, Radius + 1 + Lip);
    public override Edges Overhang => new(14, 8, 14, 20);

    public override void Draw(SKCanvas canvas)
    {
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        if (HasShadow)
            canvas.Shadow(new SKRect(2, 6, Size.X - 2, Size.Y), Radius, 5, 6, .27f);
        if (Ring is { } ring)
            canvas.Fill(whole.Shrink(-RingWidth), Radius + RingWidth, ring);
        canvas.Fill(whole, Radius, Tone.Lip);
        canvas.Face(new SKRect(0, 0, Size.X, Size.Y - Lip), Radius, Tone.Face, Tone.Light, Edge);
    }
}
