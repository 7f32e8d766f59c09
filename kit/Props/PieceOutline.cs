using SkiaSharp;

namespace Corvane.Kit;

/// <summary>Calculates the outline of a toy block from the cells of which it consists. The caller disposes all returned paths.</summary>
static class PieceOutline
{
    /// <summary>Returns the outline of a block. All its corners are rounded, even those that point inwards.</summary>
    /// <param name="cells">The areas of the cells.</param>
    /// <param name="radius">The radius of the corners.</param>
    /// <param name="gap">How far the outline lies inside the edge of the cells. See <see cref="Inset"/>.</param>
    public static SKPath Create(IEnumerable<SKRect> cells, float radius, float gap)
    {
        using var joined = Join(cells);
        using var rounded = Round(joined, radius);
        return Inset(rounded, gap);
    }

    /// <summary>Returns a smaller or larger copy of a path.</summary>
    /// <param name="by">The distance by which the edge moves inwards. If negative, the path gets larger.</param>
    public static SKPath Inset(this SKPath path, float by)
    {
        if (by == 0)
            return new SKPath(path);
        // Half of this line lies inside the path, and the other half outside.
        using var pen = new SKPaint { Style = SKPaintStyle.Stroke, StrokeWidth = 2 * MathF.Abs(by), StrokeJoin = SKStrokeJoin.Round };
        using var line = pen.GetFillPath(path);
        return Combine(path, line, by > 0 ? SKPathOp.Difference : SKPathOp.Union);
    }

    /// <summary>Returns a copy of a path that has moved down.</summary>
    public static SKPath Lowered(this SKPath path, float by)
    {
        var lowered = new SKPath(path);
        lowered.Transform(SKMatrix.CreateTranslation(0, by));
        return lowered;
    }

    /// <summary>Returns the outline of all cells together, with sharp corners.</summary>
    static SKPath Join(IEnumerable<SKRect> cells)
    {
        var joined = new SKPath();
        foreach (var cell in cells)
        {
            // Disposed at the end of each step, after the larger path has replaced it.
            using var before = joined;
            using var added = Brush.Polygon(new(cell.Left, cell.Top), new(cell.Right, cell.Top), new(cell.Right, cell.Bottom), new(cell.Left, cell.Bottom));
            joined = Combine(before, added, SKPathOp.Union);
        }
        return joined;
    }

    static SKPath Round(SKPath path, float radius)
    {
        using var paint = new SKPaint { PathEffect = SKPathEffect.CreateCorner(radius), Style = SKPaintStyle.Fill };
        var rounded = paint.GetFillPath(path) ?? new SKPath(path);
        // Without this, holes in the block would be filled.
        rounded.FillType = SKPathFillType.EvenOdd;
        return rounded;
    }

    /// <summary>Combines two paths. If Skia can't do it, returns a copy of the first one.</summary>
    static SKPath Combine(SKPath first, SKPath? second, SKPathOp operation) =>
        (second == null ? null : first.Op(second, operation)) ?? new SKPath(first);
}
