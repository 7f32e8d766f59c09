namespace Corvane.Kit;

/// <summary>Animations that many components use. None of them blocks clicks.</summary>
public static class Motions
{
    /// <summary>The seconds from one jump of <see cref="Hop(UIComponent)"/> to the next, and the duration of a jump.</summary>
    const float HopPeriod = 4, HopTime = .4f;

    /// <summary>The number of components that can jump in turn during one period.</summary>
    const int Turns = 8;

    /// <summary>The same jumps as <see cref="Hop(UIComponent)"/>, as a clip for an animator.</summary>
    public static Clip<UIComponent> Hopping { get; } = new(HopPeriod, static (thing, moment) => ShowHop(thing, moment * HopPeriod));

    /// <summary>Moves a panel up into view, from below the lower edge of the screen. The panel must rest at this edge.</summary>
    public static Tween SlideUp(this UIComponent panel) =>
        panel.Animate(-panel.Rect.Height - 60, 0, .24f, y => panel.Rect.Shift = new(0, y), Ease.OutCubic).InRealTime();

    /// <summary>Moves a panel from its current position down below the lower edge of the screen.</summary>
    public static Tween SlideDown(this UIComponent panel) =>
        panel.Animate(panel.Rect.Shift.Y, -panel.Rect.Height - 60, .14f, y => panel.Rect.Shift = new(0, y), Ease.InQuad).InRealTime();

    /// <summary>Shakes a component to show that something isn't possible.</summary>
    public static Tween Refuse(this UIComponent thing) => thing.Object.Shake(new(8, 0, 0), .24f, swings: 3).InRealTime();

    /// <summary>Moves a component up and down without end, for example a pin that the player can click.</summary>
    public static Tween Bob(this UIComponent pin) =>
        pin.Animate(0, 6, .8f, y => pin.Rect.Shift = new(0, y), Ease.InOutSine).Repeat(backAndForth: true);

    /// <summary>Makes a component jump every four seconds until the tween is killed, to draw attention to it.</summary>
    public static Tween Hop(this UIComponent thing) =>
        thing.Animate(0, HopPeriod, HopPeriod, time => ShowHop(thing, time), Ease.Linear).Repeat();

    /// <summary>Makes a component jump in turn with up to seven others, so that only one of them moves at a time.</summary>
    /// <param name="thing">The component.</param>
    /// <param name="turn">Its position in the order, from 0 to 7.</param>
    public static Tween HopInTurn(this UIComponent thing, int turn)
    {
        return thing.Animate(0, HopPeriod, HopPeriod, _ => ShowHop(thing, Moment()), Ease.Linear).Repeat();

        // The clock determines the moment, not the progress of the tween. So components stay in turn even if they appear at different times.
        float Moment() => (float)((App.Clock.Now + turn * HopPeriod / Turns) % HopPeriod);
    }

    /// <summary>Enlarges a component quickly from nothing to its full size, for example to celebrate a reward.</summary>
    public static Tween Pop(this UIComponent thing)
    {
        thing.Object.Scale = Vector3.Zero;
        return thing.Object.ScaleTo(1, .45f, Ease.OutBack).InRealTime();
    }

    /// <summary>Makes a component larger for a moment, to draw attention to it.</summary>
    public static Tween Pulse(this UIComponent counter) =>
        counter.Animate(0, 1, .3f, time => counter.Object.Scale = new(1 + .12f * MathF.Sin(time * MathF.PI)), Ease.Linear).InRealTime();

    /// <summary>Makes an object grow and shrink once, for example when a reward arrives there. Ends the previous call's animation.</summary>
    /// <param name="thing">The object.</param>
    /// <param name="scale">Its scale before and after the animation.</param>
    public static Tween Punch(this SceneObject thing, float scale = 1)
    {
        // A tween without duration. Unlike setting the scale, it first ends the previous animation.
        thing.ScaleTo(scale, 0).InRealTime();
        return thing.ScaleTo(scale * 1.1f, .1f, Ease.OutQuad).InRealTime().Repeat(2, backAndForth: true);
    }

    /// <summary>Moves a component to its height at a moment of the period. It jumps at the beginning, and rests for the remaining time.</summary>
    static void ShowHop(UIComponent thing, float time) => thing.Rect.Shift = new(0, time < HopTime ? 18 * MathF.Sin(time / HopTime * MathF.PI) : 0);
}
