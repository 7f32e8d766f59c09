namespace Corvane.Kit;

/// <summary>Sets the positions of components in units from the top left of their parents, as in a drawing of the screen.</summary>
public static class Placing
{
    /// <summary>Places the top left corner of a component at this point. If the size is left out, the component keeps its own.</summary>
    public static T At<T>(this T thing, float x, float y, float width = 0, float height = 0) where T : UIComponent
    {
        thing.Rect.Anchor = Anchor.TopLeft;
        thing.Rect.Position = new(x, -y);
        if (width != 0 || height != 0)
            thing.Rect.Size = new(width, height);
        return thing;
    }

    /// <summary>Places the centre of a component at this point. If the size is left out, the component keeps its own.</summary>
    public static T Around<T>(this T thing, float x, float y, float width = 0, float height = 0) where T : UIComponent
    {
        thing.At(x, y, width, height);
        thing.Rect.Pivot = new(.5f);
        return thing;
    }

    /// <summary>Places the middle of a component's lower edge at this point, for example for a person who stands there.</summary>
    public static T OnFoot<T>(this T thing, float x, float y) where T : UIComponent
    {
        thing.At(x, y);
        thing.Rect.Pivot = new(.5f, 0);
        return thing;
    }

    /// <summary>Places a bubble so that its tail ends at this point. The tail must begin at the lower edge of the bubble.</summary>
    public static Bubble Over(this Bubble bubble, float x, float y)
    {
        bubble.At(x, y - bubble.TailLength);
        bubble.Rect.Pivot = new(bubble.TailFrom.X, 0);
        return bubble;
    }

    public static void Add(this UIComponent parent, params ReadOnlySpan<UIComponent> things)
    {
        foreach (var thing in things)
            parent.Object.AddChild(thing);
    }

    /// <summary>Centres a text in its rectangle. Long texts get smaller letters and several lines.</summary>
    public static Label Centred(this Label label, float spacing = 1.1f)
    {
        (label.Wraps, label.Align, label.LineSpacing, label.MinFontSize) = (true, new(.5f), spacing, 24);
        return label;
    }

    /// <summary>Returns the font size at which a line of text fits into a width. It is never larger than the given size.</summary>
    public static float Fitting(string text, float size, float width) => size * MathF.Min(1, width / Lettering.Plain(text, size).Measure().X);
}
