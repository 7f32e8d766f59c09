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

    /// <summary>The sides in their places: rows from the top, columns from the left. This cell itself is in the middle.</summary>
    static readonly Sides[,] Around =
    {
        { Sides.TopLeft, Sides.Top, Sides.TopRight },
        { Sides.Left, Sides.None, Sides.Right },
        { Sides.BottomLeft, Sides.Bottom, Sides.BottomRight },
    };

    /// <summary>The diagonal neighbours, each with the two neighbours between it and this cell.</summary>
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

    /// <summary>Returns the neighbours that belong to the same block as a cell.</summary>
    /// <param name="isPart">Returns whether a neighbour is equal to the cell. Its column and row are relative to the cell, from -1 to 1.</param>
    public static Sides FindJoints(Func<int, int, bool> isPart)
    {
        var joints = Sides.None;
        for (int row = -1; row <= 1; row++)
            for (int column = -1; column <= 1; column++)
                if ((column, row) != (0, 0) && isPart(column, row))
                    joints |= Around[row + 1, column + 1];
        return Whole(joints);
    }

    /// <summary>Removes diagonal neighbours that aren't connected to the cell through another neighbour, so that fewer different pictures are needed.</summary>
    /// <remarks>For example, the top right neighbour only matters if the one above or the one on the right belongs to the block, too.</remarks>
    static Sides Whole(Sides joints)
    {
        foreach (var (corner, between) in Corners)
            if ((joints & between) == 0)
                joints &= ~corner;
        return joints;
    }

    /// <summary>Draws the cell together with its neighbours, but leaves out everything that the neighbours draw themselves.</summary>
    /// <remarks>The neighbours are needed because they decide where the block has edges and rounded corners.</remarks>
    public override void Draw(SKCanvas canvas)
    {
        var block = new PieceShape(Stuff, $"{RowText(-1)}/{RowText(0)}/{RowText(1)}", Cell);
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

    /// <summary>Returns a row of the cells around this one, as <see cref="PieceShape.Cells"/> needs it.</summary>
    string RowText(int row) => string.Concat(new[] { -1, 0, 1 }.Select(column => IsInBlock(column, row) ? '#' : '.'));

    /// <summary>Returns whether a cell belongs to the block. The column and the row are relative to this cell, from -1 to 1.</summary>
    bool IsInBlock(int column, int row)
    {
        if (column == 0 && row == 0)
            return true;
        var side = Around[row + 1, column + 1];
        return (Joints & side) != 0;
    }

    /// <summary>Returns whether another cell draws what is visible in the area of a neighbour, so that it is left out here.</summary>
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
        if (column == 0 && row == 0)
            return false;
        bool isCorner = column != 0 && row != 0;
        bool edgeRunsOn = isCorner && IsInBlock(column, 0) != IsInBlock(0, row);
        return IsInBlock(column, row) || edgeRunsOn;
    }
}
