namespace Corvane.Gui.Shell;

/// <summary>Finds free space for counters that appear briefly above a screen. They must not cover each other or important parts of the screen.</summary>
static class FreePosition
{
    /// <summary>The distance between two positions that are tried, in UI units.</summary>
    const float Step = 20;

    /// <summary>The free space around each counter, in UI units. It is necessary because icons stick out of their counters.</summary>
    const float Margin = 16;

    /// <summary>Returns the highest free position. If several have the same height, returns the one nearest to the centre.</summary>
    /// <returns>The position in UI units, relative to the middle of the upper edge.</returns>
    public static Vector2 Find(UIRect part, UIScreen? below, IEnumerable<UIComponent> others)
    {
        var canvas = TooltipOverlayCanvas.Instance.Rect;
        // Other counters may have moved in this frame, so the layout must be updated first.
        canvas.LayoutNow();
        var (size, screen) = (part.Size + new Vector2(2 * Margin), canvas.Local);
        List<RectF> taken = [.. others.Select(other => other.Rect.In(canvas).Grow(Margin))];
        if (below != null)
        {
            foreach (var sight in below.Object.AllBelow<KeptClear>())
                taken.Add(GetArea(sight.Object));
            foreach (var counter in below.Object.AllBelow<ICounter>())
                taken.Add(GetArea(((Component)counter).Object));
        }
        // In narrow windows, the counters of the main screen need two rows.
        float top = ScreenController.Instance.IsWorldBlurred ? 0 : MainScreen.IsNarrow ? 190 : 108;
        for (float y = top; y < screen.Height / 2; y += Step)
            for (float x = 0; x <= (screen.Width - size.X) / 2; x += Step)
                foreach (float side in (ReadOnlySpan<float>)[-x, x])
                    if (!taken.Exists(new RectF(screen.Center.X + side - size.X / 2, screen.Top - y - size.Y, size.X, size.Y).Overlaps))
                        return new(side, -y - size.Y / 2);
        return new(0, -top - size.Y / 2);

        // If the screen is still opening, its final position is used.
        RectF GetArea(SceneObject sight) => sight.GetAbove<WindowMotion>()?.GetRectAtRest(sight.Rect, canvas) ?? sight.Rect.In(canvas);
    }
}
