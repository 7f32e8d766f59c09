/*
 * Draws the arrow as three copies of one outline: a dark one moved down for the lower edge, a
 * light one, and the face, clipped so that a light strip remains at the top. Two grooves follow.
 * All sizes except a few fixed details derive from Height.
 */
using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A wooden arrow on a signpost. It points to the right.</summary>
public sealed record ArrowBoardShape(float Height) : DrawnShape
{
    const float Lip = 7, Radius = 12;

    float Tip => Height * .44f;

    public override Vector2 Size => new(2 * Height + 20, Height);
    /// <summary>
    /// The borders leave 20 units between left and right, and 2 between top and bottom. The tip,
    /// .44 of Height long, lies fully within the right one.
    /// </summary>
    public override Edges Border => new(Height, Height / 2 - 1, Height, Height / 2 - 1);
    public override Edges Overhang => new(16, 10, 16, 22);

    public override void Draw(SKCanvas canvas)
    {
        using var round = SKPathEffect.CreateCorner(Radius);
        void Board(float top, Color color)
        {
            // Shorter by Lip, so that the copy moved down by Lip ends exactly at Height.
            float height = Height - Lip;
            using var outline = Brush.Polygon(
                new(0, top),
                new(Size.X - Tip, top),
                new(Size.X, top + height / 2),
                new(Size.X - Tip, top + height),
                new(0, top + height));
            using var paint = Brush.Paint(color);
            paint.PathEffect = round;
            canvas.DrawPath(outline, paint);
        }
        canvas.Shadow(new SKRect(4, 4, Size.X - Tip, Size.Y), Radius, 6, 6, .35f);
        Board(Lip, Palette.Sign.Lip);
        Board(0, Palette.Sign.Light);
        canvas.Save();
        canvas.ClipRect(new SKRect(-20, 4, Size.X + 20, Size.Y + 20));
        Board(0, Palette.Sign.Face);
        canvas.Restore();
        using var groove = Brush.Pen(Color.Hex(0x7F4E2B, .43f), 3);
        // At height 100 the grooves span 30 to 90 and 130 to 170, so both stay out of the middle
        // from 100 to 120.
        canvas.DrawLine(Height * .3f, Height * .7f, Height * .9f, Height * .7f, groove);
        canvas.DrawLine(Size.X - Height * .9f, Height * .24f, Size.X - Height * .5f, Height * .24f, groove);
    }
}
