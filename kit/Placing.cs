namespace Corvane.Kit;

/// <summary>Puts things where a drawing of the screen has them.</summary>
public static class Placing
{
    /// <summary>In units from the top left of what it lies in. Without a size it keeps its own.</summary>
    public static T At<T>(this T thing, float x, float y, float width = 0, float height = 0) where T : UIComponent
    {
        thing.Rect.Anchor = Anchor.TopLeft;
        thing.Rect.Position = new(x, -y);
        if (width != 0 || height != 0)
            thing.Rect.Size = new(width, height);
        return thing;
    }

    /// <summary>Its middle lies there.</summary>
    public static T Around<T>(this T thing, float x, float y, float width = 0, float height = 0) where T : UIComponent
    {
        thing.At(x, y, width, height);
        thing.Rect.Pivot = new(.5f);
        return thing;
    }

    /// <summary>The middle of its lower edge lies there: somebody stands.</summary>
    public static T OnFoot<T>(this T thing, float x, float y) where T : UIComponent
    {
        thing.At(x, y);
        thing.Rect.Pivot = new(.5f, 0);
        return thing;
    }

    /// <summary>The tail of the bubble, which comes out at its lower edge, ends there.</summary>
    public static Bubble Over(this Bubble bubble, float x, float y)
    {
        bubble.At(x, y - bubble.TailLength);
        bubble.Rect.Pivot = new(bubble.TailFrom.X, 0);
        return bubble;
    }

    public static void Add(this UIComponent place, params ReadOnlySpan<UIComponent> things)
    {
        foreach (var thing in things)
            place.Object.AddChild(thing);
    }

    /// <summary>In the middle of its room, on a second line where another language needs it.</summary>
    public static Label Centred(this Label label, float spacing = 1.1f)
    {
        (label.Wraps, label.Align, label.LineSpacing, label.MinFontSize) = (true, new(.5f), spacing, 24);
        return label;
    }

    /// <summary>The size of letters at which a line of text takes no more than that width.</summary>
    public static float Fitting(string text, float size, float width) => size * MathF.Min(1, width / Lettering.Plain(text, size).Measure().X);
}
