using SkiaSharp;

namespace Corvane.Kit;

/// <summary>Several cells of a board, drawn as a single toy block.</summary>
/// <param name="Tone">The colours of the block. For earth, the light colour is that of the stones' shadows, and the lip's colour that of the stones.</param>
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

    string[] Rows => Cells.Split('/');

    /// <summary>Creates a block in the usual colours of its material.</summary>
    public static PieceShape Of(Material stuff, string cells, float cell)
    {
        var piece = new PieceShape(ToneOf(stuff), cells, cell, stuff);
        return stuff switch
        {
            Material.Earth => piece with { Lip = 0 },
            Material.Grass => piece with { Lip = 15, Gap = 2, Radius = 24 },
            _ => piece,
        };
    }

    /// <summary>Creates a strip of grass. The earth below it is a separate shape.</summary>
    public static PieceShape Turf(int cells, float cell)
    {
        var grass = Of(Material.Grass, new string('#', cells), cell);
        return grass with { Tone = grass.Tone with { Lip = Color.Hex(0x6E9E35) }, Lip = 12, Gap = 0, Radius = 10 };
    }

    public static Tone ToneOf(Material stuff) => stuff switch
    {
        Material.Metal => new(Color.Hex(0x5FA9DD), Color.Hex(0xA3D5F5), Color.Hex(0x2F74AC), Tone.Sky.Ink),
        Material.Paper => new(Color.Hex(0xFFF6E3), Palette.White, Color.Hex(0xD3B58A), Palette.Cocoa),
        Material.Compost => new(Color.Hex(0x3F8F45), Color.Hex(0x74BF70), Color.Hex(0x2A6431), Color.Hex(0x1D4A24)),
        Material.Glass => new(Color.Hex(0xF48C84), Color.Hex(0xFFC0B8), Color.Hex(0xC2524C), Tone.Berry.Ink),
        Material.Cloth => new(Color.Hex(0xF5B134), Color.Hex(0xFFD777), Color.Hex(0xC87F1E), Tone.Honey.Ink),
        Material.Grass => new(Color.Hex(0x86C63F), Color.Hex(0xB4E36A), Color.Hex(0xA06C3F), Tone.Leaf.Ink),
        Material.Earth => new(Color.Hex(0x8F5D38), Color.Hex(0x63401F), Color.Hex(0xB07C4F), Palette.Cocoa),
        _ => new(Color.Hex(0x3FA79B), Color.Hex(0x7FD3C8), Color.Hex(0x2A756D), Color.Hex(0x1D564F)),
    };

    public override void Draw(SKCanvas canvas)
    {
        using var whole = Outline();
        using var raised = Moved(whole, -Lip);
        using var face = raised.Op(whole, SKPathOp.Intersect) ?? new SKPath();
        if (Stuff == Material.Grass)
            canvas.Shadow(whole, 12, 8, .6f);
        else if (Stuff != Material.Earth)
            canvas.Shadow(whole, 5, 4, .35f);
        if (Rim is { } rim)
            DrawRim(canvas, whole, rim);
        canvas.Fill(whole, Tone.Lip);
        // Only a thin strip of the light colour stays visible, along the upper edge of the face.
        canvas.Fill(face, Tone.Light);
        canvas.Save();
        canvas.ClipPath(face, SKClipOperation.Intersect, antialias: true);
        using var lower = Moved(face, Stuff == Material.Grass ? 7 : 5);
        canvas.Fill(lower, Tone.Face);
        DrawPattern(canvas, face);
        canvas.Restore();
    }

    /// <summary>Returns the outline of the block. All corners are rounded, even those that point inwards.</summary>
    SKPath Outline()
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

    void DrawPattern(SKCanvas canvas, SKPath face)
    {
        if (Stuff == Material.Cloth)
            DrawSeam(canvas, face);
        else
            foreach (var (cell, column, row) in FilledCells())
                DrawPattern(canvas, cell, column + Origin.X, row + Origin.Y);
    }

    void DrawPattern(SKCanvas canvas, SKRect cell, int column, int row)
    {
        switch (Stuff)
        {
            case Material.Metal:
                DrawRivets(canvas, cell);
                break;
            case Material.Paper:
                DrawLines(canvas, cell);
                break;
            case Material.Glass:
                DrawReflection(canvas, cell, .1f, .16f);
                DrawReflection(canvas, cell, .34f, .06f);
                break;
            case Material.Compost:
                DrawLeaves(canvas, cell, new(column * 31 + row * 17 + 3), 5, Tone.Lip.Fade(.45f));
                break;
            case Material.Grass:
                // Every second cell is slightly lighter, so that players can count the cells.
                if ((column + row) % 2 == 0)
                    canvas.Fill(cell, 0, Tone.Light.Fade(.34f));
                DrawLeaves(canvas, cell, new(column * 31 + row * 17 + 3), 3, Tone.Ink.Fade(.3f));
                break;
            case Material.Earth:
                DrawStones(canvas, cell, new(column * 13 + row * 29 + 1));
                break;
        }
    }

    /// <summary>Draws a dashed seam along the edge of the whole block.</summary>
    static void DrawSeam(SKCanvas canvas, SKPath face)
    {
        using var seam = Brush.Pen(Palette.White.Fade(.85f), 3.5f);
        seam.PathEffect = SKPathEffect.CreateDash([9, 9], 0);
        using var inner = Inset(face, 8);
        canvas.DrawPath(inner, seam);
    }

    /// <summary>Draws a rivet in each corner of the cell's face.</summary>
    void DrawRivets(SKCanvas canvas, SKRect cell)
    {
        using var dark = Brush.Paint(Tone.Lip.Fade(.45f));
        using var light = Brush.Paint(Tone.Light.Fade(.55f));
        foreach (float y in (float[])[cell.Top + 16, cell.Bottom - Lip - 14])
            foreach (float x in (float[])[cell.Left + 15, cell.Right - 15])
            {
                canvas.DrawCircle(x, y + 1.5f, 5, dark);
                canvas.DrawCircle(x, y, 4, light);
            }
    }

    /// <summary>Draws lines as on a written page.</summary>
    void DrawLines(SKCanvas canvas, SKRect cell)
    {
        const int count = 5;
        using var dark = Brush.Paint(Tone.Lip.Fade(.45f));
        for (int i = 0; i < count; i++)
        {
            float y = cell.Top + (i + .5f) * Cell / count;
            canvas.DrawRect(new SKRect(cell.Left, y - 1.5f, cell.Right, y + 1.5f), dark);
        }
    }

    /// <summary>Draws a slanting strip of light. Its position and its width are shares of the cell's width.</summary>
    void DrawReflection(SKCanvas canvas, SKRect cell, float position, float width)
    {
        float left = cell.Left + position * Cell, strip = width * Cell, topShift = Cell * .45f, bottomShift = -Cell * .1f;
        using var reflection = Brush.Polygon(
            new(left + topShift, cell.Top),
            new(left + topShift + strip, cell.Top),
            new(left + strip + bottomShift, cell.Bottom),
            new(left + bottomShift, cell.Bottom));
        canvas.Fill(reflection, Tone.Light.Fade(.55f));
    }

    /// <summary>Draws pairs of blades or leaves, which look like a V. Every second pair is light.</summary>
    void DrawLeaves(SKCanvas canvas, SKRect cell, Random chance, int count, Color dark)
    {
        for (int i = 0; i < count; i++)
        {
            float x = cell.Left + Cell * (.12f + .76f * chance.NextSingle()), y = cell.Top + Cell * (.14f + .7f * chance.NextSingle());
            using var blade = Brush.Pen(i % 2 == 0 ? dark : Tone.Light.Fade(.7f), 5);
            canvas.DrawLine(x, y, x - 6, y - 11, blade);
            canvas.DrawLine(x, y, x + 6, y - 11, blade);
        }
    }

    /// <summary>Draws three stones, each with a dark edge below it.</summary>
    void DrawStones(SKCanvas canvas, SKRect cell, Random chance)
    {
        for (int i = 0; i < 3; i++)
        {
            float width = 8 + 12 * chance.NextSingle(), height = width * .7f;
            float x = cell.Left + (Cell - width) * chance.NextSingle(), y = cell.Top + (Cell - width) * chance.NextSingle();
            canvas.Fill(SKRect.Create(x, y + 3, width, height), height / 2, Tone.Light);
            canvas.Fill(SKRect.Create(x, y, width, height), height / 2, Tone.Lip);
        }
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
