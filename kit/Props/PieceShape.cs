using SkiaSharp;

namespace Corvane.Kit;

/// <summary>Several cells of a board, drawn as a single toy block.</summary>
/// <param name="Stuff">The material. It decides the usual colours and measures (<see cref="PieceStyle"/>), and the pattern.</param>
/// <param name="Cells">The rows of cells from the top, separated by slashes. The character # marks a cell of the block, any other an empty cell.</param>
/// <param name="Cell">The side of a cell, in UI units.</param>
public sealed record PieceShape(PieceShape.Material Stuff, string Cells, float Cell) : DrawnShape
{
    public enum Material { Plain, Metal, Paper, Compost, Glass, Cloth, Grass, Earth }

    public Tone Tone { get; init; } = PieceStyle.Of(Stuff).Tone;

    /// <summary>The distance of the block's edge from that of its cells, in UI units. If negative, the block extends beyond its cells.</summary>
    public float Gap { get; init; } = PieceStyle.Of(Stuff).Gap;

    /// <summary>The radius of the block's corners, in UI units.</summary>
    public float Radius { get; init; } = PieceStyle.Of(Stuff).Radius;

    /// <summary>The height of the block's lip, which is its dark lower edge, in UI units.</summary>
    public float LipHeight { get; init; } = PieceStyle.Of(Stuff).LipHeight;

    /// <summary>The colour of a line around the block while it is highlighted, otherwise null.</summary>
    public Color? Rim { get; init; }

    /// <summary>The offset of the material's pattern, in cells. Without it, all cells of a board would have the same stones or grass.</summary>
    public (int X, int Y) Origin { get; init; }

    public override Vector2 Size => new(Rows[0].Length * Cell, Rows.Length * Cell);

    // Space for the rim and for the shadow.
    public override Edges Overhang => new(12, 8, 12, 20);

    /// <summary>The rows of cells. Not kept in a field, because shapes are equal only if all their fields are.</summary>
    string[] Rows => Cells.Split('/');

    /// <summary>Creates a strip of grass. The earth below it is a separate shape, so the lip is green instead of brown.</summary>
    public static PieceShape Turf(int cells, float cell)
    {
        var grass = new PieceShape(Material.Grass, new string('#', cells), cell) { LipHeight = 12, Gap = 0, Radius = 10 };
        return grass with { Tone = grass.Tone with { Lip = Color.Hex(0x6E9E35) } };
    }

    /// <summary>Creates a rectangle of earth, without gaps between its cells and with almost sharp corners.</summary>
    public static PieceShape Soil(int columns, int rows, float cell) =>
        new(Material.Earth, WriteCells(columns, rows, (_, _) => true), cell) { Gap = 0, Radius = 4 };

    /// <summary>Writes the rows of cells as <see cref="Cells"/> needs them.</summary>
    /// <param name="isFilled">Returns whether the cell in a column and row belongs to the block.</param>
    public static string WriteCells(int columns, int rows, Func<int, int, bool> isFilled)
    {
        var lines = from row in Enumerable.Range(0, rows)
                    select string.Concat(Enumerable.Range(0, columns).Select(column => isFilled(column, row) ? '#' : '.'));
        return string.Join('/', lines);
    }

    /// <summary>Returns the centres of the block's cells, in UI units from the top left.</summary>
    public IEnumerable<Vector2> GetCentres() => FilledCells().Select(cell => new Vector2(cell.Area.MidX, cell.Area.MidY));

    public override void Draw(SKCanvas canvas)
    {
        using var whole = PieceOutline.Create(FilledCells().Select(cell => cell.Area), Radius, Gap);
        if (PieceStyle.Of(Stuff).Shadow is var (drop, blur, strength))
            canvas.Shadow(whole, drop, blur, strength);
        if (Rim is { } rim)
            DrawRim(canvas, whole, rim);
        canvas.Fill(whole, Tone.Lip);
        // The face ends above the lip.
        using var raised = whole.Lowered(-LipHeight);
        using var face = raised.Op(whole, SKPathOp.Intersect) ?? new SKPath();
        DrawFace(canvas, face);
    }

    static void DrawRim(SKCanvas canvas, SKPath whole, Color color)
    {
        using var line = Brush.Paint(color);
        line.Style = SKPaintStyle.StrokeAndFill;
        line.StrokeWidth = 12;
        line.StrokeJoin = SKStrokeJoin.Round;
        canvas.DrawPath(whole, line);
    }

    /// <summary>Draws the face with its light upper edge, and the pattern of the material.</summary>
    void DrawFace(SKCanvas canvas, SKPath face)
    {
        var style = PieceStyle.Of(Stuff);
        canvas.Fill(face, Tone.Light);
        canvas.Save();
        canvas.ClipPath(face, SKClipOperation.Intersect, antialias: true);
        // Covers everything except for a thin strip along the upper edge.
        using var belowEdge = face.Lowered(style.LightEdge);
        canvas.Fill(belowEdge, Tone.Face);
        if (style.Pattern is { } draw)
            foreach (var (area, column, row) in FilledCells())
                draw(new(canvas, this, area, column + Origin.X, row + Origin.Y));
        if (style.HasSeam)
            DrawSeam(canvas, face);
        canvas.Restore();
    }

    /// <summary>Draws a dashed seam along the edge of the whole block.</summary>
    static void DrawSeam(SKCanvas canvas, SKPath face)
    {
        using var seam = Brush.Pen(Palette.White.Fade(.85f), 3.5f);
        seam.PathEffect = SKPathEffect.CreateDash([9, 9], 0);
        using var inner = face.Inset(8);
        canvas.DrawPath(inner, seam);
    }

    /// <summary>Returns the cells that belong to the block.</summary>
    IEnumerable<(SKRect Area, int Column, int Row)> FilledCells()
    {
        string[] rows = Rows;
        for (int y = 0; y < rows.Length; y++)
            for (int x = 0; x < rows[y].Length; x++)
                if (rows[y][x] == '#')
                    yield return (new SKRect(x * Cell, y * Cell, (x + 1) * Cell, (y + 1) * Cell), x, y);
    }
}
