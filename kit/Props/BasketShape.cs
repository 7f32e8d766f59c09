using SkiaSharp;

namespace Corvane.Kit;

/// <summary>The front of a wicker basket, with a striped cloth over its rim. Items in the basket are placed behind this shape.</summary>
/// <param name="Cloth">The colour of every second stripe. The others are white.</param>
public sealed record BasketShape(Color Cloth) : FittedShape(600, 200)
{
    /// <summary>The colours of the holes in the wicker, and of the strands where they run behind a stake.</summary>
    static readonly Color Hole = Color.Lerp(Palette.Wood.Lip, Palette.Sign.Face, .5f), Dark = Color.Lerp(Palette.Wood.Lip, Palette.Sign.Face, .4f);

    // Space for the shadow.
    public override Edges Overhang => new(30, 10, 30, 40);

    public override void Draw(SKCanvas canvas)
    {
        // The height of the lower edge, which stays visible below the wicker.
        const float lip = 12;
        using var whole = CreateOutline(Size.Y);
        using var front = CreateOutline(Size.Y - lip);
        canvas.Shadow(whole, drop: 9, blur: 9, strength: .35f);
        canvas.Fill(whole, Palette.Wood.Lip);
        canvas.Save();
        canvas.ClipPath(front, SKClipOperation.Intersect, antialias: true);
        DrawWicker(canvas);
        canvas.Restore();
        BasketCloth.Draw(canvas, Size.X, Cloth);
    }

    /// <summary>Returns the outline of the basket, which is narrower at the bottom and has two round corners there.</summary>
    SKPath CreateOutline(float bottom)
    {
        // The sides lean inwards: by sideInset where the round corners begin, and by bottomInset where they end.
        const float radius = 54, bottomInset = 34, sideInset = .7f * bottomInset;
        using var path = new SKPathBuilder();
        path.MoveTo(0, 0);
        path.LineTo(Size.X, 0);
        path.LineTo(Size.X - sideInset, bottom - radius);
        path.QuadTo(Size.X - bottomInset, bottom, Size.X - bottomInset - radius, bottom);
        path.LineTo(bottomInset + radius, bottom);
        path.QuadTo(bottomInset, bottom, sideInset, bottom - radius);
        path.Close();
        return path.Detach();
    }

    /// <summary>Draws strands that are woven around invisible stakes: in front of one stake, behind the next. The rows take turns.</summary>
    void DrawWicker(SKCanvas canvas)
    {
        const float strandHeight = 25, stakeDistance = 62;
        canvas.Fill(new SKRect(0, 0, Size.X, Size.Y), 0, Hole);
        for (int row = 0; row * strandHeight < Size.Y; row++)
            // The first stake is outside, but the thick piece in front of it reaches into the basket.
            for (int stake = -1; stake * stakeDistance < Size.X; stake++)
            {
                var cell = SKRect.Create(stake * stakeDistance, row * strandHeight, stakeDistance, strandHeight);
                bool isInFront = (row + stake) % 2 != 0;
                // The pieces in front are light and overlap their neighbours. Those behind are dark and leave a gap.
                if (isInFront)
                    DrawPiece(canvas, new(cell.Left - 9, cell.Top + 1, cell.Right + 9, cell.Bottom + 4), Palette.Wood.Light, Palette.Wood.Face);
                else
                    DrawPiece(canvas, new(cell.Left + 4, cell.Top + 5, cell.Right - 4, cell.Bottom - 1), Palette.Wood.Lip, Dark);
            }
    }

    /// <summary>Draws a visible piece of a strand, which looks round because its lower edge is dark.</summary>
    static void DrawPiece(SKCanvas canvas, SKRect rect, Color top, Color middle)
    {
        SKColor[] colors = [top.ToSkia(), middle.ToSkia(), Color.Lerp(middle, Palette.Wood.Lip, .7f).ToSkia()];
        using var shade = SKShader.CreateLinearGradient(new(0, rect.Top), new(0, rect.Bottom), colors, [0, .45f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shade, IsAntialias = true };
        canvas.DrawRoundRect(rect, rect.Height / 2, rect.Height / 2, paint);
    }
}
