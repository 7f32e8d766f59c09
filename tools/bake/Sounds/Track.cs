namespace Corvane.Bake.Sounds;

/// <summary>A stretch of sound that instruments add to.</summary>
/// <param name="loops">What rings on past the end comes in again at the start, so that the seam can't be heard.</param>
/// <param name="take">Which of several recordings of the same sound this is, from 0.</param>
sealed class Track(double seconds, bool loops = false, int take = 0)
{
    public const int Rate = 44100;

    /// <summary>Up to here a moment stays as it is; above, it is bent so that none passes the limit.</summary>
    const float Straight = .7f, Limit = .95f;

    /// <summary>A recording ends where it has fallen to this part of its peak, and fades out before.</summary>
    const float Unheard = .015f;

    readonly float[] _left = new float[Samples(seconds)], _right = new float[Samples(seconds)];

    public int Take => take;

    /// <summary>The same at every build.</summary>
    public Random Random { get; } = new(5 + take);

    /// <summary>Hertz of a key on the piano; 69 is the A that orchestras tune to.</summary>
    public static double Hertz(double key) => 440 * Math.Pow(2, (key - 69) / 12);

    public static int Samples(double seconds) => (int)(seconds * Rate);

    /// <summary>Another value each time.</summary>
    public double Any(double from, double to) => from + Random.NextDouble() * (to - from);

    /// <param name="pan">-1 is left, 1 is right.</param>
    public void Add(double at, ReadOnlySpan<float> sound, double pan = 0)
    {
        float left = (float)Math.Sqrt(1 - pan), right = (float)Math.Sqrt(1 + pan);
        int place = Samples(Math.Max(at, 0));
        foreach (float value in sound)
        {
            if (place >= _left.Length)
            {
                if (!loops)
                    return;
                place %= _left.Length;
            }
            _left[place] += value * left;
            _right[place++] += value * right;
        }
    }

    /// <param name="wet">How much of it is heard.</param>
    /// <param name="seconds">Until it has died away.</param>
    public void AddRoom(double wet, double seconds) => new Room(seconds).Fill(_left, _right, wet, loops);

    /// <summary>The finished recording. Half the rate is enough for soft instruments, and takes half the space.</summary>
    /// <param name="loudness">In LUFS: of the loudest moment, or of a tune on average.</param>
    public Recording Finish(double loudness, bool isTune = false)
    {
        double now = isTune ? Loudness.Average(_left, _right) : Loudness.Measure(_left, _right).Max();
        float gain = (float)Math.Pow(10, (loudness - now) / 20);
        int length = loops ? _left.Length : FadeEnd();
        return Record(Halve(_left.AsSpan(0, length)), Halve(_right.AsSpan(0, length)), gain);
    }

    static Recording Record(float[] left, float[] right, float gain)
    {
        short Value(float value)
        {
            float size = MathF.Abs(value * gain);
            if (size > Straight)
                size = Straight + (Limit - Straight) * MathF.Tanh((size - Straight) / (Limit - Straight));
            return (short)MathF.Round(MathF.CopySign(size, value) * short.MaxValue);
        }
        return left.AsSpan().SequenceEqual(right)
            ? new([.. left.Select(Value)], 1, Rate / 2)
            : new([.. left.Zip(right).SelectMany(pair => new[] { Value(pair.First), Value(pair.Second) })], 2, Rate / 2);
    }

    /// <summary>Leaves out every second moment, and first the high tones that would come back as false ones.</summary>
    static float[] Halve(ReadOnlySpan<float> sound)
    {
        const int reach = 24;
        const double edge = .46;
        var weights = new float[reach * 2 + 1];
        for (int i = -reach; i <= reach; i++)
            weights[i + reach] = (float)((i == 0 ? edge : Math.Sin(Math.PI * edge * i) / (Math.PI * i)) * (.5 + .5 * Math.Cos(Math.PI * i / (reach + 1))));
        var half = new float[sound.Length / 2];
        for (int i = 0; i < half.Length; i++)
            for (int k = -reach; k <= reach; k++)
                half[i] += sound[(2 * i + k + sound.Length) % sound.Length] * weights[k + reach];
        return half;
    }

    /// <summary>Fades out where nothing more is heard. Returns that length.</summary>
    int FadeEnd()
    {
        float peak = 0;
        for (int i = 0; i < _left.Length; i++)
            peak = MathF.Max(peak, MathF.Max(MathF.Abs(_left[i]), MathF.Abs(_right[i])));
        int length = _left.Length;
        while (length > 1 && MathF.Max(MathF.Abs(_left[length - 1]), MathF.Abs(_right[length - 1])) < peak * Unheard)
            length--;
        int fade = Math.Min(Samples(.5), length / 3);
        for (int i = 0; i < fade; i++)
        {
            _left[length - 1 - i] *= i / (float)fade;
            _right[length - 1 - i] *= i / (float)fade;
        }
        return length;
    }
}
