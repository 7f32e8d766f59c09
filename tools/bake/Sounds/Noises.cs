namespace Corvane.Bake.Sounds;

/// <summary>Rustling, rushing, and the voices of animals.</summary>
static class Noises
{
    /// <summary>Up and down again over the whole length.</summary>
    public static double Hump(double time) => Math.Sin(Math.PI * Math.Clamp(time, 0, 1));

    public static double Between(double from, double to, double time) => from + (to - from) * Math.Clamp(time, 0, 1);

    /// <summary>A soft line through points of time and value.</summary>
    public static double Curve(double time, params ReadOnlySpan<(double Time, double Value)> points)
    {
        for (int i = 1; i < points.Length; i++)
        {
            if (time > points[i].Time)
                continue;
            double part = (time - points[i - 1].Time) / (points[i].Time - points[i - 1].Time);
            return Between(points[i - 1].Value, points[i].Value, part * part * (3 - 2 * part));
        }
        return points[^1].Value;
    }

    /// <summary>Noise of which only a band is heard.</summary>
    /// <param name="loudness">From 0 to 1 over the length, and so is the pitch's time.</param>
    /// <param name="sharpness">Higher whistles, lower hisses.</param>
    public static void Noise(this Track track, double at, double length, double level, Func<double, double> loudness,
        Func<double, double> hertz, double sharpness = 2, double pan = 0)
    {
        int start = Track.Samples(at), count = Track.Samples(length);
        double low = 0, band = 0;
        for (int i = 0; i < count; i++)
        {
            double time = i / (double)count, speed = 2 * Math.Sin(Math.PI * Math.Min(.16, hertz(time) / Track.Rate));
            double high = track.Random.NextDouble() * 2 - 1 - low - band / sharpness;
            band += speed * high;
            low += speed * band;
            track.Add(start + i, band * level * loudness(time), pan);
        }
    }

    /// <summary>What a mouth does to a voice: it makes a few tones stand out.</summary>
    public readonly record struct Formant(double Hertz, double Width, double Level);

    /// <summary>An animal's voice: buzzing cords, shaped by a mouth that moves.</summary>
    /// <param name="breath">How much air is heard.</param>
    public static void Voice(this Track track, double at, double length, double level,
        Func<double, double> hertz, Func<double, Formant[]> mouth, Func<double, double> loudness, double breath = .05)
    {
        int start = Track.Samples(at), count = Track.Samples(length);
        var state = new (double Last, double Before)[8];
        double phase = 0, lastCords = 0;
        for (int i = 0; i < count; i++)
        {
            double time = i / (double)count;
            phase = (phase + hertz(time) / Track.Rate) % 1;
            // Open for a while, then closed at once: the sharp edge is what mouths shape.
            double cords = (phase < .6 ? Math.Sin(phase / .6 * Math.PI) : 0) - .38 + (track.Random.NextDouble() - .5) * breath;
            double source = cords * .15 + (cords - lastCords) * 6;
            lastCords = cords;
            double sum = 0;
            var formants = mouth(time);
            for (int k = 0; k < formants.Length; k++)
            {
                double keep = Math.Exp(-Math.PI * formants[k].Width / Track.Rate);
                double value = source * (1 - keep) + 2 * keep * Math.Cos(Math.Tau * formants[k].Hertz / Track.Rate) * state[k].Last - keep * keep * state[k].Before;
                state[k] = (value, state[k].Last);
                sum += value * formants[k].Level;
            }
            track.Add(start + i, sum * level * loudness(time));
        }
    }
}
