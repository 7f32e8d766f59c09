using SkiaSharp;

namespace Corvane.Kit;

/// <summary>One cell of a board, drawn by itself. It knows its neighbours, so that side by side the cells look like one piece; when one of them changes, only those around it do.</summary>
/// <param name="Around">Three rows of three cells, of which this is the one in the middle. Where the middle isn't a part of the piece, only the round edges that reach into it are drawn.</param>
public sealed record PieceCellShape(PieceShape Around) : DrawnShape
{
    const int Kinds = 4;

    /// <summary>Cells overlap by a hair, or scaled ones would show a line between them.</summary>
    const float Hair = .7f;

    public override Vector2 Size => new(Around.Cell);

    public override Edges Overhang => 1;

    /// <param name="stuff">What the piece is made of.</param>
    /// <param name="cell">Side of a cell.</param>
    /// <param name="x">Column, from the left.</param>
    /// <param name="y">Row, from the top.</param>
    /// <param name="isPart">Tells which cells belong to the piece. It is also asked about places beyond the board.</param>
    public static PieceCellShape At(PieceShape.Material stuff, float cell, int x, int y, Func<int, int, bool> isPart)
    {
        string cells = string.Create(11, (x, y, isPart), static (text, at) =>
        {
            for (int i = 0; i < text.Length; i++)
                text[i] = i % 4 == 3 ? '/' : at.isPart(at.x + i % 4 - 1, at.y + i / 4 - 1) ? '#' : '.';
        });
        // Few different ones, as each is kept as a picture.
        return new(PieceShape.Of(stuff, cells, cell) with { Origin = (x % Kinds, y % Kinds) });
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
