using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A thought bubble in the form of a cloud. Small puffs lead from it to the person's head, which must be at the lower right.</summary>
public sealed record ThoughtShape(float Radius = 74) : DrawnShape
{
    static readonly (float X, float Y, float Radius)[] Puffs =
    [
        (0, -.1f, .78f), (-.72f, .02f, .5f), (.74f, .04f, .48f), (-.38f, -.52f, .5f), (.4f, -.54f, .5f),
        (-.34f, .46f, .46f), (.38f, .46f, .46f), (.36f, 1.16f, .2f), (.62f, 1.5f, .12f)
    ];

    public override Vector2 Size => new(2 * Radius);
    public override Edges Overhang => new(Radius * .4f, Radius * .2f, Radius * .4f, Radius * .95f);

    public override void Draw(SKCanvas canvas)
    {
        canvas.Translate(Radius, Radius);
        foreach (var (drop, color) in new[] { (6f, Palette.Crust), (0f, Palette.White) })
        {
            if (drop > 0)
                foreach (var (x, y, size) in Puffs)
                    canvas.Shadow(SKRect.Create((x - size) * Radius, (y - size) * Radius, 2 * size * Radius, 2 * size * Radius), size * Radius, 9, 8, .3f);
            using var paint = Brush.Paint(color);
            foreach (var (x, y, size) in Puffs)
                canvas.DrawCircle(x * Radius, y * Radius + drop, size * Radius, paint);
        }
    }
}
