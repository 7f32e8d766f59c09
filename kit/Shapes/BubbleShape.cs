using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A speech bubble or tooltip.</summary>
/// <param name="Color">The colour of the bubble.</param>
/// <param name="Tail">The point at which the tail ends, in UI units from the top left of the bubble. If it is inside the bubble, there is no tail.</param>
/// <param name="Radius">The radius of the corners.</param>
public sealed record BubbleShape(Color Color, Vector2 Tail, float Radius = 32) : FittedShape(200, 100)
{
    const float Lip = 7, Margin = 30;

    /// <summary>The colour of a line around the bubble, or null for no line.</summary>
    public Color? Rim { get; init; }

    public override Edges Overhang => new(
        Margin + MathF.Max(0, -Tail.X), Margin + MathF.Max(0, -Tail.Y),
        Margin + MathF.Max(0, Tail.X - Size.X), Margin + 16 + MathF.Max(0, Tail.Y - Size.Y));

    public override void Draw(SKCanvas canvas)
    {
        using var outline = Outline();
        canvas.Shadow(outline, 9, 9, .43f);
        canvas.Save();
        canvas.Translate(0, Lip);
        canvas.Fill(outline, Palette.Crust);
        canvas.Restore();
        canvas.Fill(outline, Color);
        if (Rim is not { } rim)
            return;
        using var line = Brush.Pen(rim, 6);
        canvas.DrawPath(outline, line);
    }

    SKPath Outline()
    {
        using var body = new SKPathBuilder();
        body.AddRoundRect(new SKRoundRect(new SKRect(0, 0, Size.X, Size.Y), Radius));
        var rounded = body.Detach();
        if (Tail.X >= 0 && Tail.X <= Size.X && Tail.Y >= 0 && Tail.Y <= Size.Y)
            return rounded;
        using var tail = TailPath();
        if (rounded.Op(tail, SKPathOp.Union) is not { } all)
            return rounded;
        rounded.Dispose();
        return all;
    }

    SKPath TailPath()
    {
        float half = MathF.Min(26, Size.X * .2f);
        using var path = new SKPathBuilder();
        if (Tail.X < 0 || Tail.X > Size.X)
        {
            float x = Tail.X < 0 ? 4 : Size.X - 4, y = Between(Tail.Y, Radius + half, Size.Y - Radius - half);
            path.MoveTo(x, y - half);
            path.QuadTo((x + Tail.X) / 2, y - half * .2f, Tail.X, Tail.Y);
            path.QuadTo((x + Tail.X) / 2, y + half * .8f, x, y + half);
        }
        else
        {
            float y = Tail.Y < 0 ? Size.Y * .1f : Size.Y * .9f, x = Between(Tail.X, Radius + half, Size.X - Radius - half);
            path.MoveTo(x - half, y);
            path.LineTo(Tail.X, Tail.Y);
            path.LineTo(x + half, y);
        }
        path.Close();
        return path.Detach();
    }

    /// <summary>Limits a value to a range. If the lower limit is above the upper one, returns the middle between them.</summary>
    static float Between(float value, float least, float most) => least > most ? (least + most) / 2 : Math.Clamp(value, least, most);
}
