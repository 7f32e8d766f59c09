using SkiaSharp;

namespace Corvane.Kit;

/// <summary>Several cells of a board, drawn as a single toy block.</summary>
/// <remarks><see cref="PieceStyle"/> contains the look of each material, and <see cref="PieceCell"/> draws the patterns.</remarks>
/// <param name="Tone">The colours of the block.</param>
/// <param name="Cells">The rows of cells from the top, separated by slashes. The character # marks a cell of the block, any other an empty cell.</param>
/// <param name="Cell">The side of a cell, in UI units.</param>
/// <param name="Stuff">The material. Each material has its own pattern, so that players can recognise it without its colour.</param>
public sealed record PieceShape(Tone Tone, string Cells, float Cell, PieceShape.Material Stuff = PieceShape.Material.Plain) : DrawnShape
{
    public enum Material { Plain, Metal, Paper, Compost, Glass, Cloth, Grass, Earth }

    /// <summary>Half the distance between two neighbouring blocks, in UI units.</summary>
    public float Gap { get; init; } = 3;

    public float Radius { get; init; } = 22;

    /// <summary>The height of the block's dark lower edge, in UI units.</summary>
    public float Lip { get; init; } = 9;

    /// <summary>The colour of a line around the block while the pointer is over it, otherwise null.</summary>
    public Color? Rim { get; init; }

    /// <summary>The offset of the material's pattern, in cells. Without it, all cells of a board would have the same stones or grass.</summary>
    public (int X, int Y) Origin { get; init; }

    public override Vector2 Size => new(Rows[0].Length * Cell, Rows.Length * Cell);
    public override Edges Overhang => new(12, 8, 12, 20);

    /// <summary>The rows of cells. Not kept in a field, because shapes are equal only if all their fields are.</summary>
    string[] Rows => Cells.Split('/');

    /// <summary>Creates a block in the usual colours of its material.</summary>
    public static PieceShape Of(Material stuff, string cells, float cell)
    {
        var style = PieceStyle.Of(stuff);
        return new(style.Tone, cells, cell, stuff) { Lip = style.Lip, Gap = style.Gap, Radius = style.Radius };
    }

    /// <summary>Creates a strip of grass. The earth below it is a separate shape.</summary>
    public static PieceShape Turf(int cells, float cell)
    {
        var grass = Of(Material.Grass, new string('#', cells), cell);
        return grass with { Tone = grass.Tone with { Lip = Color.Hex(0x6E9E35) }, Lip = 12, Gap = 0, Radius = 10 };
    }

    /// <summary>Returns the centres of the block's cells, in UI units from the top left.</summary>
    public IEnumerable<Vector2> GetCentres() => FilledCells().Select(cell => new Vector2(cell.Rect.MidX, cell.Rect.MidY));

    public override void Draw(SKCanvas canvas)
    {
        // The whole block with its dark lower edge, and its face, which ends above that edge.
        using var whole = Outline();
        using var raised = Moved(whole, -Lip);
        using var face = raised.Op(whole, SKPathOp.Intersect) ?? new SKPath();
        var style = PieceStyle.Of(Stuff);
        if (style.Shadow is var (drop, blur, strength))
            canvas.Shadow(whole, drop, blur, strength);
        if (Rim is { } rim)
            DrawRim(canvas, whole, rim);
        canvas.Fill(whole, Tone.Lip);
        // Only a thin strip of the light colour stays visible, along the upper edge of the face.
        canvas.Fill(face, Tone.Light);
        canvas.Save();
        canvas.ClipPath(face, SKClipOperation.Intersect, antialias: true);
        using var lower = Moved(face, style.LightEdge);
        canvas.Fill(lower, Tone.Face);
        if (style.Pattern is { } draw)
            foreach (var (cell, column, row) in FilledCells())
                draw(new(canvas, this, cell, column + Origin.X, row + Origin.Y));
        if (style.HasSeam)
            DrawSeam(canvas, face);
        canvas.Restore();
    }

    /// <summary>Returns the outline of the block. All corners are rounded, even those that point inwards.</summary>
    SKPath Outline()
    {
        var all = JoinedCells();
        using var round = new SKPaint { PathEffect = SKPathEffect.CreateCorner(Radius), Style = SKPaintStyle.Fill };
        var soft = round.GetFillPath(all);
        if (soft == null)
            return all;
        // Without this, holes in the block would be filled.
        soft.FillType = SKPathFillType.EvenOdd;
        all.Dispose();
        using (soft)
            return Inset(soft, Gap);
    }

    /// <summary>Returns the outline with sharp corners.</summary>
    SKPath JoinedCells()
    {
        var all = new SKPath();
        foreach (var (cell, _, _) in FilledCells())
        {
            using var path = new SKPathBuilder();
            path.AddRect(cell);
            using var part = path.Detach();
            if (all.Op(part, SKPathOp.Union) is not { } joined)
                continue;
            all.Dispose();
            all = joined;
        }
        return all;
    }

    static void DrawRim(SKCanvas canvas, SKPath whole, Color color)
    {
        using var line = Brush.Paint(color);
        line.Style = SKPaintStyle.StrokeAndFill;
        line.StrokeWidth = 12;
        line.StrokeJoin = SKStrokeJoin.Round;
        canvas.DrawPath(whole, line);
    }

    static SKPath Moved(SKPath path, float down)
    {
        var moved = new SKPath(path);
        moved.Transform(SKMatrix.CreateTranslation(0, down));
        return moved;
    }

    /// <summary>Draws a dashed seam along the edge of the whole block.</summary>
    static void DrawSeam(SKCanvas canvas, SKPath face)
    {
        using var seam = Brush.Pen(Palette.White.Fade(.85f), 3.5f);
        seam.PathEffect = SKPathEffect.CreateDash([9, 9], 0);
        using var inner = Inset(face, 8);
        canvas.DrawPath(inner, seam);
    }

    /// <summary>Returns the cells that belong to the block.</summary>
    IEnumerable<(SKRect Rect, int Column, int Row)> FilledCells()
    {
        string[] rows = Rows;
        for (int y = 0; y < rows.Length; y++)
            for (int x = 0; x < rows[y].Length; x++)
                if (rows[y][x] == '#')
                    yield return (new SKRect(x * Cell, y * Cell, (x + 1) * Cell, (y + 1) * Cell), x, y);
    }

    /// <summary>Returns a smaller or larger copy of a path.</summary>
    /// <param name="path">The path.</param>
    /// <param name="by">The distance by which the edge moves inwards. If negative, the path gets larger.</param>
    static SKPath Inset(SKPath path, float by)
    {
        if (by == 0)
            return new SKPath(path);
        using var pen = new SKPaint { Style = SKPaintStyle.Stroke, StrokeWidth = 2 * MathF.Abs(by), StrokeJoin = SKStrokeJoin.Round };
        using var edge = pen.GetFillPath(path);
        return (edge == null ? null : path.Op(edge, by > 0 ? SKPathOp.Difference : SKPathOp.Union)) ?? new SKPath(path);
    }
}
