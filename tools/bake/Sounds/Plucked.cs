namespace Corvane.Bake.Sounds;

/// <summary>A plucked instrument.</summary>
/// <param name="Place">The point at which the string is plucked, as a share of its length. Near the end, the sound is sharper.</param>
/// <param name="Finger">How soft the finger is, from 0 to 1.</param>
/// <param name="Dullness">How fast the high tones fade away, from 0 to 0.5.</param>
/// <param name="Ring">The time until the string is silent, in seconds.</param>
/// <param name="Body">The ranges of pitches that the body of the instrument amplifies.</param>
sealed record Plucked(double Place, double Finger, double Dullness, double Ring, Formant[] Body)
{
    public static readonly Plucked
        Guitar = new(.21, .72, .22, 2.6, [new(108, 30, .5), new(212, 40, .8), new(400, 80, .5)]),
        Ukulele = new(.27, .6, .26, .9, [new(260, 60, .9), new(440, 90, .6)]),
        Harp = new(.42, .78, .16, 3.4, [new(180, 60, .5)]),
        Bass = new(.3, .85, .12, 1.9, [new(98, 40, .5), new(190, 60, .7)]);
}

static class PluckedStrings
{
    /// <summary>Adds the tone of a plucked string. A wave runs along the string again and again, and loses some of its high tones each time.</summary>
    /// <param name="level">The loudness, relative to the other sounds of the track.</param>
    /// <param name="pan">The position in the stereo sound, from -1 (left) to 1 (right).</param>
    /// <param name="length">The time until a finger stops the string, in seconds. 0 lets it fade away on its own.</param>
    public static void Pluck(this Track track, double at, double hertz, double level, Plucked plucked, double pan = 0, double length = 0)
    {
        // The filters delay the wave, so the string must be shorter by that amount. Its length is a whole number of samples, and
        // the last filter delays the wave by the remaining fraction.
        double period = Track.Rate / hertz - plucked.Dullness;
        int whole = (int)(period - .5);
        double rest = period - whole, tuning = (1 - rest) / (1 + rest);
        double[] wave = Release(track, plucked, whole);

        double seconds = length > 0 ? Math.Min(length, plucked.Ring) : plucked.Ring;
        var sound = new float[Track.Samples(seconds + .04)];
        double kept = Math.Pow(.001, 1 / (hertz * plucked.Ring)), last = 0, lastDull = 0, lastTuned = 0;
        for (int i = 0, index = 0; i < sound.Length; i++, index = index + 1 == whole ? 0 : index + 1)
        {
            double value = wave[index], dull = value + (last - value) * plucked.Dullness;
            double tuned = tuning * (dull - lastTuned) + lastDull;
            (last, lastDull, lastTuned) = (value, dull, tuned);
            wave[index] = tuned * kept;
            sound[i] = (float)(value * level * Math.Min(1, (sound.Length - i) / (.04 * Track.Rate)));
        }
        sound.Resonate(plucked.Body);
        track.Add(at, sound, pan);
    }

    /// <summary>Returns the shape of the string at the moment when the finger releases it.</summary>
    static double[] Release(Track track, Plucked plucked, int length)
    {
        var wave = new double[length];
        for (int i = 0; i < length; i++)
            wave[i] = (i < length * plucked.Place ? 1 - plucked.Place : -plucked.Place) + track.Any(-.06, .06);
        // A soft finger rounds the corners of the wave. The wave repeats, so a second pass is necessary to make its start fit its end.
        double soft = 0;
        for (int i = 0; i < length * 2; i++)
            wave[i % length] = soft += (wave[i % length] - soft) * (1 - plucked.Finger);
        double middle = wave.Average();
        for (int i = 0; i < length; i++)
            wave[i] -= middle;
        return wave;
    }
}
