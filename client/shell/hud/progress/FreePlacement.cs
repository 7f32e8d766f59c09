namespace Corvane.Gui.Shell;

/// <summary>Places the children of its object, which appear briefly above a screen. They must not cover each other or important parts of the screen.</summary>
sealed class FreePlacement : Component, IUpdate
{
    /// <summary>The distance between two positions that are tried, in UI units.</summary>
    const float Step = 20;

    /// <summary>The free space around each child, in UI units. It is necessary because icons stick out of their counters.</summary>
    const float Margin = 16;

    /// <summary>The screen in front of which the children were arranged. Null if they must be arranged again.</summary>
    UIScreen? _arrangedFor;

    SceneObject[] Visible => [.. Object.Children.Where(child => child.Active)];

    /// <summary>Finds a position for a child that is about to appear. A visible child keeps its position.</summary>
    public void Place(UIComponent child)
    {
        if (!child.Object.Active)
            child.Rect.Position = Find(child.Rect, ScreenController.Instance.Peek(), Visible);
    }

    /// <summary>Finds new positions for all visible children when another screen is on top.</summary>
    public void Update()
    {
        if (ScreenController.Instance.Peek() is not { active: true } screen || screen == _arrangedFor)
            return;
        _arrangedFor = screen;
        var visible = Visible;
        for (int i = 0; i < visible.Length; i++)
            visible[i].Rect.Position = Find(visible[i].Rect, screen, visible[..i]);
    }

    /// <summary>Lets the next update arrange the children again when the window's size has changed, because everything else must adapt first.</summary>
    protected override void OnEnable() => OwnWhileEnabled(App.Window.Resized.Follow(() => _arrangedFor = null));

    /// <summary>Returns the highest free position. If several have the same height, returns the one nearest to the centre.</summary>
    /// <returns>The position in UI units, relative to the middle of the upper edge.</returns>
    static Vector2 Find(UIRect child, UIScreen? below, IEnumerable<SceneObject> others)
    {
        var canvas = TooltipOverlayCanvas.Instance.Rect;
        // Other children may have moved in this frame, so the layout must be updated first.
        canvas.LayoutNow();
        var (size, screen) = (child.Size + new Vector2(2 * Margin), canvas.Local);
        List<RectF> taken = [.. others.Select(other => other.Rect.In(canvas).Grow(Margin)), .. below == null ? [] : GetImportantAreas(below, canvas)];
        // Large screens cover the counters of the main screen.
        float top = ScreenController.Instance.IsWorldBlurred ? 0 : MainScreen.CountersHeight;
        for (float y = top; y < screen.Height / 2; y += Step)
            for (float x = 0; x <= (screen.Width - size.X) / 2; x += Step)
                foreach (float side in (ReadOnlySpan<float>)[-x, x])
                    if (!taken.Exists(new RectF(screen.Center.X + side - size.X / 2, screen.Top - y - size.Y, size.X, size.Y).Overlaps))
                        return new(side, -y - size.Y / 2);
        // Nothing is free, so the child covers something.
        return new(0, -top - size.Y / 2);
    }

    /// <summary>Returns the areas of a screen that must stay visible: its counters, and everything that is marked with <see cref="KeptClear"/>.</summary>
    static IEnumerable<RectF> GetImportantAreas(UIScreen screen, UIRect canvas) =>
        from part in screen.Object.AllBelow<Component>().ToArray()
        where part is KeptClear or ICounter
        // If the screen is still opening, its final position is used.
        select part.Object.GetAbove<WindowMotion>()?.GetRectAtRest(part.Object.Rect, canvas) ?? part.Object.Rect.In(canvas);
}
