namespace Engine;

public static class EaseExtensions
{
    /// <summary>How strongly the "back" eases move beyond their start and end.</summary>
    const float Overshoot = 1.70158f;

    /// <summary>The number of peaks in a "flash" ease. The last peak is its end.</summary>
    const int Flashes = 3;

    /// <summary>Returns how much of a movement is done after a share of its time, from 0 to 1. "Back" and "elastic" eases leave this range midway.</summary>
    /// <remarks>An "out" curve is the reversed "in" curve, and an "in-out" curve consists of both. Each "flash" curve has its own formula.</remarks>
    public static float At(this Ease ease, float progress)
    {
        float p = Math.Clamp(progress, 0, 1);
        if (p is 0 or 1)
            return p;
        return ease switch
        {
            Ease.Linear => p,
            Ease.Unset => Out(Ease.InQuad, p),
            Ease.Flash or Ease.InFlash or Ease.OutFlash or Ease.InOutFlash => Flash(ease, p),
            _ => (((int)ease - (int)Ease.InSine) % 3) switch
            {
                0 => In(ease, p),
                1 => Out(ease - 1, p),
                _ => p < .5f ? In(ease - 2, 2 * p) / 2 : .5f + Out(ease - 2, 2 * p - 1) / 2,
            },
        };
    }

    static float Out(Ease inwards, float p) => 1 - In(inwards, 1 - p);

    static float In(Ease ease, float p) => ease switch
    {
        Ease.InSine => 1 - MathF.Cos(p * MathF.PI / 2),
        Ease.InQuad => p * p,
        Ease.InCubic => p * p * p,
        Ease.InQuart => p * p * p * p,
        Ease.InQuint => p * p * p * p * p,
        // The power goes from 1 to 1,024, so it is scaled to the range from 0 to 1.
        Ease.InExpo => (MathF.Pow(2, 10 * p) - 1) / 1023,
        Ease.InCirc => 1 - MathF.Sqrt(1 - p * p),
        Ease.InElastic => -MathF.Pow(2, 10 * (p - 1)) * MathF.Sin((p - 1.075f) * MathF.Tau / .3f),
        Ease.InBack => p * p * ((Overshoot + 1) * p - Overshoot),
        Ease.InBounce => 1 - Bounce(1 - p),
        _ => throw new ArgumentOutOfRangeException(nameof(ease), ease, null),
    };

    /// <summary>Returns a value that goes from 0 to 1 like a ball that falls to the ground and bounces back, lower each time.</summary>
    static float Bounce(float p)
    {
        const float steepness = 7.5625f, unit = 1 / 2.75f;
        var (middle, height) = p switch
        {
            < unit => (0, 0),
            < 2 * unit => (1.5f * unit, .75f),
            < 2.5f * unit => (2.25f * unit, .9375f),
            _ => (2.625f * unit, .984375f),
        };
        return steepness * (p - middle) * (p - middle) + height;
    }

    static float Flash(Ease ease, float p)
    {
        float stroke = p * (2 * Flashes - 1);
        float wave = 1 - MathF.Abs(stroke % 2 - 1);
        return ease switch
        {
            Ease.InFlash => wave * p,
            Ease.OutFlash => 1 - (1 - wave) * (1 - p),
            Ease.InOutFlash => p < .5f ? wave * 2 * p : 1 - (1 - wave) * 2 * (1 - p),
            _ => wave,
        };
    }
}
