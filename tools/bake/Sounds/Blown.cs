namespace Corvane.Bake.Sounds;

/// <summary>An instrument that sounds for as long as air, a bow or a hand drives it.</summary>
/// <param name="Harmonics">Levels of its tones, each a whole number times as high as the first, when it is loud.</param>
/// <param name="Attack">Seconds until it is loud.</param>
/// <param name="Release">Seconds until it is silent again.</param>
/// <param name="Breath">How much air is heard.</param>
/// <param name="Vibrato">How far the pitch sways once a tone stands; 0.003 is gentle.</param>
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
    /// <summary>How much later the higher tones come than the lower, as with every instrument that begins softly.</summary>
    const double Bloom = .35;

    /// <param name="glide">Half tones that the pitch moves on the way.</param>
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
                // Each harmonic follows from the two before it.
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
