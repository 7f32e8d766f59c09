namespace Corvane.Kit;

/// <summary>How things move. No movement blocks a tap, and all go on while the game's clock stands still.</summary>
public static class Motions
{
    /// <summary>A window comes up.</summary>
    public static Tween Open(UIComponent window, CanvasGroup group) => window.Animate(0, 1, .26f, progress =>
    {
        window.Object.Scale = new Vector3(.92f + .08f * progress);
        window.Rect.Shift = new(0, 40 * (progress - 1));
        group.Alpha = Math.Clamp(progress * 2, 0, 1);
    }, Ease.OutBack).InRealTime();

    public static Tween Close(UIComponent window, CanvasGroup group) => window.Animate(0, 1, .14f, progress =>
    {
        window.Object.Scale = new Vector3(1 - .05f * progress);
        group.Alpha = 1 - progress;
    }, Ease.InQuad).InRealTime();

    /// <summary>A panel slides up from the edge of the screen.</summary>
    public static Tween SlideUp(this UIComponent panel) =>
        panel.Animate(-panel.Rect.Height - 60, 0, .24f, y => panel.Rect.Shift = new(0, y), Ease.OutCubic).InRealTime();

    /// <summary>Not possible.</summary>
    public static Tween Refuse(this UIComponent thing) => thing.Object.Shake(new(8, 0, 0), .24f, swings: 3).InRealTime();

    /// <summary>A pin that waits for a tap.</summary>
    public static Tween Bob(this UIComponent pin) =>
        pin.Animate(0, 6, .8f, y => pin.Rect.Shift = new(0, y), Ease.InOutSine).Repeat(backAndForth: true);

    /// <summary>A counter that got something.</summary>
    public static Tween Pulse(this UIComponent counter) => counter.Object.PunchScale(new(.12f), .3f, swings: 1).InRealTime();
}
