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

    /// <summary>The same for several things, of which only one moves at a time.</summary>
    /// <param name="thing">One of them.</param>
    /// <param name="turn">Its place among them. There are eight.</param>
    public static Tween HopInTurn(this UIComponent thing, int turn) =>
        thing.Animate(0, HopPeriod, HopPeriod, _ => Hop(thing, (float)((App.Clock.Now + turn * .5) % HopPeriod)), Ease.Linear).Repeat();

    /// <summary>A hand that shows where to tap.</summary>
    /// <param name="hand">What moves.</param>
    /// <param name="finger">Its direction.</param>
    public static Tween Tap(this UIComponent hand, Vector2 finger) =>
        hand.Animate(0, 1, .9f, time => hand.Rect.Shift = finger * (24 * MathF.Sin(time * MathF.PI)), Ease.Linear).InRealTime().Repeat();

    /// <summary>Something to celebrate jumps out.</summary>
    public static Tween Pop(this UIComponent thing)
    {
        thing.Object.Scale = Vector3.Zero;
        return thing.Object.ScaleTo(1, .45f, Ease.OutBack).InRealTime();
    }

    /// <summary>A counter that got something.</summary>
    public static Tween Pulse(this UIComponent counter) => counter.Animate(0, 1, .3f, time => counter.Object.Scale = new(1 + .12f * MathF.Sin(time * MathF.PI)), Ease.Linear).InRealTime();

    /// <summary>Up to eight pictures fly in an arc to where they are counted.</summary>
    /// <param name="layer">Over everything that they cross.</param>
    /// <param name="icon">Name of the picture.</param>
    /// <param name="count">How many there are.</param>
    /// <param name="from">Where they start, in the world of the layer.</param>
    /// <param name="counter">Where they go. It swells with each one that arrives.</param>
    /// <returns>Ends with the last one.</returns>
    public static Task Fly(UIComponent layer, string icon, int count, Vector3 from, UIComponent counter)
    {
        var flights = new Task[Math.Clamp(count, 1, 8)];
        for (int i = 0; i < flights.Length; i++)
            flights[i] = FlyOne(layer, Icons.Image(icon, 84), i * .06f, from, counter);
        return Task.WhenAll(flights);
    }

    static async Task FlyOne(UIComponent layer, Image picture, float delay, Vector3 from, UIComponent counter)
    {
        layer.Object.AddChild(picture);
        picture.Object.WorldPosition = from;
        bool arrived = await picture.Animate(0, 1, .6f, progress =>
        {
            if (counter.Alive() == null)
                return;
            var to = counter.Rect.WorldAt(0, .5f);
            // To the side of the straight way, most in the middle of it, and never out of sight.
            var side = new Vector3(from.Y - to.Y, to.X - from.X, 0) * .25f;
            if (Vector3.Dot(side, layer.Rect.WorldAt(.5f, .5f) - (from + to) / 2) < 0)
                side = -side;
            picture.Object.WorldPosition = Vector3.Lerp(from, to, progress) + side * MathF.Sin(progress * MathF.PI);
        }, Ease.InOutQuad).InRealTime().After(delay).Ended;
        picture.DestroyObject();
        if (arrived)
            counter.Alive()?.Pulse();
    }

    static void Hop(UIComponent thing, float time) => thing.Rect.Shift = new(0, time < .4f ? 18 * MathF.Sin(time / .4f * MathF.PI) : 0);
}
