using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A path through several points. The part that is already completed is a bright line. The rest is dashed.</summary>
/// <param name="Points">The points of the path, in UI units from the top left.</param>
/// <param name="Done">The completed share of the path's length, from 0 to 1.</param>
public sealed record TrailShape(SKPoint[] Points, float Done) : FittedShape(400, 300)
{
    const float Width = 13;

    /// <summary>The length of a dash, and the gap after it. The round ends of the dashes lie in the gaps.</summary>
    const float Dash = 26, DashGap = 24;

    /// <summary>The width of the white rim on each side of the completed part.</summary>
    const float Rim = 6;

    /// <summary>Returns the share of the path's length from its start to the point with this index.</summary>
    public float Until(int point)
    {
        using var path = Curve();
        using var pathUntil = (this with { Points = Points[..(point + 1)] }).Curve();
        using var whole = new SKPathMeasure(path);
        using var part = new SKPathMeasure(pathUntil);
        return part.Length / whole.Length;
    }

    /// <summary>Returns the position after a share of the path's length, and the direction of the path there in degrees.</summary>
    public (Vector2 Place, float Angle) At(float done)
    {
        using var path = Curve();
        using var measure = new SKPathMeasure(path);
        measure.GetPositionAndTangent(measure.Length * done, out var at, out var tangent);
        return (new(at.X, at.Y), MathF.Atan2(tangent.Y, tangent.X) * 180 / MathF.PI);
    }

    public override void Draw(SKCanvas canvas)
    {
        using var path = Curve();
        using var dashes = SKPathEffect.CreateDash([Dash, DashGap], 0);
        using var dashed = Brush.Pen(Palette.White.Fade(.85f), Width);
        dashed.PathEffect = dashes;
        canvas.DrawPath(path, dashed);
        using var measure = new SKPathMeasure(path);
        using var builder = new SKPathBuilder();
        if (!measure.GetSegment(0, measure.Length * Done, builder, true))
            return;
        using var behind = builder.Detach();
        using var rim = Brush.Pen(Palette.White, Width + 2 * Rim);
        canvas.DrawPath(behind, rim);
        using var line = Brush.Pen(Tone.Honey.Face, Width);
        canvas.DrawPath(behind, line);
    }

    /// <summary>Returns the path. It leaves and reaches each point horizontally, so that it has no corners.</summary>
    SKPath Curve()
    {
        using var path = new SKPathBuilder();
        path.MoveTo(Points[0]);
        for (int i = 1; i < Points.Length; i++)
        {
            float middle = (Points[i - 1].X + Points[i].X) / 2;
            path.CubicTo(middle, Points[i - 1].Y, middle, Points[i].Y, Points[i].X, Points[i].Y);
        }
        return path.Detach();
    }
}
