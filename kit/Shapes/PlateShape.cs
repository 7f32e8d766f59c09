using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A flat rectangle with round corners, or a disc. Used for small plates and badges.</summary>
/// <param name="Color">The colour of the plate. With <see cref="Color.Clear"/>, only its line, rim and shadow are visible.</param>
/// <param name="Radius">The radius of the corners, in UI units. For a disc, this is half of its size.</param>
public sealed record PlateShape(Color Color, float Radius) : DrawnShape
{
    /// <summary>The colour and the width of a line inside the edge. Null for no line.</summary>
    public (Color Color, float Width)? Line { get; init; }

    /// <summary>Whether the <see cref="Line"/> is dashed.</summary>
    public bool IsDashed { get; init; }

    /// <summary>The colour and the width of a rim around the plate, or null. The rim's colour also fills the area behind a transparent plate.</summary>
    public (Color Color, float Width)? Rim { get; init; }

    public bool HasShadow { get; init; }

    /// <summary>The size for which a dashed plate is drawn. Null for other plates, which are drawn once and stretched between their corners.</summary>
    public Vector2? ExactSize { get; init; }

    public override Vector2 Size => ExactSize ?? new(2 * Radius + 2);

    public override Edges Border => ExactSize == null ? Radius : default;

    // The space for a shadow is also enough for a rim with a width of up to 8.
    public override Edges Overhang => HasShadow ? new Edges(10, 8, 10, 14) : Rim?.Width ?? 0;

    // Stretching would distort the dashes.
    public override DrawnShape ForSize(Vector2 size) => IsDashed ? this with { ExactSize = size } : this;

    public override void Draw(SKCanvas canvas)
    {
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        if (HasShadow)
            canvas.Shadow(whole, Radius, drop: 3, blur: 3, strength: .3f);
        if (Rim is { } rim)
            canvas.Fill(whole.Shrink(-rim.Width), Radius + rim.Width, rim.Color);
        if (Color.A > 0)
            canvas.Fill(whole, Radius, Color);
        if (Line is not { } line)
            return;
        using var dashes = IsDashed ? SKPathEffect.CreateDash([12, 10], 0) : null;
        canvas.Line(whole, Radius, line.Color, line.Width, dashes);
    }
}
