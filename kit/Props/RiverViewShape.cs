using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A picture with a view over the river to its hilly bank. Derived shapes show it at different times of the day.</summary>
/// <param name="Radius">The radius of the picture's corners.</param>
public abstract record RiverViewShape(float Radius) : FittedShape(800, 500)
{
    /// <summary>The y position at which the sky ends and the water begins.</summary>
    protected abstract float Horizon { get; }

    public sealed override void Draw(SKCanvas canvas)
    {
        using var frame = new SKRoundRect(new SKRect(0, 0, Size.X, Size.Y), Radius);
        canvas.Save();
        canvas.ClipRoundRect(frame, SKClipOperation.Intersect, antialias: true);
        DrawView(canvas);
        canvas.Restore();
    }

    /// <summary>Draws the view. What lies outside the picture is cut off.</summary>
    protected abstract void DrawView(SKCanvas canvas);

    /// <summary>Draws a line of soft hills on the horizon.</summary>
    /// <param name="height">The average height of the hills.</param>
    /// <param name="width">The width of a hill. The distance to the next one is about twice as long.</param>
    /// <param name="start">Any number. It shifts the hills, so that several lines of them differ.</param>
    protected void DrawHills(SKCanvas canvas, float height, float width, float start, Color color)
    {
        const float step = 10;
        using var path = new SKPathBuilder();
        path.MoveTo(0, Horizon);
        for (float x = 0; x <= Size.X + step; x += step)
        {
            // Large waves form the hills, and small ones make them uneven.
            float large = MathF.Sin(x / width * 3 + start) * .6f, small = MathF.Sin(x / width * 7 + start) * .2f;
            path.LineTo(x, Horizon - height * (1.1f + large + small));
        }
        path.LineTo(Size.X + step, Horizon);
        path.Close();
        using var hills = path.Detach();
        canvas.Fill(hills, color);
    }
}
