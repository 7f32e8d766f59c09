namespace Corvane.Bake.Sounds;

/// <summary>A tone that a mouth or a hollow body makes stand out.</summary>
readonly record struct Formant(double Hertz, double Width, double Level);

/// <summary>Rings along with a sound at the pitch of a formant.</summary>
struct Resonance
{
    double _in, _last, _before, _lastOut, _beforeOut;

    public void Tune(Formant formant)
    {
        double keep = Math.Exp(-Math.PI * formant.Width / Track.Rate), turn = Math.Tau * formant.Hertz / Track.Rate;
        (_last, _before) = (2 * keep * Math.Cos(turn), -keep * keep);
        // As loud as its level at every pitch.
        _in = (1 - keep) * 2 * Math.Sin(turn) * formant.Level;
    }

    public double Next(double value)
    {
        double sum = value * _in + _last * _lastOut + _before * _beforeOut;
        (_lastOut, _beforeOut) = (sum, _lastOut);
        return sum;
    }
}

/// <summary>Rustling, rushing, and the voices of animals.</summary>
static class Noises
{
    /// <summary>Pitch and mouth move slowly: they are asked once for so many samples.</summary>
    const int Block = 32;

    /// <summary>Up and down again over the whole length.</summary>
    public static double Hump(double time) => Math.Sin(Math.PI * Math.Clamp(time, 0, 1));

    /// <summary>From 0 to 1, without a corner at either end.</summary>
    public static double Soft(double time)
    {
        time = Math.Clamp(time, 0, 1);
        return time * time * (3 - 2 * time);
    }

    public static double Between(double from, double to, double time) => from + (to - from) * Math.Clamp(time, 0, 1);

    /// <summary>Loud at once, then gone: higher is shorter.</summary>
    public static Func<double, double> Burst(double speed) => time => Math.Min(1, time * 25) * Math.Pow(1 - time, speed);

    /// <summary>A soft line through points of time and value.</summary>
    public static double Curve(double time, params ReadOnlySpan<(double Time, double Value)> points)
    {
        for (int i = 1; i < points.Length; i++)
            if (time <= points[i].Time)
                return Between(points[i - 1].Value, points[i].Value, Soft((time - points[i - 1].Time) / (points[i].Time - points[i - 1].Time)));
        return points[^1].Value;
    }

    /// <summary>Noise of which only a band is heard.</summary>
    /// <param name="loudness">From 0 to 1 over the length, and so is the pitch's time.</param>
    /// <param name="sharpness">Higher whistles, lower hisses.</param>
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
            // A second time, or much of the hiss would stay.
            softBand += speed * (band / sharpness - softLow - softBand / sharpness);
            softLow += speed * softBand;
            sound[i] = (float)(softBand * level * loudness(time));
        }
        track.Add(at, sound, pan);
    }

    /// <summary>An animal's voice: buzzing cords, shaped by a mouth that moves.</summary>
    /// <param name="breath">How much air is heard.</param>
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
            // Open for a while, then closed at once: the sharp edge is what mouths shape.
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

    /// <summary>Lets a hollow body sound with it.</summary>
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
