using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A layer of upright straw that protects the content of large crates.</summary>
public sealed record StrawShape() : FittedShape(136, 96)
{
    public override void Draw(SKCanvas canvas)
    {
        // The margin keeps all blades inside the shape, also those that lean to a side.
        const float margin = 8, distance = 7;
        // The same seed gives the same straw each time.
        var random = new Random(5);
        for (float x = margin; x < Size.X - margin; x += distance)
        {
            float height = Size.Y * (.45f + .55f * random.NextSingle()), lean = Size.Y * (random.NextSingle() - .5f);
            float tip = Math.Clamp(x + lean, margin, Size.X - margin);
            var color = Color.Lerp(Tone.Honey.Light, Tone.Honey.Face, .9f * random.NextSingle());
            DrawBlade(canvas, x, new(tip, Size.Y - height), color);
        }
    }

    /// <summary>Draws a bent blade, which gets narrower from the lower edge of the shape to its tip.</summary>
    void DrawBlade(SKCanvas canvas, float x, SKPoint tip, Color color)
    {
        const float halfWidth = 7;
        float height = Size.Y - tip.Y;
        using var path = new SKPathBuilder();
        path.MoveTo(x - halfWidth, Size.Y);
        path.QuadTo(x, Size.Y - .5f * height, tip.X, tip.Y);
        path.QuadTo(x + halfWidth + 1, Size.Y - .4f * height, x + halfWidth, Size.Y);
        path.Close();
        using var blade = path.Detach();
        canvas.Fill(blade, color);
    }
}
