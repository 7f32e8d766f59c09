using SkiaSharp;

namespace Corvane.Kit;

/// <summary>One layer of a wooden crate. The layers are separate, so that goods can be shown between the back and the front.</summary>
public sealed record CrateShape(CrateShape.Layer Part) : FittedShape(136, 96)
{
    static readonly Color Inside = Color.Hex(0x7A4C2A), Slat = Color.Hex(0xEDBB7C), SlatLight = Color.Hex(0xFBD9A6), Gap = Color.Hex(0x9A6238);

    public enum Layer
    {
        /// <summary>The part that is visible above the front: the inside of the crate and its far edge.</summary>
        Back,

        /// <summary>The straw that protects the content of large crates.</summary>
        Straw,
        Front,
        Lid,
    }

    // Space for the shadows, and for the edge of the back.
    public override Edges Overhang => new(16, 14, 16, 24);

    public override void Draw(SKCanvas canvas)
    {
        switch (Part)
        {
            case Layer.Back:
                DrawBack(canvas);
                break;
            case Layer.Straw:
                DrawStraw(canvas);
                break;
            case Layer.Front:
                DrawFront(canvas);
                break;
            case Layer.Lid:
                DrawLid(canvas);
                break;
        }
    }

    void DrawBack(SKCanvas canvas)
    {
        // The far edge looks shorter than the near one.
        const float near = 4, far = 13;
        using var inside = Brush.Polygon(new(near, Size.Y), new(far, 0), new(Size.X - far, 0), new(Size.X - near, Size.Y));
        canvas.Fill(inside, Inside);
        var edge = new SKRect(far - 2, -5, Size.X - far + 2, 5);
        canvas.Fill(edge, 5, Palette.Wood.Lip);
        canvas.Fill(edge with { Bottom = 1 }, 3, Palette.Wood.Face);
    }

    void DrawStraw(SKCanvas canvas)
    {
        const float margin = 8, distance = 7;
        // The same seed gives the same straw each time.
        var chance = new Random(5);
        for (float x = margin; x < Size.X - margin; x += distance)
        {
            float height = Size.Y * (.45f + .55f * chance.NextSingle()), lean = (chance.NextSingle() - .5f) * Size.Y;
            float tip = Math.Clamp(x + lean, margin, Size.X - margin);
            using var path = new SKPathBuilder();
            path.MoveTo(x - 7, Size.Y);
            path.QuadTo(x, Size.Y - height * .5f, tip, Size.Y - height);
            path.QuadTo(x + 8, Size.Y - height * .4f, x + 7, Size.Y);
            path.Close();
            using var blade = path.Detach();
            canvas.Fill(blade, Color.Lerp(Tone.Honey.Light, Tone.Honey.Face, chance.NextSingle() * .9f));
        }
    }

    /// <summary>Draws three slats between two posts. Each slat is nailed to both posts.</summary>
    void DrawFront(SKCanvas canvas)
    {
        const float radius = 9, lip = 8;
        const int slats = 3;
        canvas.Shadow(new SKRect(2, 8, Size.X - 2, Size.Y), radius, 6, 6, .33f);
        canvas.Fill(new SKRect(0, 0, Size.X, Size.Y), radius, Palette.Wood.Lip);
        canvas.Fill(new SKRect(5, 5, Size.X - 5, Size.Y - lip - 3), 5, Gap);
        float height = (Size.Y - lip - 4) / slats;
        for (int i = 0; i < slats; i++)
            canvas.Face(new SKRect(3, 2 + i * height, Size.X - 3, (i + 1) * height - 1), 5, Slat, SlatLight, 3);

        float post = MathF.Max(17, Size.Y * .17f), nail = post * .18f;
        foreach (float x in (float[])[0, Size.X - post])
        {
            canvas.Face(new SKRect(x, 0, x + post, Size.Y - lip), 6, Palette.Wood.Face, Palette.Wood.Light, 4);
            for (int i = 0; i < slats; i++)
                canvas.Fill(SKRect.Create(x + post / 2 - nail, (i + .5f) * height - nail + 1, 2 * nail, 2 * nail), nail, Palette.Wood.Lip);
        }
    }

    /// <summary>Draws a board with a nail at each end.</summary>
    void DrawLid(SKCanvas canvas)
    {
        const float radius = 8, lip = 6, nail = 6;
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        var face = whole with { Bottom = whole.Bottom - lip };
        canvas.Shadow(whole, radius, 4, 4, .3f);
        canvas.Fill(whole, radius, Palette.Wood.Lip);
        canvas.Face(face, radius, Palette.Wood.Face, Palette.Wood.Light, 5);
        foreach (float x in (float[])[12, Size.X - 12 - nail])
            canvas.Fill(SKRect.Create(x, face.MidY - 2, nail, nail), nail / 2, Palette.Wood.Lip);
    }
}
