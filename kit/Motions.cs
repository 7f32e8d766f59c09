namespace Corvane.Kit;

/// <summary>How things move. No movement blocks a tap, and all go on while the game's clock stands still.</summary>
public static class Motions
{
    /// <summary>Seconds from one hop to the next.</summary>
    const float HopPeriod = 4;

    /// <summary>A panel slides up from the edge of the screen.</summary>
    public static Tween SlideUp(this UIComponent panel) =>
        panel.Animate(-panel.Rect.Height - 60, 0, .24f, y => panel.Rect.Shift = new(0, y), Ease.OutCubic).InRealTime();

    /// <summary>And back, from wherever it is.</summary>
    public static Tween SlideDown(this UIComponent panel) =>
        panel.Animate(panel.Rect.Shift.Y, -panel.Rect.Height - 60, .14f, y => panel.Rect.Shift = new(0, y), Ease.InQuad).InRealTime();

    /// <summary>Not possible.</summary>
    public static Tween Refuse(this UIComponent thing) => thing.Object.Shake(new(8, 0, 0), .24f, swings: 3).InRealTime();

    /// <summary>A pin that waits for a tap.</summary>
    public static Tween Bob(this UIComponent pin) =>
        pin.Animate(0, 6, .8f, y => pin.Rect.Shift = new(0, y), Ease.InOutSine).Repeat(backAndForth: true);

    /// <summary>A quest that is done hops now and then.</summary>
    public static Tween Hop(this UIComponent thing) =>
        thing.Animate(0, HopPeriod, HopPeriod, time => Hop(thing, time), Ease.Linear).Repeat();

    /// <summary>The same for an animator.</summary>
    public static Clip<UIComponent> Hopping { get; } = new(HopPeriod, static (thing, moment) => Hop(thing, moment * HopPeriod));

    /// <summary>The same for several things, of which only one moves at a time.</summary>
    /// <param name="thing">One of them.</param>
    /// <param name="turn">Its place among them. There are eight.</param>
    public static Tween HopInTurn(this UIComponent thing, int turn) =>
        thing.Animate(0, HopPeriod, HopPeriod, _ => Hop(thing, (float)((App.Clock.Now + turn * .5) % HopPeriod)), Ease.Linear).Repeat();

    /// <summary>Something to celebrate jumps out.</summary>
    public static Tween Pop(this UIComponent thing)
    {
        thing.Object.Scale = Vector3.Zero;
        return thing.Object.ScaleTo(1, .45f, Ease.OutBack).InRealTime();
    }

    /// <summary>A counter that got something.</summary>
    public static Tween Pulse(this UIComponent counter) => counter.Animate(0, 1, .3f, time => counter.Object.Scale = new(1 + .12f * MathF.Sin(time * MathF.PI)), Ease.Linear).InRealTime();

    static void Hop(UIComponent thing, float time) => thing.Rect.Shift = new(0, time < .4f ? 18 * MathF.Sin(time / .4f * MathF.PI) : 0);
}
