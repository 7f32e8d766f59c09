using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A flat rectangle with round corners, or a disc. Used for small plates and badges.</summary>
public sealed record PlateShape(Color Color, float Radius) : DrawnShape
{
    /// <summary>The colour and the width of a line inside the edge. Null for no line.</summary>
    public (Color Color, float Width)? Line { get; init; }

    /// <summary>Whether the line inside the edge is dashed. Such a plate is redrawn for each size, because stretching would distort the dashes.</summary>
    public bool IsDashed { get; init; }

    /// <summary>The colour and the width of a rim around the plate, or null. The rim's colour also fills the area behind a transparent plate.</summary>
    public (Color Color, float Width)? Rim { get; init; }

    public bool HasShadow { get; init; }

    /// <summary>The size for which a plate with a dashed line is drawn, so that the dashes aren't stretched. Null for other plates.</summary>
    public Vector2? ExactSize { get; init; }

    public override Vector2 Size => ExactSize ?? new(2 * Radius + 2);
    public override Edges Border => ExactSize == null ? Radius : default;
    public override Edges Overhang => new(
        HasShadow ? 10 : Rim?.Width ?? 0,
        HasShadow ? 8 : Rim?.Width ?? 0,
        HasShadow ? 10 : Rim?.Width ?? 0,
        HasShadow ? 14 : Rim?.Width ?? 0);

    public override DrawnShape ForSize(Vector2 size) => IsDashed ? this with { ExactSize = size } : this;

    public override void Draw(SKCanvas canvas)
    {
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        if (HasShadow)
            canvas.Shadow(whole, Radius, 3, 3, .3f);
        if (Rim is { } rim)
            canvas.Fill(whole.Shrink(-rim.Width), Radius + rim.Width, rim.Color);
        if (Color.A > 0)
            canvas.Fill(whole, Radius, Color);
        if (Line is not { } line)
            return;
        using var dash = IsDashed ? SKPathEffect.CreateDash([12, 10], 0) : null;
        canvas.Line(whole, Radius, line.Color, line.Width, dash);
    }
}
