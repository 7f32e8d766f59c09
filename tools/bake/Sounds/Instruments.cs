namespace Corvane.Bake.Sounds;

/// <summary>One of the tones that a sound is made of.</summary>
/// <param name="Ratio">Its pitch, measured by the lowest one.</param>
/// <param name="Decay">Seconds until little more than a third is left.</param>
readonly record struct Partial(double Ratio, double Level, double Decay);

/// <summary>Struck, blown and plucked instruments.</summary>
static class Instruments
{
    public static readonly Partial[]
        Marimba = [new(1, 1, .35), new(3.93, .22, .07), new(9.6, .06, .02)],
        Kalimba = [new(1, 1, .7), new(2, .12, .3), new(5.4, .12, .05), new(8.2, .03, .03)],
        Bell = [new(1, .7, .9), new(2.01, .35, .6), new(2.76, .28, .4), new(5.4, .15, .2)],
        Coin = [new(1, .8, .16), new(1.5, .5, .12), new(2.61, .3, .07), new(4.1, .15, .04)],
        Flute = [new(1, 1, 9), new(2, .22, 9), new(3, .06, 9)],
        Brass = [new(1, .5, .5), new(2, .6, .35), new(3, .42, .25), new(4, .25, .18), new(5, .14, .12)],
        Strings = [new(1, 1, 9), new(2, .3, 9), new(3, .12, 9)],
        Bass = [new(1, 1, .8), new(2, .3, .4)],
        Wood = [new(1, 1, .035), new(2.3, .5, .02), new(4.1, .3, .01)],
        Drop = [new(1, 1, .05)];

    /// <param name="attack">Seconds until it is loud.</param>
    /// <param name="glide">Half tones that the pitch moves on the way.</param>
    /// <param name="length">Seconds; 0 lets it ring until nothing is heard.</param>
    /// <param name="vibrato">How far the pitch sways; 0.004 is gentle.</param>
    public static void Tone(this Track track, double at, double hertz, double level, Partial[] partials,
        double attack = .003, double pan = 0, double glide = 0, double length = 0, double vibrato = 0)
    {
        const int block = 32;
        double seconds = length > 0 ? length : partials.Max(partial => partial.Decay) * 6;
        int start = Track.Samples(at), count = Track.Samples(seconds);
        var mix = new double[count];
        foreach (var partial in partials)
        {
            var (sin, cos, loudness) = (0.0, 1.0, partial.Level);
            double fade = Math.Exp(-1 / (partial.Decay * Track.Rate));
            for (int i = 0; i < count; i += block)
            {
                // The pitch moves slowly: one sine a block, and the rest by turning a vector.
                double time = i / (double)Track.Rate;
                double bend = Math.Pow(2, glide * Math.Min(1, time / seconds) / 12) * (1 + vibrato * Math.Sin(time * Math.Tau * 5.5) * Math.Min(1, time * 4));
                var (turnSin, turnCos) = Math.SinCos(hertz * bend * partial.Ratio / Track.Rate * Math.Tau);
                for (int k = i; k < Math.Min(i + block, count); k++)
                {
                    mix[k] += sin * loudness;
                    (sin, cos) = (sin * turnCos + cos * turnSin, cos * turnCos - sin * turnSin);
                    loudness *= fade;
                }
            }
        }
        for (int i = 0; i < count; i++)
        {
            double time = i / (double)Track.Rate;
            track.Add(start + i, mix[i] * level * Math.Min(1, time / attack) * Math.Min(1, (seconds - time) * 60), pan);
        }
    }

    /// <summary>A plucked string: a burst of noise that runs round in a short delay and loses its edge.</summary>
    public static void Pluck(this Track track, double at, double hertz, double level, double pan = 0, double brightness = .32, double length = 2.4)
    {
        double period = Track.Rate / hertz - .38;
        int whole = (int)period;
        double part = period - whole;
        var line = new double[whole + 2];
        double soft = 0;
        for (int i = 0; i < line.Length; i++)
            line[i] = soft += (track.Random.NextDouble() * 2 - 1 - soft) * brightness;
        double middle = line.Average();
        for (int i = 0; i < line.Length; i++)
            line[i] -= middle;

        int start = Track.Samples(at), count = Track.Samples(length);
        double last = 0, keep = Math.Pow(.001, 1 / (hertz * length));
        for (int i = 0; i < count; i++)
        {
            int here = i % line.Length;
            double value = line[(here + 2) % line.Length] * (1 - part) + line[(here + 1) % line.Length] * part;
            line[here] = (value * .62 + last * .38) * keep;
            last = value;
            track.Add(start + i, value * level * Math.Min(1, i / 60.0) * Math.Min(1, (count - i) / 2000.0), pan);
        }
    }
}
