namespace Corvane.Gui;

// Scrolls to items of a list. ScrollTo and CenterScrollOn jump there. DoScrollTo and CenterScrollOnAsync move there with an animation.
// Scroll positions are fractions of the scroll range: from 0 at the left or the bottom to 1 at the right or the top.
public static partial class GUIUtils
{
    /// <summary>Scrolls until an item is at the left and the upper edge of the view, or as far as possible.</summary>
    public static void ScrollTo(ScrollView scroll, UIRect item)
    {
        var (rect, contentSize) = GetItemRect(scroll, item);
        float x = ToPosition(rect.X, contentSize.X - scroll.Rect.Width);
        // This distance is measured from the top, where the scroll position is 1.
        float y = 1 - ToPosition(contentSize.Y - rect.Top, contentSize.Y - scroll.Rect.Height);
        scroll.Value = new(scroll.Horizontal ? x : scroll.Value.X, scroll.Vertical ? y : scroll.Value.Y);
    }

    /// <summary>Returns the horizontal scroll position at which an item is in the centre of the view, from 0 to 1.</summary>
    public static float GetCenterScrollPosition(ScrollView scroll, UIRect item)
    {
        var (rect, contentSize) = GetItemRect(scroll, item);
        return ToPosition(rect.Center.X - scroll.Rect.Width / 2, contentSize.X - scroll.Rect.Width);
    }

    public static void CenterScrollOn(ScrollView scroll, UIRect item) => SetX(scroll, GetCenterScrollPosition(scroll, item));

    /// <summary>Scrolls horizontally to an item with an animation. Completes when the item is in the centre of the view.</summary>
    public static Task CenterScrollOnAsync(ScrollView scroll, UIRect item, float time = 1, Ease ease = Ease.Linear) =>
        DoScrollTo(scroll, GetCenterScrollPosition(scroll, item), time, ease).Ended;

    /// <summary>Scrolls horizontally with an animation until an item is at the left edge of the view.</summary>
    public static Tween DoScrollTo(ScrollView scroll, UIRect item, float time = 1, Ease ease = Ease.InOutQuad)
    {
        var (rect, contentSize) = GetItemRect(scroll, item);
        return DoScrollTo(scroll, ToPosition(rect.X, contentSize.X - scroll.Rect.Width), time, ease);
    }

    /// <summary>Scrolls horizontally with an animation to a position between 0 (the left end) and 1 (the right end).</summary>
    public static Tween DoScrollTo(ScrollView scroll, float toPosition, float time = 1, Ease ease = Ease.InOutQuad) =>
        scroll.Animate(scroll.Value.X, toPosition, time, x => SetX(scroll, x), ease);

    /// <summary>Returns the rectangle of an item, measured from the bottom left of the content instead of its pivot, and the size of the content.</summary>
    static (RectF Item, Vector2 ContentSize) GetItemRect(ScrollView scroll, UIRect item)
    {
        scroll.Rect.LayoutNow();
        var content = scroll.Content!;
        return (item.In(content).Shift(-content.Local.Min), content.Local.Size);
    }

    /// <summary>Converts a scroll distance to a fraction of the scroll range. Returns 0 if the content fits into the view.</summary>
    static float ToPosition(float distance, float range) => range > 0 ? Math.Clamp(distance / range, 0, 1) : 0;

    static void SetX(ScrollView scroll, float x) => scroll.Value = scroll.Value with { X = x };
}
