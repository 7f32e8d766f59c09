using SkiaSharp;

namespace Corvane.Kit;

/// <summary>The front of a wooden crate: three slats between two posts. Each slat is nailed to both posts.</summary>
/// <remarks>The <see cref="CrateBackShape"/> and the <see cref="CrateLidShape"/> are separate, so that goods can be shown behind the front.</remarks>
public sealed record CrateFrontShape() : FittedShape(136, 96)
{
    const int Slats = 3;

    static readonly Color Slat = Color.Hex(0xEDBB7C), SlatLight = Color.Hex(0xFBD9A6), BehindSlats = Color.Hex(0x9A6238);

    // Space for the shadow.
    public override Edges Overhang => new(16, 14, 16, 24);

    public override void Draw(SKCanvas canvas)
    {
        const float radius = 9, lip = 8;
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        var face = whole with { Bottom = whole.Bottom - lip };
        canvas.Shadow(new SKRect(2, 8, Size.X - 2, Size.Y), radius, drop: 6, blur: 6, strength: .33f);
        canvas.Fill(whole, radius, Palette.Wood.Lip);

        // The height of a slat and of the gap below it.
        float slatHeight = (face.Height - 4) / Slats;
        DrawSlats(canvas, face, slatHeight);

        // Low crates have relatively wide posts, so that the nails stay visible.
        float postWidth = MathF.Max(17, Size.Y * .17f);
        DrawPost(canvas, face with { Right = postWidth }, slatHeight);
        DrawPost(canvas, face with { Left = face.Right - postWidth }, slatHeight);
    }

    static void DrawSlats(SKCanvas canvas, SKRect face, float slatHeight)
    {
        canvas.Fill(new SKRect(5, 5, face.Right - 5, face.Bottom - 3), 5, BehindSlats);
        for (int i = 0; i < Slats; i++)
        {
            var slat = new SKRect(3, i * slatHeight + 2, face.Right - 3, (i + 1) * slatHeight - 1);
            canvas.Face(slat, 5, Slat, SlatLight, edge: 3);
        }
    }

    /// <summary>Draws a post with a nail in front of each slat.</summary>
    static void DrawPost(SKCanvas canvas, SKRect post, float slatHeight)
    {
        canvas.Face(post, 6, Palette.Wood.Face, Palette.Wood.Light, edge: 4);
        for (int i = 0; i < Slats; i++)
            canvas.Dot(post.MidX, (i + .5f) * slatHeight + 1, radius: post.Width * .18f, Palette.Wood.Lip);
    }
}
