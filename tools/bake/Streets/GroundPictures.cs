using Engine.Formats;
using SkiaSharp;

namespace Corvane.Bake.Streets;

/// <summary>Draws the textures of the town's ground, such as streets and paving: small pictures that can be repeated side by side.</summary>
static class GroundPictures
{
    const int Side = 32;

    static readonly SKColor Street = new(0xFFC9BAA3), Edge = new(0xFFEFE2C6), EdgeShade = new(0xFFDDCEB0), Paving = new(0xFFD9C7A6), Paint = new(0xFFFFF9EC),
        Earth = new(0xFFB59A68), Pebble = new(0xFFA98E5E), Flagstone = new(0xFFD8CBB8), FlagstoneShade = new(0xFFCFC1AD), Joint = new(0xFFBDAF9A);

    static readonly (string Name, Action<SKCanvas> Draw)[] Pictures =
    [
        ("groundStreet", canvas => canvas.Clear(Street)),
        ("groundPaving", canvas => canvas.Clear(Paving)),
        ("groundEdge", canvas =>
        {
            canvas.Clear(Edge);
            // The left and the right side of the kerb are darker.
            Fill(canvas, 0, 0, 5, Side, EdgeShade);
            Fill(canvas, Side - 5, 0, 5, Side, EdgeShade);
        }),
        ("groundDash", canvas => Fill(canvas, 0, 10.5f, Side, 11, Paint)),
        // This picture continues the centre line where two pieces of a street join. Unlike "groundDash", it covers the whole width of the street.
        ("groundJointDash", canvas => Fill(canvas, 15, 10.5f, 2, 11, Paint)),
        ("groundStripes", canvas =>
        {
            for (int stripe = 0; stripe < 4; stripe++)
                Fill(canvas, 4 + stripe * 7, 9, 4, 14, Paint);
        }),
        ("groundEarth", canvas =>
        {
            canvas.Clear(Earth);
            foreach (var (x, y) in (ReadOnlySpan<(int, int)>)[(6, 9), (19, 5), (25, 17), (11, 22)])
                Fill(canvas, x, y, 3, 2, Pebble);
        }),
        ("groundFlagstones", canvas =>
        {
            canvas.Clear(Joint);
            // The two outermost pixels on each side aren't visible, so the pattern repeats after 28 pixels.
            for (int row = 0; row < 2; row++)
                for (int stone = -1; stone < 2; stone++)
                    Fill(canvas, 3 + stone * 14 + row * 7, 3 + row * 14, 13, 13, (stone + row) % 2 == 0 ? Flagstone : FlagstoneShade);
        }),
    ];

    public static AtlasData Make()
    {
        using var surface = SKSurface.Create(new SKImageInfo(Side * 8, Side, SKColorType.Rgba8888, SKAlphaType.Premul));
        for (int i = 0; i < Pictures.Length; i++)
        {
            surface.Canvas.Save();
            surface.Canvas.ClipRect(SKRect.Create(i * Side, 0, Side, Side));
            surface.Canvas.Translate(i * Side, 0);
            Pictures[i].Draw(surface.Canvas);
            surface.Canvas.Restore();
        }
        using var image = surface.Snapshot();
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        return new([png.ToArray()], [.. Pictures.Select((picture, i) => new AtlasSprite(picture.Name, 0, new(i * Side, 0, Side, Side), new(.5f), default))]);
    }

    static void Fill(SKCanvas canvas, float x, float y, float width, float height, SKColor color)
    {
        using var paint = new SKPaint { Color = color };
        canvas.DrawRect(x, y, width, height, paint);
    }
}
