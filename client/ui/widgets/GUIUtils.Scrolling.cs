namespace Corvane.Gui;

// Scrolls to items of a list. Positions in a list are fractions of the scroll range: from 0 at the left or the bottom to 1 at the right or the top.
public static partial class GUIUtils
{
    /// <summary>Scrolls until an item is at the left and the upper edge of the view, or as far as possible.</summary>
    public static void ScrollTo(ScrollView scroll, UIRect item)
    {
        var (rect, content) = GetItemRect(scroll, item);
        scroll.Value = new(
            scroll.Horizontal ? Share(rect.X, content.X - scroll.Rect.Width) : scroll.Value.X,
            scroll.Vertical ? 1 - Share(content.Y - rect.Top, content.Y - scroll.Rect.Height) : scroll.Value.Y);
    }

    /// <summary>Returns the horizontal scroll position at which an item is in the centre of the view, from 0 to 1.</summary>
    public static float GetCenterScrollPosition(ScrollView scroll, UIRect item)
    {
        var (rect, content) = GetItemRect(scroll, item);
        return Share(rect.Center.X - scroll.Rect.Width / 2, content.X - scroll.Rect.Width);
    }

    public static void CenterScrollOn(ScrollView scroll, UIRect item) => SetX(scroll, GetCenterScrollPosition(scroll, item));

    /// <summary>Scrolls horizontally to an item with an animation. Completes when the item is in the centre of the view.</summary>
    public static Task CenterScrollOnAsync(ScrollView scroll, UIRect item, float time = 1, Ease ease = Ease.Linear) =>
        DoScrollTo(scroll, GetCenterScrollPosition(scroll, item), time, ease).Ended;

    /// <summary>Scrolls horizontally with an animation until an item is at the left edge of the view.</summary>
    public static Tween DoScrollTo(ScrollView scroll, UIRect item, float time = 1, Ease ease = Ease.InOutQuad)
    {
        var (rect, content) = GetItemRect(scroll, item);
        return DoScrollTo(scroll, Share(rect.X, content.X - scroll.Rect.Width), time, ease);
    }

    /// <summary>Scrolls horizontally to a relative position with an animation.</summary>
    /// <param name="toPosition">The position, from 0 at the left to 1 at the right.</param>
    public static Tween DoScrollTo(ScrollView scroll, float toPosition, float time = 1, Ease ease = Ease.InOutQuad) =>
        scroll.Animate(scroll.Value.X, toPosition, time, x => SetX(scroll, x), ease);

    /// <summary>Returns the rectangle of an item, measured from the bottom left of the content, and the size of the content.</summary>
    static (RectF Item, Vector2 Content) GetItemRect(ScrollView scroll, UIRect item)
    {
        scroll.Rect.LayoutNow();
        var content = scroll.Content!;
        var rect = item.In(content);
        return (rect with { X = rect.X - content.Local.X, Y = rect.Y - content.Local.Y }, content.Local.Size);
    }

    /// <summary>Converts a scroll distance to a fraction of the scroll range. Returns 0 if the content fits into the view.</summary>
    static float Share(float distance, float range) => range > 0 ? Math.Clamp(distance / range, 0, 1) : 0;

    static void SetX(ScrollView scroll, float x) => scroll.Value = scroll.Value with { X = x };
}
