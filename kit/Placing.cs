namespace Corvane.Kit;

/// <summary>Short forms that size and position components.</summary>
/// <remarks>
/// Windows and cards consist of rows and columns, and of parts that <see cref="In"/> and <see cref="On"/> attach to the edges of their parent.
/// Coordinates (<see cref="At"/>, <see cref="Around"/>) are for drawn things, such as maps and crates.
/// </remarks>
public static class Placing
{
    /// <summary>Gives a component a fixed size in UI units. If one of the lengths is left out, the component's content or its parent decides it.</summary>
    public static T Sized<T>(this T thing, float width = float.NaN, float height = float.NaN) where T : UIComponent
    {
        thing.Rect.Size = new(width, height);
        return thing;
    }

    /// <summary>Places a component inside its parent, at an edge or corner, or stretched from edge to edge (<see cref="Anchor.Fill"/>).</summary>
    /// <param name="thing">The component. If it needs a fixed size, call <see cref="Sized"/> first.</param>
    /// <param name="anchor">The edge or corner.</param>
    /// <param name="margins">The distances from the parent's edges, in UI units. One opposite the anchor has no effect. On a centred axis, both count.</param>
    public static T In<T>(this T thing, Anchor anchor, Edges margins = default) where T : UIComponent
    {
        thing.Rect.Anchor = anchor;
        thing.Rect.Margins = margins;
        return thing;
    }

    /// <summary>Places the centre of a component on a corner, an edge or the centre of its parent, and moves it from there towards the inside.</summary>
    /// <param name="thing">The component.</param>
    /// <param name="anchor">The corner or edge.</param>
    /// <param name="x">The distance to the right, or to the left from a right corner or edge, in UI units.</param>
    /// <param name="y">The distance upwards, or downwards from an upper corner or edge, in UI units.</param>
    public static T On<T>(this T thing, Anchor anchor, float x = 0, float y = 0) where T : UIComponent
    {
        thing.Rect.Anchor = anchor with { Pivot = new(.5f) };
        thing.Rect.Position = new(anchor.Min.X > .5f ? -x : x, anchor.Min.Y > .5f ? -y : y);
        return thing;
    }

    /// <summary>Excludes a component from the layout group of its parent, so that it can be placed freely.</summary>
    public static T OutsideLayout<T>(this T thing) where T : UIComponent
    {
        thing.Rect.IgnoresLayout = true;
        return thing;
    }

    /// <summary>Places the middle of a component's lower edge on the lower edge of its parent.</summary>
    /// <param name="thing">The component.</param>
    /// <param name="x">The distance from the left edge of the parent, in UI units.</param>
    /// <param name="y">The height above the lower edge of the parent. Negative if a part of the component is below this edge.</param>
    public static T OnFloor<T>(this T thing, float x, float y = 0) where T : UIComponent
    {
        thing.Rect.Anchor = Anchor.BottomLeft with { Pivot = new(.5f, 0) };
        thing.Rect.Position = new(x, y);
        return thing;
    }

    // The following methods count x and y from the top left corner of the parent, and y downwards.

    /// <summary>Places the top left corner of a component at this point. Without a width and a height, the component keeps its own size.</summary>
    public static T At<T>(this T thing, float x, float y, float width = 0, float height = 0) where T : UIComponent
    {
        thing.Rect.Anchor = Anchor.TopLeft;
        thing.Rect.Position = new(x, -y);
        if (width != 0 || height != 0)
            thing.Rect.Size = new(width, height);
        return thing;
    }

    /// <summary>Places the centre of a component at this point. Without a width and a height, the component keeps its own size.</summary>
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

    /// <summary>Places a bubble so that its tail ends at the centre of its parent. The tail must begin in the middle of the bubble's lower edge.</summary>
    public static Bubble OverCenter(this Bubble bubble) => bubble.In(Anchor.Center with { Pivot = new(.5f, 0) }, new(0, 0, 0, bubble.TailLength));
}
