using Corvane.Kit;

namespace Corvane.Gui.Shell;

/// <summary>Finds room for what comes up over a screen for a moment. It covers neither what the player is to see there, nor other counters.</summary>
static class FreePlace
{
    /// <summary>From one place that is tried to the next.</summary>
    const float Step = 20;

    /// <summary>Pictures lean out of their counters so far.</summary>
    const float Margin = 16;

    /// <summary>The free place that is nearest to the top, and there to the middle.</summary>
    /// <param name="part">What comes. Its place counts from the middle of the top edge.</param>
    /// <param name="below">The screen over which it comes.</param>
    /// <param name="others">What else lies there.</param>
    public static Vector2 Find(UIRect part, UIScreen? below, IEnumerable<UIComponent> others)
    {
        var canvas = TooltipOverlayCanvas.Instance.Rect;
        // Others may have got their places in this very frame.
        canvas.LayoutNow();
        var (size, screen) = (part.Size + new Vector2(2 * Margin), canvas.Local);
        List<RectF> taken = [.. others.Select(other => other.Rect.In(canvas).Grow(Margin))];
        if (below != null)
        {
            foreach (var sight in below.Object.AllBelow<KeptClear>())
                taken.Add(GetPlace(sight.Object));
            foreach (var counter in below.Object.AllBelow<ICounter>())
                taken.Add(GetPlace(((Component)counter).Object));
        }
        // The counters of the main screen take two rows in narrow windows.
        float top = ScreenController.Instance.IsWorldBlurred ? 0 : MainScreen.IsNarrow ? 190 : 108;
        for (float y = top; y < screen.Height / 2; y += Step)
            for (float x = 0; x <= (screen.Width - size.X) / 2; x += Step)
                foreach (float side in (ReadOnlySpan<float>)[-x, x])
                    if (!taken.Exists(new RectF(screen.Center.X + side - size.X / 2, screen.Top - y - size.Y, size.X, size.Y).Overlaps))
                        return new(side, -y - size.Y / 2);
        return new(0, -top - size.Y / 2);

        // The screen may be on its way.
        RectF GetPlace(SceneObject sight) => sight.GetAbove<WindowMotion>()?.GetRectAtRest(sight.Rect, canvas) ?? sight.Rect.In(canvas);
    }
}
