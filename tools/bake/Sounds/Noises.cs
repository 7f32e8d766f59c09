namespace Corvane.Bake.Sounds;

/// <summary>A range of pitches that a mouth or a hollow body amplifies.</summary>
/// <param name="Hertz">The middle of the range.</param>
/// <param name="Width">The width of the range, in hertz.</param>
/// <param name="Level">How much the range is amplified.</param>
readonly record struct Formant(double Hertz, double Width, double Level);

/// <summary>A filter that amplifies one <see cref="Formant"/>.</summary>
struct Resonance
{
    double _in, _last, _before, _lastOut, _beforeOut;

    public void Tune(Formant formant)
    {
        double keep = Math.Exp(-Math.PI * formant.Width / Track.Rate), turn = Math.Tau * formant.Hertz / Track.Rate;
        (_last, _before) = (2 * keep * Math.Cos(turn), -keep * keep);
        // This factor makes formants with the same level equally loud at every pitch.
        _in = (1 - keep) * 2 * Math.Sin(turn) * formant.Level;
    }

    public double Next(double value)
    {
        double sum = value * _in + _last * _lastOut + _before * _beforeOut;
        (_lastOut, _beforeOut) = (sum, _lastOut);
        return sum;
    }
}

/// <summary>Creates noises and the voices of animals and people. Functions of time get the share of the sound's length that has passed, from 0 to 1.</summary>
static class Noises
{
    /// <summary>The number of samples between two updates of the pitch and the formants. They change so slowly that the steps aren't audible.</summary>
    const int Block = 32;

    /// <summary>Returns a value that rises from 0 to 1 and falls back to 0, while the time goes from 0 to 1.</summary>
    public static double Hump(double time) => Math.Sin(Math.PI * Math.Clamp(time, 0, 1));

    /// <summary>Returns a value that rises from 0 to 1 with the time, slowly at the start and the end.</summary>
    public static double Soft(double time)
    {
        time = Math.Clamp(time, 0, 1);
        return time * time * (3 - 2 * time);
    }

    public static double Between(double from, double to, double time) => from + (to - from) * Math.Clamp(time, 0, 1);

    /// <summary>Returns the loudness of a short noise as a function of time. It peaks almost immediately, and fades out faster with a higher speed.</summary>
    public static Func<double, double> Burst(double speed) => time => Math.Min(1, time * 25) * Math.Pow(1 - time, speed);

    /// <summary>Returns the value of a smooth curve through the given points.</summary>
    public static double Curve(double time, params ReadOnlySpan<(double Time, double Value)> points)
    {
        for (int i = 1; i < points.Length; i++)
            if (time <= points[i].Time)
                return Between(points[i - 1].Value, points[i].Value, Soft((time - points[i - 1].Time) / (points[i].Time - points[i - 1].Time)));
        return points[^1].Value;
    }

    /// <summary>Adds noise that is limited to a range of pitches.</summary>
    /// <param name="level">The maximum loudness.</param>
    /// <param name="loudness">Returns the loudness at a moment, as a share of the maximum.</param>
    /// <param name="hertz">Returns the middle of the range at a moment.</param>
    /// <param name="sharpness">How narrow the range is. High values sound like whistling, low ones like hissing.</param>
    /// <param name="pan">The position in the stereo sound, from -1 (left) to 1 (right).</param>
    public static void Noise(this Track track, double at, double length, double level, Func<double, double> loudness,
        Func<double, double> hertz, double sharpness = 2, double pan = 0)
    {
        var sound = new float[Track.Samples(length)];
        double low = 0, band = 0, softLow = 0, softBand = 0, speed = 0;
        for (int i = 0; i < sound.Length; i++)
        {
            double time = i / (double)sound.Length;
            if (i % Block == 0)
                speed = 2 * Math.Sin(Math.PI * Math.Min(.16, hertz(time) / Track.Rate));
            band += speed * (track.Random.NextDouble() * 2 - 1 - low - band / sharpness);
            low += speed * band;
            // The filter is applied twice, because a single one would leave too much hiss.
            softBand += speed * (band / sharpness - softLow - softBand / sharpness);
            softLow += speed * softBand;
            sound[i] = (float)(softBand * level * loudness(time));
        }
        track.Add(at, sound, pan);
    }

    /// <summary>Adds a voice: the buzzing of vocal cords, shaped by a mouth that moves.</summary>
    /// <param name="level">The maximum loudness.</param>
    /// <param name="hertz">Returns the pitch at a moment.</param>
    /// <param name="mouth">Returns the shape of the mouth at a moment, as the ranges that it amplifies.</param>
    /// <param name="loudness">Returns the loudness at a moment, as a share of the maximum.</param>
    /// <param name="breath">The loudness of the air.</param>
    /// <param name="pan">The position in the stereo sound, from -1 (left) to 1 (right).</param>
    public static void Voice(this Track track, double at, double length, double level,
        Func<double, double> hertz, Func<double, Formant[]> mouth, Func<double, double> loudness, double breath = .05, double pan = 0)
    {
        var sound = new float[Track.Samples(length)];
        var resonances = new Resonance[mouth(0).Length];
        double phase = 0, lastCords = 0, speed = 0;
        for (int i = 0; i < sound.Length; i++)
        {
            double time = i / (double)sound.Length;
            if (i % Block == 0)
            {
                speed = hertz(time) / Track.Rate;
                var formants = mouth(time);
                for (int k = 0; k < formants.Length; k++)
                    resonances[k].Tune(formants[k]);
            }
            phase = (phase + speed) % 1;
            // The vocal cords open and close suddenly in each vibration. This adds high tones, some of which the mouth then amplifies.
            double cords = (phase < .6 ? Math.Sin(phase / .6 * Math.PI) : 0) - .38 + (track.Random.NextDouble() - .5) * breath;
            double source = cords * .02 + (cords - lastCords) * 6;
            lastCords = cords;
            double sum = 0;
            for (int k = 0; k < resonances.Length; k++)
                sum += resonances[k].Next(source);
            sound[i] = (float)(sum * level * loudness(time));
        }
        track.Add(at, sound, pan);
    }

    /// <summary>Amplifies some ranges of a sound, as the hollow body of an instrument does.</summary>
    public static void Resonate(this float[] sound, Formant[] body)
    {
        var resonances = new Resonance[body.Length];
        for (int k = 0; k < body.Length; k++)
            resonances[k].Tune(body[k]);
        for (int i = 0; i < sound.Length; i++)
        {
            double sum = sound[i];
            for (int k = 0; k < resonances.Length; k++)
                sum += resonances[k].Next(sound[i]);
            sound[i] = (float)sum;
        }
    }
}
