namespace Corvane.Bake.Sounds;

/// <summary>A stretch of sound that instruments add to.</summary>
/// <param name="loops">What rings on past the end comes in again at the start, so that the seam can't be heard.</param>
sealed class Track(double seconds, bool loops = false)
{
    public const int Rate = 44100;

    /// <summary>How far the loudest moment is pushed into the soft limit: more makes all of it louder and denser.</summary>
    const float Drive = 1.25f;

    readonly float[] _left = new float[(int)(seconds * Rate)], _right = new float[(int)(seconds * Rate)];

    /// <summary>The same at every build.</summary>
    public Random Random { get; } = new(5);

    /// <summary>Hertz of a key on the piano; 69 is the A that orchestras tune to.</summary>
    public static double Hertz(double key) => 440 * Math.Pow(2, (key - 69) / 12);

    public static int Samples(double seconds) => (int)(seconds * Rate);

    /// <param name="pan">-1 is left, 1 is right.</param>
    public void Add(int at, double value, double pan = 0)
    {
        if (loops)
            at %= _left.Length;
        if (at < 0 || at >= _left.Length)
            return;
        _left[at] += (float)(value * Math.Sqrt(1 - pan));
        _right[at] += (float)(value * Math.Sqrt(1 + pan));
    }

    public void AddRoom(double wet)
    {
        // The sides differ a little, which makes the room wide.
        new Room(0).Fill(_left, wet, loops);
        new Room(23).Fill(_right, wet, loops);
    }

    /// <param name="peak">The loudest moment, from 0 to 1.</param>
    public Recording Finish(double peak)
    {
        if (!loops)
            FadeEnd();
        float loudest = 1e-6f;
        for (int i = 0; i < _left.Length; i++)
            loudest = MathF.Max(loudest, MathF.Max(MathF.Abs(_left[i]), MathF.Abs(_right[i])));
        short Limit(float value) => (short)(MathF.Tanh(value * Drive / loudest) / MathF.Tanh(Drive) * peak * short.MaxValue);
        return _left.AsSpan().SequenceEqual(_right)
            ? new([.. _left.Select(Limit)], 1, Rate)
            : new([.. _left.Zip(_right).SelectMany(pair => new[] { Limit(pair.First), Limit(pair.Second) })], 2, Rate);
    }

    /// <summary>A sound that is cut off clicks.</summary>
    void FadeEnd()
    {
        int length = Math.Min(900, _left.Length);
        for (int i = 0; i < length; i++)
        {
            _left[^(i + 1)] *= i / (float)length;
            _right[^(i + 1)] *= i / (float)length;
        }
    }
}
