using SkiaSharp;

namespace Corvane.Kit;

/// <summary>One cell of a large piece on a board. Neighbouring cells fit together, so that they look like a single piece.</summary>
/// <remarks>When a cell changes, only the cells around it must be drawn again, not the whole piece.</remarks>
/// <param name="Around">This cell and its eight neighbours. If the cell isn't part of the piece, it only shows its neighbours' shadows and edges.</param>
public sealed record PieceCellShape(PieceShape Around) : DrawnShape
{
    const int Kinds = 4;

    /// <summary>How far a cell reaches over each neighbour, in UI units, so that there are no thin gaps between scaled cells.</summary>
    const float Hair = .7f;

    public override Vector2 Size => new(Around.Cell);

    public override Edges Overhang => 1;

    /// <summary>Creates the shape of the cell at (x, y).</summary>
    /// <param name="stuff">The material of the piece.</param>
    /// <param name="cell">The side of a cell, in UI units.</param>
    /// <param name="x">The column, from the left.</param>
    /// <param name="y">The row, from the top.</param>
    /// <param name="isPart">Returns whether the cell in a column and row belongs to the piece. Also called for cells outside the board.</param>
    public static PieceCellShape At(PieceShape.Material stuff, float cell, int x, int y, Func<int, int, bool> isPart)
    {
        string cells = PieceShape.WriteCells(3, 3, (column, row) => isPart(x + column - 1, y + row - 1));
        // Limits the number of pictures that are kept in memory. Kinds must be even, because light and dark cells of grass alternate.
        return new(new PieceShape(stuff, cells, cell) { Origin = (x % Kinds, y % Kinds) });
    }

    public override void Draw(SKCanvas canvas)
    {
        canvas.Save();
        canvas.ClipRect(new SKRect(-Hair, -Hair, Around.Cell + Hair, Around.Cell + Hair));
        canvas.Translate(-Around.Cell, -Around.Cell);
        Around.Draw(canvas);
        canvas.Restore();
    }
}
