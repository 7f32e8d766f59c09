namespace Corvane.Bake.Sounds;

/// <summary>A recording to which instruments add their sounds.</summary>
/// <param name="seconds">The length of the recording.</param>
/// <param name="loops">Whether the recording repeats. Everything beyond its end is then added to its start, so that the transition isn't audible.</param>
/// <param name="take">The number of this recording among several of the same sound, from 0 on.</param>
sealed class Track(double seconds, bool loops = false, int take = 0)
{
    public const int Rate = 44100;

    /// <summary>Samples up to <see cref="Straight"/> stay unchanged; louder ones are compressed to stay below <see cref="Limit"/>.</summary>
    const float Straight = .7f, Limit = .95f;

    /// <summary>The end of a recording is cut off where it is quieter than this share of the loudest sample.</summary>
    const float Unheard = .015f;

    readonly float[] _left = new float[Samples(seconds)], _right = new float[Samples(seconds)];

    public int Take => take;

    /// <summary>Random numbers that are the same in every build.</summary>
    public Random Random { get; } = new(5 + take);

    /// <summary>Returns the frequency of a piano key, in hertz. Keys are numbered in semitones: 60 is middle C, and 69 is the A with 440 hertz.</summary>
    public static double Hertz(double key) => 440 * Math.Pow(2, (key - 69) / 12);

    public static int Samples(double seconds) => (int)(seconds * Rate);

    /// <summary>Returns a random number within a range.</summary>
    public double Any(double from, double to) => from + Random.NextDouble() * (to - from);

    /// <summary>Adds a sound.</summary>
    /// <param name="pan">The position in the stereo sound, from -1 (left) to 1 (right).</param>
    public void Add(double at, ReadOnlySpan<float> sound, double pan = 0)
    {
        float left = (float)Math.Sqrt(1 - pan), right = (float)Math.Sqrt(1 + pan);
        int index = Samples(Math.Max(at, 0));
        foreach (float value in sound)
        {
            if (index >= _left.Length)
            {
                if (!loops)
                    return;
                index %= _left.Length;
            }
            _left[index] += value * left;
            _right[index++] += value * right;
        }
    }

    /// <summary>Adds the echo of a room.</summary>
    /// <param name="wet">The loudness of the echo.</param>
    /// <param name="seconds">The time until the echo has faded away.</param>
    public void AddEcho(double wet, double seconds) => new Echo(seconds).AddTo(_left, _right, wet, loops);

    /// <summary>Returns the finished recording, with half of the sample rate. That is enough for soft instruments, and needs half the space.</summary>
    /// <param name="loudness">The loudness that the recording should have, in LUFS: on average for a tune, otherwise at its loudest moment.</param>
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

    /// <summary>Halves the sample rate. First removes the high tones that the lower rate can't represent, because they would turn into wrong tones.</summary>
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

    /// <summary>Finds the end of the audible part and fades the sound out there. Returns the length of that part, in samples.</summary>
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
