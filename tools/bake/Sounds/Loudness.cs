namespace Corvane.Bake.Sounds;

/// <summary>Measures how loud people perceive a sound, in LUFS, the unit of broadcasters. Low tones count less than high ones.</summary>
static class Loudness
{
    const double Step = .1, Moment = .4, Silence = -70;

    /// <summary>Returns the loudness of overlapping sections, in LUFS. Each section is 0.4 seconds long.</summary>
    public static List<double> Measure(float[] left, float[] right)
    {
        int step = Track.Samples(Step), steps = (int)Math.Round(Moment / Step);
        var power = new double[left.Length / step + steps];
        foreach (float[] side in (ReadOnlySpan<float[]>)[left, right])
        {
            Filter head = Head(), low = WithoutLow();
            for (int i = 0; i < side.Length; i++)
            {
                double value = low.Next(head.Next(side[i]));
                power[i / step] += value * value / step;
            }
        }
        return [.. Enumerable.Range(0, power.Length - steps + 1).Select(start =>
            -.691 + 10 * Math.Log10(power.AsSpan(start, steps).ToArray().Average() + 1e-9))];
    }

    /// <summary>Returns the loudness of the whole sound without its pauses, in LUFS.</summary>
    public static double Average(float[] left, float[] right)
    {
        var moments = Measure(left, right).Where(moment => moment > Silence).ToList();
        double all = Mean(moments);
        return Mean(moments.Where(moment => moment > all - 10));
    }

    static double Mean(IEnumerable<double> moments) => 10 * Math.Log10(moments.Average(moment => Math.Pow(10, moment / 10)));

    /// <summary>Creates a filter that amplifies high tones, as a listener's head does.</summary>
    static Filter Head()
    {
        const double gain = 1.5849, middle = 1.2587, sharpness = .7072;
        double k = Math.Tan(Math.PI * 1682 / Track.Rate), whole = 1 + k / sharpness + k * k;
        return new((gain + middle * k / sharpness + k * k) / whole, 2 * (k * k - gain) / whole, (gain - middle * k / sharpness + k * k) / whole,
            2 * (k * k - 1) / whole, (1 - k / sharpness + k * k) / whole);
    }

    static Filter WithoutLow()
    {
        const double sharpness = .5003;
        double k = Math.Tan(Math.PI * 38.1 / Track.Rate), whole = 1 + k / sharpness + k * k;
        return new(1, -2, 1, 2 * (k * k - 1) / whole, (1 - k / sharpness + k * k) / whole);
    }

    /// <summary>A biquad filter, defined by the coefficients of the current input, the last two inputs and the last two outputs.</summary>
    struct Filter(double now, double last, double before, double lastOut, double beforeOut)
    {
        double _last, _before;

        public double Next(double value)
        {
            double sum = now * value + _last;
            _last = last * value - lastOut * sum + _before;
            _before = before * value - beforeOut * sum;
            return sum;
        }
    }
}
