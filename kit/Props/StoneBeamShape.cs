/*
 * Draws a beam in layers: shadow, dark base, a face that ends Lip above the bottom, then seams and
 * chips stone by stone, and the moss last. One generator with a fixed seed feeds first the chips
 * and then the moss. So each drawing of the same size looks the same, but another number of chips
 * would also change the moss.
 */
using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A beam of old stones. The caller can put a few words on it.</summary>
public sealed record StoneBeamShape() : FittedShape(900, 130)
{
    const float Lip = 14, Radius = 18, Block = 236;

    static readonly Color Face = Color.Hex(0xD9CFBD),
        Light = Color.Hex(0xF1E9D9),
        Dark = Color.Hex(0x9F9281),
        Seam = Color.Hex(0xB9AC98),
        Moss = Color.Hex(0x7FA84F),
        MossLight = Color.Hex(0xA3C763);

    public override Edges Overhang => new(34, 20, 34, 56);

    public override void Draw(SKCanvas canvas)
    {
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        canvas.Shadow(whole, Radius, 14, 14, .42f);
        canvas.Fill(whole, Radius, Dark);
        var face = whole with { Bottom = whole.Bottom - Lip };
        canvas.Face(face, Radius, Face, Light, 7);
        // The lowest bit makes the count odd: a width of 900 gives 3 stones, and 1000 gives 4 | 1
        // = 5.
        int count = Math.Max(3, (int)(Size.X / Block) | 1);
        var chance = new Random(4);
        for (int i = 0; i < count; i++)
        {
            float width = Size.X / count, x = i * width;
            if (i > 0)
            {
                canvas.Fill(new SKRect(x - 2, 8, x + 2, face.Bottom), 2, Seam);
                canvas.Fill(new SKRect(x + 2, 8, x + 5, face.Bottom - 2), 1, Light.Fade(.8f));
            }
            // With stones 300 wide, a chip starts 20 to 260 from the left and is at most 26 long,
            // so it ends before the next seam.
            for (int chip = 0; chip < 3; chip++)
                canvas.Fill(
                    SKRect.Create(x + 20 + chance.NextSingle() * (width - 60), 14 + chance.NextSingle() * (face.Height - 34), 10 + chance.NextSingle() * 16, 5),
                    2.5f, Seam.Fade(.55f));
        }
        // Moss grows on some parts of the lower edge.
        foreach (var (from, to) in ((float, float)[])[(0, .09f), (.23f, .29f), (.66f, .71f), (.9f, 1)])
            for (float x = from * Size.X + 12; x < to * Size.X - 8; x += 15)
            {
                float radius = 8 + chance.NextSingle() * 9;
                // The moss overlaps the lower edge of the face: at height 130, a radius of 10
                // fills 111 to 127.
                canvas.Fill(SKRect.Create(x - radius, Size.Y - Lip - radius * .5f, 2 * radius, 1.6f * radius), radius * .8f, Moss);
                canvas.Fill(SKRect.Create(x - radius * .7f, Size.Y - Lip - radius * .5f, 1.1f * radius, radius * .8f), radius * .4f, MossLight);
            }
    }
}
