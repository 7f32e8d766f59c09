using SkiaSharp;

namespace Corvane.Kit;

/// <summary>One cell of a toy block. It knows only which of its neighbours belong to the same block, so few pictures make up all of them.</summary>
/// <param name="Stuff">What it is made of.</param>
/// <param name="Joints">The neighbours that it has grown together with.</param>
/// <param name="Cell">Side of a cell.</param>
public sealed record PieceTileShape(PieceShape.Material Stuff, PieceTileShape.Sides Joints, float Cell) : DrawnShape
{
    /// <summary>Round inner corners reach so far into the neighbouring cells.</summary>
    const float Reach = 22;

    /// <summary>And all of it so far into joined ones, so that no seam is seen where two pictures meet.</summary>
    const float Overlap = 1.5f;

    static readonly (Sides Corner, Sides Between)[] Corners =
        [(Sides.TopRight, Sides.Top | Sides.Right), (Sides.BottomRight, Sides.Bottom | Sides.Right), (Sides.BottomLeft, Sides.Bottom | Sides.Left), (Sides.TopLeft, Sides.Top | Sides.Left)];

    /// <summary>In the order in which a drawing of nine cells has them.</summary>
    [Flags]
    public enum Sides { None = 0, TopLeft = 1, Top = 2, TopRight = 4, Left = 8, Right = 16, BottomLeft = 32, Bottom = 64, BottomRight = 128 }

    /// <summary>The pointer is over the block.</summary>
    public bool IsLit { get; init; }

    public override Vector2 Size => new(Cell);
    public override Edges Overhang => Reach;

    /// <summary>A neighbour across a corner counts only with one of those that lie between.</summary>
    public static Sides Whole(Sides joints)
    {
        foreach (var (corner, between) in Corners)
            if ((joints & between) == 0)
                joints &= ~corner;
        return joints;
    }

    public override void Draw(SKCanvas canvas)
    {
        string cells = string.Create(11, Joints, static (text, joints) =>
        {
            for (int i = 0, side = 1; i < text.Length; i++)
                if (i % 4 == 3)
                    text[i] = '/';
                else if (i == 5)
                    text[i] = '#';
                else
                {
                    text[i] = ((int)joints & side) != 0 ? '#' : '.';
                    side <<= 1;
                }
        });
        var around = PieceShape.Of(Stuff, cells, Cell);
        if (IsLit)
            around = around with { Tone = around.Tone.Hovered, Rim = Palette.White };
        canvas.Save();
        canvas.ClipRect(new SKRect(-Reach, -Reach, Cell + Reach, Cell + Reach));
        // Each neighbour draws itself, and what lies round its corners.
        for (int i = 0; i < cells.Length; i++)
            if (i != 5 && cells[i] != '/')
            {
                bool isCorner = i % 4 != 1 && i / 4 != 1, isEdgeGoingOn = isCorner && cells[i - i % 4 + 1] != cells[4 + i % 4];
                if (cells[i] == '#' || isEdgeGoingOn)
                    canvas.ClipRect(SKRect.Inflate(SKRect.Create((i % 4 - 1) * Cell, (i / 4 - 1) * Cell, Cell, Cell), -Overlap, -Overlap), SKClipOperation.Difference);
            }
        canvas.Translate(-Cell, -Cell);
        around.Draw(canvas);
        canvas.Restore();
    }
}
