using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A toy block with a light upper edge and a darker lip below. Most parts of the UI have this shape.</summary>
/// <param name="Tone">The colours of the block.</param>
/// <param name="Radius">The radius of the corners.</param>
/// <param name="Lip">The height of the part that is visible below the face, usually 7 for cards and 6 for counters.</param>
/// <param name="Edge">The height of the light edge.</param>
public sealed record BlockShape(Tone Tone, float Radius, float Lip, float Edge = 4) : DrawnShape
{
    /// <summary>Whether the block casts a soft shadow.</summary>
    public bool HasShadow { get; init; } = true;

    /// <summary>The colour of a thick line around the block, for example if it is chosen. Null for no line.</summary>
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
        canvas.Block(whole, Radius, Tone, Lip, Edge);
    }
}
