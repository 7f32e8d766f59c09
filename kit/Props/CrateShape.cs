using SkiaSharp;

namespace Corvane.Kit;

/// <summary>One layer of a wooden crate. The layers are separate, so that goods can be shown between the back and the front.</summary>
public sealed record CrateShape(CrateShape.Layer Part) : FittedShape(136, 96)
{
    public enum Layer { Back, Straw, Front, Lid }

    const float Lip = 8, Radius = 9;

    static readonly Color Dark = Color.Hex(0x7A4C2A), Slat = Color.Hex(0xEDBB7C), SlatLight = Color.Hex(0xFBD9A6), Gap = Color.Hex(0x9A6238);

    float Post => MathF.Max(17, Size.Y * .17f);

    public override Edges Overhang => new(16, 14, 16, 24);

    public override void Draw(SKCanvas canvas)
    {
        if (Part == Layer.Back)
            DrawBack(canvas);
        else if (Part == Layer.Straw)
            DrawStraw(canvas);
        else if (Part == Layer.Front)
            DrawFront(canvas);
        else
            DrawLid(canvas);
    }

    /// <summary>Draws the part that is visible above the front: the inside of the crate and its far edge.</summary>
    void DrawBack(SKCanvas canvas)
    {
        using var path = new SKPathBuilder();
        path.MoveTo(4, Size.Y);
        path.LineTo(13, 0);
        path.LineTo(Size.X - 13, 0);
        path.LineTo(Size.X - 4, Size.Y);
        path.Close();
        using var inside = path.Detach();
        canvas.Fill(inside, Dark);
        canvas.Fill(new SKRect(11, -5, Size.X - 11, 5), 5, Palette.Wood.Lip);
        canvas.Fill(new SKRect(11, -5, Size.X - 11, 1), 3, Palette.Wood.Face);
    }

    /// <summary>Draws the straw that protects the content of large crates.</summary>
    void DrawStraw(SKCanvas canvas)
    {
        var chance = new Random(5);
        for (float x = 8; x < Size.X - 8; x += 7)
        {
            float height = Size.Y * (.45f + .55f * chance.NextSingle()), lean = (chance.NextSingle() - .5f) * Size.Y;
            using var path = new SKPathBuilder();
            path.MoveTo(x - 7, Size.Y);
            path.QuadTo(x, Size.Y - height * .5f, Math.Clamp(x + lean, 8, Size.X - 8), Size.Y - height);
            path.QuadTo(x + 8, Size.Y - height * .4f, x + 7, Size.Y);
            path.Close();
            using var blade = path.Detach();
            canvas.Fill(blade, Color.Lerp(Tone.Honey.Light, Tone.Honey.Face, chance.NextSingle() * .9f));
        }
    }

    void DrawFront(SKCanvas canvas)
    {
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        canvas.Shadow(new SKRect(2, 8, Size.X - 2, Size.Y), Radius, 6, 6, .33f);
        canvas.Fill(whole, Radius, Palette.Wood.Lip);
        canvas.Fill(new SKRect(5, 5, Size.X - 5, Size.Y - Lip - 3), 5, Gap);
        const int slats = 3;
        float height = (Size.Y - Lip - 4) / slats;
        for (int i = 0; i < slats; i++)
            canvas.Face(new SKRect(3, 2 + i * height, Size.X - 3, (i + 1) * height - 1), 5, Slat, SlatLight, 3);
        foreach (float x in (float[])[0, Size.X - Post])
        {
            canvas.Face(new SKRect(x, 0, x + Post, Size.Y - Lip), 6, Palette.Wood.Face, Palette.Wood.Light, 4);
            for (int i = 0; i < slats; i++)
            {
                float nail = Post * .18f;
                canvas.Fill(SKRect.Create(x + Post / 2 - nail, (i + .5f) * height - nail + 1, 2 * nail, 2 * nail), nail, Palette.Wood.Lip);
            }
        }
    }

    void DrawLid(SKCanvas canvas)
    {
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        canvas.Shadow(whole, 8, 4, 4, .3f);
        canvas.Fill(whole, 8, Palette.Wood.Lip);
        canvas.Face(whole with { Bottom = whole.Bottom - 6 }, 8, Palette.Wood.Face, Palette.Wood.Light, 5);
        foreach (float x in (float[])[12, Size.X - 18])
            canvas.Fill(SKRect.Create(x, (Size.Y - 6) / 2 - 2, 6, 6), 3, Palette.Wood.Lip);
    }
}
