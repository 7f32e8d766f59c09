using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A speech bubble or tooltip.</summary>
/// <param name="Color">The colour of the bubble.</param>
/// <param name="Tail">The point at which the tail ends, in UI units from the top left of the bubble. Null, or a point inside the bubble, for no tail.</param>
/// <param name="Radius">The radius of the corners.</param>
public sealed record BubbleShape(Color Color, Vector2? Tail, float Radius = 32) : FittedShape(200, 100)
{
    /// <summary>The space for the soft shadow, and the height of the dark lower edge.</summary>
    const float Shadow = 30, Lip = 7;

    /// <summary>The colour of a line around the bubble, or null for no line.</summary>
    public Color? Rim { get; init; }

    public override Edges Overhang
    {
        get
        {
            // Without a tail, a corner of the bubble, because this needs no extra space.
            var tail = Tail ?? Vector2.Zero;
            // The soft shadow reaches farther at the bottom.
            return new(
                Shadow + MathF.Max(0, -tail.X),
                Shadow + MathF.Max(0, -tail.Y),
                Shadow + MathF.Max(0, tail.X - Size.X),
                Shadow + 16 + MathF.Max(0, tail.Y - Size.Y));
        }
    }

    /// <summary>Half the width of the tail where it leaves the bubble.</summary>
    float HalfTail => MathF.Min(26, Size.X * .2f);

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

    /// <summary>Returns the outline of the bubble together with its tail.</summary>
    SKPath Outline()
    {
        using var path = new SKPathBuilder();
        path.AddRoundRect(new SKRoundRect(new SKRect(0, 0, Size.X, Size.Y), Radius));
        var body = path.Detach();
        if (Tail is not { } end)
            return body;
        bool isBeside = end.X < 0 || end.X > Size.X, isAboveOrBelow = end.Y < 0 || end.Y > Size.Y;
        if (!isBeside && !isAboveOrBelow)
            return body;
        using var tail = isBeside ? SideTail(end) : UprightTail(end);
        if (body.Op(tail, SKPathOp.Union) is not { } all)
            return body;
        body.Dispose();
        return all;
    }

    /// <summary>Returns a tail that leaves the left or right edge. Both its sides are curved in the same direction, like a horn.</summary>
    SKPath SideTail(Vector2 end)
    {
        // The tail begins slightly inside the bubble, so that both join without a gap.
        float x = end.X < 0 ? 4 : Size.X - 4, y = Between(end.Y, Radius + HalfTail, Size.Y - Radius - HalfTail), middle = (x + end.X) / 2;
        using var path = new SKPathBuilder();
        path.MoveTo(x, y - HalfTail);
        path.QuadTo(middle, y - HalfTail * .2f, end.X, end.Y);
        path.QuadTo(middle, y + HalfTail * .8f, x, y + HalfTail);
        path.Close();
        return path.Detach();
    }

    /// <summary>Returns a tail that leaves the upper or lower edge. It is straight.</summary>
    SKPath UprightTail(Vector2 end)
    {
        float x = Between(end.X, Radius + HalfTail, Size.X - Radius - HalfTail), y = end.Y < 0 ? Size.Y * .1f : Size.Y * .9f;
        return Brush.Polygon(new(x - HalfTail, y), new(end.X, end.Y), new(x + HalfTail, y));
    }

    /// <summary>Limits a value to a range. If the lower limit is above the upper one, returns the middle between them.</summary>
    static float Between(float value, float least, float most) => least > most ? (least + most) / 2 : Math.Clamp(value, least, most);
}
