namespace Corvane.Gui.Shell;

// Shows rewards that come from a screen. Their icons appear in front of it, at the position from which they come.
public static partial class DropSystem
{
    /// <summary>The distance of waiting icons from their source, in UI units.</summary>
    const float ScreenRadius = 150;

    /// <summary>Shows rewards that come from a position on a screen. They find their counters themselves.</summary>
    /// <param name="to">The source: the position at which the icons appear, in screen pixels.</param>
    /// <param name="canvas">The component that contains the icons: the screen, or <see cref="TooltipOverlayCanvas"/> if the screen may close earlier.</param>
    /// <param name="options">The appearance of the icons, or null for the default. Their scale is always fixed, as screens don't zoom like the world.</param>
    /// <param name="skipWaiting">Whether the icons fly to the counters immediately. If so, <paramref name="waitDelay"/> has no effect.</param>
    /// <param name="waitDelay">The time for which the icons wait beside the source before that, in seconds. A click sends them off earlier.</param>
    public static void Drop(
        IEnumerable<ItemStack> stacks, Vector2 to, UIComponent canvas, bool skipWaiting = false, float waitDelay = DefaultWait,
        DropViewOptions? options = null) => DropAsync(stacks, to, canvas, skipWaiting, waitDelay, options).Forget();

    /// <summary>Does the same as <c>Drop</c>, and completes when the last reward has reached its counter.</summary>
    public static Task DropAsync(
        IEnumerable<ItemStack> stacks, Vector2 to, UIComponent canvas, bool skipWaiting = false, float waitDelay = DefaultWait, DropViewOptions? options = null)
    {
        var source = canvas.Rect.FromScreen(to);
        var look = (options ?? new()) with { FixedScale = true };
        return Start(stacks, (stack, index) => new RewardFlight(stack, canvas, look)
            .Run(delay: index * Interval, wait: skipWaiting ? null : waitDelay, moveToSource: icon => icon.Rect.Position = source, FanOut));

        // The icons wait to the lower right of the source, in random directions between right (90 degrees) and down (180).
        Task FanOut(DropItemView icon) =>
            icon.ScreenMove(source + MathUtils.ToVector2(Random.Shared.Next(90, 180)) * ScreenRadius, bulge: Vector2.UnitY * ScreenRadius, Duration);
    }
}
