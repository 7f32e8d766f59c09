namespace Corvane.Bake.Sounds;

/// <summary>An instrument that sounds for as long as it is blown, bowed or pumped.</summary>
/// <param name="Harmonics">The loudness of each harmonic when the tone is at its loudest.</param>
/// <param name="Attack">The time until the tone is at its loudest, in seconds.</param>
/// <param name="Release">The time in which the tone fades out, in seconds.</param>
/// <param name="Breath">The loudness of the air.</param>
/// <param name="Vibrato">How far the pitch of a long tone varies, as a share of the pitch. 0.003 is gentle.</param>
sealed record Blown(double[] Harmonics, double Attack, double Release, double Breath = 0, double Vibrato = 0)
{
    public static readonly Blown
        Clarinet = new([1, .06, .5, .09, .24, .1, .12, .07, .05, .03], .045, .07, .007, .0022),
        Flute = new([1, .3, .1, .04, .015], .06, .09, .05, .0045),
        Accordion = new([.8, .62, .5, .42, .3, .24, .17, .12, .09, .06, .04, .03], .05, .06, 0, .0006),
        Strings = new([1, .5, .3, .2, .12, .08, .05, .03], .55, .7, .01, .0025),
        Brass = new([.75, 1, .72, .5, .32, .2, .12, .07, .04], .035, .09, .006, .002),
        Horn = new([.6, .8, 1, .8, .6, .5, .35, .25, .2, .14, .1, .07], .09, .25, .02),
        Whistle = new([1, .08], .012, .03, .03);
}

static class BlownPipes
{
    /// <summary>How much more slowly each harmonic becomes loud than the one below it. With 0, all start together.</summary>
    const double Bloom = .35;

    /// <summary>Adds a tone of an instrument.</summary>
    /// <param name="at">The start of the tone, in seconds.</param>
    /// <param name="length">The duration without the fade-out, in seconds.</param>
    /// <param name="level">The loudness, relative to the other sounds of the track.</param>
    /// <param name="pan">The position in the stereo sound, from -1 (left) to 1 (right).</param>
    /// <param name="glide">The number of semitones by which the pitch changes during the tone.</param>
    public static void Blow(this Track track, double at, double hertz, double length, double level, Blown blown, double pan = 0, double glide = 0)
    {
        const int block = 32;
        var sound = new float[Track.Samples(length + blown.Release)];
        int tones = Math.Clamp((int)(9000 / hertz), 1, blown.Harmonics.Length);
        var loudness = new double[tones];
        double phase = track.Any(0, 1) * Math.Tau, air = 0, lastSwell = 0;
        for (int start = 0; start < sound.Length; start += block)
        {
            double time = start / (double)Track.Rate;
            double swell = Noises.Soft(time / blown.Attack) * Noises.Soft((length + blown.Release - time) / blown.Release);
            for (int i = 0; i < tones; i++)
                loudness[i] = blown.Harmonics[i] * Math.Pow(swell, i * Bloom);
            double sway = 1 + blown.Vibrato * Math.Sin(time * Math.Tau * 5.1) * Math.Clamp(time * 2 - .4, 0, 1);
            double speed = hertz * sway * Math.Pow(2, glide * time / length / 12) / Track.Rate * Math.Tau;
            var (turnSin, turnCos) = Math.SinCos(speed);
            var (sin, cos) = Math.SinCos(phase);
            phase += speed * block;
            for (int i = start; i < Math.Min(start + block, sound.Length); i++)
            {
                // The sine of each harmonic follows from those of the two previous ones.
                double value = 0, before = 0, now = sin;
                for (int k = 0; k < tones; k++)
                {
                    value += now * loudness[k];
                    (before, now) = (now, 2 * cos * now - before);
                }
                (sin, cos) = (sin * turnCos + cos * turnSin, cos * turnCos - sin * turnSin);
                air += (track.Random.NextDouble() - .5 - air) * .3;
                double part = (i - start) / (double)block;
                sound[i] = (float)((value + air * blown.Breath * 4) * (lastSwell + (swell - lastSwell) * part) * level);
            }
            lastSwell = swell;
        }
        track.Add(at, sound, pan);
    }
}
