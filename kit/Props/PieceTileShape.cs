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

    /// <summary>The neighbours in their places around a cell, which is in the middle.</summary>
    static readonly Sides[,] Around =
    {
        { Sides.TopLeft, Sides.Top, Sides.TopRight },
        { Sides.Left, Sides.None, Sides.Right },
        { Sides.BottomLeft, Sides.Bottom, Sides.BottomRight },
    };

    [Flags]
    public enum Sides { None = 0, TopLeft = 1, Top = 2, TopRight = 4, Left = 8, Right = 16, BottomLeft = 32, Bottom = 64, BottomRight = 128 }

    /// <summary>Whether the block is highlighted, because a click would remove it.</summary>
    public bool IsLit { get; init; }

    public override Vector2 Size => new(Cell);
    public override Edges Overhang => Reach;

    // In the following methods, columns and rows are relative to the cell: from -1 to 1, rows from the top.

    /// <summary>Returns the neighbours that belong to the same block as a cell.</summary>
    /// <param name="isPart">Returns whether the neighbour in a column and row belongs to the same block as the cell.</param>
    public static Sides FindJoints(Func<int, int, bool> isPart)
    {
        var joints = Sides.None;
        for (int row = -1; row <= 1; row++)
            for (int column = -1; column <= 1; column++)
            {
                // Diagonal neighbours only matter if another neighbour connects them to the cell. Without the others, fewer pictures are needed.
                bool isConnected = column == 0 || row == 0 || isPart(column, 0) || isPart(0, row);
                if (isConnected && isPart(column, row))
                    joints |= Around[row + 1, column + 1];
            }
        return joints;
    }

    /// <summary>Draws the cell together with its neighbours, but leaves out everything that the neighbours draw themselves.</summary>
    /// <remarks>The neighbours are needed because they decide where the block has edges and rounded corners.</remarks>
    public override void Draw(SKCanvas canvas)
    {
        var block = new PieceShape(Stuff, PieceShape.WriteCells(3, 3, (x, y) => IsInBlock(x - 1, y - 1)), Cell);
        if (IsLit)
            block = block with { Tone = block.Tone.Hovered, Rim = Palette.White };
        canvas.Save();
        canvas.ClipRect(new SKRect(-Reach, -Reach, Cell + Reach, Cell + Reach));
        for (int row = -1; row <= 1; row++)
            for (int column = -1; column <= 1; column++)
                if (IsDrawnByNeighbour(column, row))
                {
                    var area = SKRect.Create(column * Cell, row * Cell, Cell, Cell);
                    canvas.ClipRect(area.Shrink(Overlap), SKClipOperation.Difference);
                }
        canvas.Translate(-Cell, -Cell);
        block.Draw(canvas);
        canvas.Restore();
    }

    bool IsInBlock(int column, int row) => (column, row) == (0, 0) || (Joints & Around[row + 1, column + 1]) != 0;

    /// <summary>Returns whether another cell draws what is visible in an area around this cell.</summary>
    /// <remarks>
    /// Cells of the block draw themselves. This cell (*) also draws the block's edges and shadows in the empty areas around it. The only exception is a
    /// corner C past which the block's edge runs on in a straight line: the next cell on that line (#) draws it.
    /// <code>
    /// . C      . C      # C
    /// * #      * .      * #
    /// left out drawn    drawn
    /// </code>
    /// </remarks>
    bool IsDrawnByNeighbour(int column, int row)
    {
        if ((column, row) == (0, 0))
            return false;
        if (IsInBlock(column, row))
            return true;
        bool isCorner = column != 0 && row != 0;
        return isCorner && IsInBlock(column, 0) != IsInBlock(0, row);
    }
}
