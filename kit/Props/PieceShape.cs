using SkiaSharp;

namespace Corvane.Kit;

/// <summary>Several cells of a board, drawn as a single toy block.</summary>
/// <param name="Tone">The colours of the block.</param>
/// <param name="Cells">The rows of cells from the top, separated by slashes. The character # marks a cell of the block, any other an empty cell.</param>
/// <param name="Cell">The side of a cell, in UI units.</param>
/// <param name="Stuff">The material. Each material has its own pattern, so that players can recognise it without its colour.</param>
public sealed record PieceShape(Tone Tone, string Cells, float Cell, PieceShape.Material Stuff = PieceShape.Material.Plain) : DrawnShape
{
    public enum Material { Plain, Metal, Paper, Compost, Glass, Cloth, Grass, Earth }

    /// <summary>Creates a block in the usual colours of its material.</summary>
    public static PieceShape Of(Material stuff, string cells, float cell) => new(ToneOf(stuff), cells, cell, stuff)
    {
        Lip = stuff switch { Material.Earth => 0, Material.Grass => 15, _ => 9 },
        Gap = stuff == Material.Grass ? 2 : 3,
        Radius = stuff == Material.Grass ? 24 : 22
    };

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

    /// <summary>Half the distance between two neighbouring blocks, in UI units.</summary>
    public float Gap { get; init; } = 3;

    public float Radius { get; init; } = 22;

    public float Lip { get; init; } = 9;

    /// <summary>The colour of a line around the block while the pointer is over it, otherwise null.</summary>
    public Color? Rim { get; init; }

    /// <summary>The offset of the material's pattern, in cells. Without it, all cells of a board would have the same stones or grass.</summary>
    public (int X, int Y) Origin { get; init; }

    string[] Rows => Cells.Split('/');

    public override Vector2 Size => new(Rows[0].Length * Cell, Rows.Length * Cell);
    public override Edges Overhang => new(12, 8, 12, 20);

    public override void Draw(SKCanvas canvas)
    {
        using var whole = Outline();
        using var face = Moved(whole, -Lip).Op(whole, SKPathOp.Intersect) ?? new SKPath();
        if (Stuff == Material.Grass)
            canvas.Shadow(whole, 12, 8, .6f);
        else if (Stuff != Material.Earth)
            canvas.Shadow(whole, 5, 4, .35f);
        if (Rim is { } rim)
            DrawRim(canvas, whole, rim);
        canvas.Fill(whole, Tone.Lip);
        canvas.Fill(face, Tone.Light);
        canvas.Save();
        canvas.ClipPath(face, SKClipOperation.Intersect, antialias: true);
        using var lower = Moved(face, Stuff == Material.Grass ? 7 : 5);
        canvas.Fill(lower, Tone.Face);
        DrawStuff(canvas, face);
        canvas.Restore();
    }

    /// <summary>Returns the outline of the block. All corners are rounded, even those that point inwards.</summary>
    SKPath Outline()
    {
        string[] rows = Rows;
        bool Is(int x, int y) => y >= 0 && y < rows.Length && x >= 0 && x < rows[y].Length && rows[y][x] == '#';
        var all = new SKPath();
        for (int y = 0; y < rows.Length; y++)
            for (int x = 0; x < rows[y].Length; x++)
            {
                if (!Is(x, y))
                    continue;
                using var cell = new SKPathBuilder();
                cell.AddRect(new SKRect(x * Cell, y * Cell, (x + 1) * Cell, (y + 1) * Cell));
                using var part = cell.Detach();
                var more = all.Op(part, SKPathOp.Union) ?? all;
                if (more != all)
                    all.Dispose();
                all = more;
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

    void DrawStuff(SKCanvas canvas, SKPath face)
    {
        string[] rows = Rows;
        using var dark = Brush.Paint(Tone.Lip.Fade(.45f));
        using var light = Brush.Paint(Tone.Light.Fade(.55f));
        if (Stuff == Material.Cloth)
        {
            // A dashed seam runs along the edge.
            using var seam = Brush.Pen(Palette.White.Fade(.85f), 3.5f);
            seam.PathEffect = SKPathEffect.CreateDash([9, 9], 0);
            using var inner = Inset(face, 8);
            canvas.DrawPath(inner, seam);
            return;
        }
        for (int y = 0; y < rows.Length; y++)
            for (int x = 0; x < rows[y].Length; x++)
            {
                if (rows[y][x] != '#')
                    continue;
                float left = x * Cell, top = y * Cell, right = left + Cell, bottom = top + Cell - Lip;
                if (Stuff == Material.Metal)
                    foreach (var (rivetX, rivetY) in ((float, float)[])
                        [(left + 15, top + 16), (right - 15, top + 16), (left + 15, bottom - 14), (right - 15, bottom - 14)])
                    {
                        canvas.DrawCircle(rivetX, rivetY + 1.5f, 5, dark);
                        canvas.DrawCircle(rivetX, rivetY, 4, light);
                    }
                else if (Stuff == Material.Paper)
                    for (int i = 0; i < 5; i++)
                        canvas.DrawRect(new SKRect(left, top + (i + .5f) * Cell / 5 - 1.5f, right, top + (i + .5f) * Cell / 5 + 1.5f), dark);
                else if (Stuff == Material.Glass)
                    foreach (var (at, width) in ((float, float)[])[(.1f, .16f), (.34f, .06f)])
                    {
                        using var shine = new SKPathBuilder();
                        float from = left + at * Cell, wide = width * Cell;
                        shine.AddPoly([new(from + Cell * .45f, top), new(from + Cell * .45f + wide, top),
                            new(from + wide - Cell * .1f, top + Cell), new(from - Cell * .1f, top + Cell)], close: true);
                        using var band = shine.Detach();
                        canvas.DrawPath(band, light);
                    }
                else if (Stuff == Material.Earth)
                    DrawStones(canvas, left, top, x + Origin.X, y + Origin.Y);
                else if (Stuff != Material.Plain)
                {
                    // Every second cell of grass is slightly lighter, so that players can count the cells.
                    if (Stuff == Material.Grass && (x + y + Origin.X + Origin.Y & 1) == 0)
                        canvas.Fill(new SKRect(left, top, right, top + Cell), 0, Tone.Light.Fade(.34f));
                    DrawLeaves(canvas, left, top, x + Origin.X, y + Origin.Y);
                }
            }
    }

    void DrawLeaves(SKCanvas canvas, float left, float top, int x, int y)
    {
        var chance = new Random(x * 31 + y * 17 + 3);
        for (int i = 0; i < (Stuff == Material.Grass ? 3 : 5); i++)
        {
            float atX = left + Cell * (.12f + .76f * chance.NextSingle()), atY = top + Cell * (.14f + .7f * chance.NextSingle());
            using var blade = Brush.Pen(i % 2 == 0 ? (Stuff == Material.Grass ? Tone.Ink.Fade(.3f) : Tone.Lip.Fade(.45f)) : Tone.Light.Fade(.7f), 5);
            canvas.DrawLine(atX, atY, atX - 6, atY - 11, blade);
            canvas.DrawLine(atX, atY, atX + 6, atY - 11, blade);
        }
    }

    void DrawStones(SKCanvas canvas, float left, float top, int x, int y)
    {
        var chance = new Random(x * 13 + y * 29 + 1);
        for (int i = 0; i < 3; i++)
        {
            float width = 8 + 12 * chance.NextSingle(), atX = left + (Cell - width) * chance.NextSingle(), atY = top + (Cell - width) * chance.NextSingle();
            canvas.Fill(SKRect.Create(atX, atY + 3, width, width * .7f), width * .35f, Tone.Light);
            canvas.Fill(SKRect.Create(atX, atY, width, width * .7f), width * .35f, Tone.Lip);
        }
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
