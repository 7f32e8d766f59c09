using SkiaSharp;

namespace Corvane.Kit;

/// <summary>One cell of a toy block with several cells. The picture depends only on neighbours in the same block, so a few are enough for all blocks.</summary>
/// <param name="Stuff">The material of the block.</param>
/// <param name="Joints">The neighbours that belong to the same block.</param>
/// <param name="Cell">The side of a cell, in UI units.</param>
public sealed record PieceTileShape(PieceShape.Material Stuff, PieceTileShape.Sides Joints, float Cell) : DrawnShape
{
    /// <summary>How far rounded inner corners reach into neighbouring cells, in UI units.</summary>
    const float Reach = 22;

    /// <summary>How far a cell overlaps its neighbours in the same block, in UI units, so that there is no visible seam between them.</summary>
    const float Overlap = 1.5f;

    static readonly (Sides Corner, Sides Between)[] Corners =
    [
        (Sides.TopRight, Sides.Top | Sides.Right),
        (Sides.BottomRight, Sides.Bottom | Sides.Right),
        (Sides.BottomLeft, Sides.Bottom | Sides.Left),
        (Sides.TopLeft, Sides.Top | Sides.Left)
    ];

    /// <summary>The eight neighbours of a cell, row by row from the top left.</summary>
    [Flags]
    public enum Sides { None = 0, TopLeft = 1, Top = 2, TopRight = 4, Left = 8, Right = 16, BottomLeft = 32, Bottom = 64, BottomRight = 128 }

    /// <summary>Whether the pointer is over the block.</summary>
    public bool IsLit { get; init; }

    public override Vector2 Size => new(Cell);
    public override Edges Overhang => Reach;

    /// <summary>Removes diagonal neighbours that aren't connected to the cell through another neighbour, so that fewer different pictures are needed.</summary>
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
        // Excludes the areas that other cells of the block draw. This cell has the index 5, because a slash follows each row of three cells.
        for (int i = 0; i < cells.Length; i++)
            if (i != 5 && cells[i] != '/')
            {
                bool isCorner = i % 4 != 1 && i / 4 != 1, isEdgeGoingOn = isCorner && cells[i - i % 4 + 1] != cells[4 + i % 4];
                if (cells[i] == '#' || isEdgeGoingOn)
                    canvas.ClipRect(
                        SKRect.Inflate(SKRect.Create((i % 4 - 1) * Cell, (i / 4 - 1) * Cell, Cell, Cell), -Overlap, -Overlap),
                        SKClipOperation.Difference);
            }
        canvas.Translate(-Cell, -Cell);
        around.Draw(canvas);
        canvas.Restore();
    }
}
