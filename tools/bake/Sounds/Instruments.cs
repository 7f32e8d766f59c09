namespace Corvane.Bake.Sounds;

/// <summary>One of the tones that together make up the sound of a struck object.</summary>
/// <param name="Ratio">The pitch, relative to that of the whole sound.</param>
/// <param name="Level">The loudness.</param>
/// <param name="Decay">The time in which the loudness falls to about a third, in seconds.</param>
readonly record struct Partial(double Ratio, double Level, double Decay);

/// <summary>The sounds of struck objects of wood, metal or glass. Some contain two tones with almost the same pitch, which makes them waver.</summary>
static class Instruments
{
    public static readonly Partial[]
        Marimba = [new(1, 1, .32), new(3.93, .16, .07), new(9.6, .04, .02)],
        Kalimba = [new(1, 1, .75), new(1.003, .2, .9), new(2, .1, .3), new(5.4, .09, .05), new(8.2, .02, .03)],
        Vibraphone = [new(1, .8, 1.5), new(1.0035, .35, 1.5), new(4, .12, .4), new(10.1, .02, .05)],
        Celesta = [new(1, 1, .9), new(1.002, .25, 1), new(2, .18, .5), new(4.02, .1, .2), new(6.8, .03, .05)],
        Bell = [new(.5, .25, 1.1), new(1, .7, .9), new(1.19, .25, .7), new(2.01, .3, .5), new(2.76, .14, .3), new(4.1, .05, .12)],
        Coin = [new(1, .8, .09), new(1.48, .45, .07), new(2.61, .14, .04)],
        Glass = [new(1, 1, .3), new(2.32, .25, .14), new(4.25, .06, .06)],
        Wood = [new(1, 1, .03), new(1.63, .55, .022), new(2.74, .3, .014), new(4.1, .12, .008)],
        Board = [new(1, 1, .055), new(2.12, .4, .03), new(3.4, .25, .018)],
        Skin = [new(1, 1, .09), new(1.59, .4, .05), new(2.14, .2, .03)],
        Drop = [new(1, 1, .05)];

    /// <summary>Adds a struck tone.</summary>
    /// <param name="level">The loudness, relative to the other sounds of the track.</param>
    /// <param name="partials">The tones that make up the sound.</param>
    /// <param name="attack">The time until the tone is at its loudest, in seconds: 0.001 for a hard stick, 0.004 for a soft one.</param>
    /// <param name="pan">The position in the stereo sound, from -1 (left) to 1 (right).</param>
    /// <param name="glide">The number of semitones by which the pitch changes during the tone.</param>
    /// <param name="length">The duration, in seconds. 0 lets the tone fade away on its own.</param>
    public static void Tone(this Track track, double at, double hertz, double level, Partial[] partials,
        double attack = .003, double pan = 0, double glide = 0, double length = 0)
    {
        const int block = 32;
        double seconds = length > 0 ? length : partials.Max(partial => partial.Decay) * 6;
        var sound = new float[Track.Samples(seconds)];
        foreach (var partial in partials.Where(partial => partial.Ratio * hertz < Track.Rate / 2.5))
        {
            var (sin, cos, loudness) = (0.0, 1.0, partial.Level * level);
            double fade = Math.Exp(-1 / (partial.Decay * Track.Rate));
            for (int i = 0; i < sound.Length; i += block)
            {
                // The pitch changes slowly, so the sine is calculated only once for each block of samples. Within a block, rotating a vector is faster.
                double bend = glide == 0 ? 1 : Math.Pow(2, glide * i / sound.Length / 12);
                var (turnSin, turnCos) = Math.SinCos(hertz * bend * partial.Ratio / Track.Rate * Math.Tau);
                for (int k = i; k < Math.Min(i + block, sound.Length); k++)
                {
                    sound[k] += (float)(sin * loudness);
                    (sin, cos) = (sin * turnCos + cos * turnSin, cos * turnCos - sin * turnSin);
                    loudness *= fade;
                }
            }
        }
        for (int i = 0; i < sound.Length; i++)
        {
            double time = i / (double)Track.Rate;
            sound[i] *= (float)(Math.Min(1, time / attack) * Math.Min(1, (seconds - time) / (seconds * .25)));
        }
        track.Add(at, sound, pan);
    }
}
