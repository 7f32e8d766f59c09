namespace Engine;

/// <summary>A smooth curve through a list of keys, each of which has a time and a value.</summary>
public sealed class Curve
{
    readonly (float Time, float Value)[] _keys;

    /// <summary>The slope of the curve at each key.</summary>
    readonly float[] _slopes;

    /// <param name="keys">The keys, sorted by time.</param>
    public Curve(params ReadOnlySpan<(float Time, float Value)> keys)
    {
        if (keys.IsEmpty)
            throw new ArgumentException("A curve needs at least one key.", nameof(keys));
        _keys = keys.ToArray();
        _slopes = new float[keys.Length];
        for (int i = 0; i < keys.Length; i++)
            _slopes[i] = SlopeAt(i);
    }

    public static Curve One { get; } = new((0, 1));

    /// <summary>The time of the last key.</summary>
    public float Length => _keys[^1].Time;

    public bool Loops { get; init; }

    /// <summary>Returns the value at a time. Before the first key and after the last one, this is the value of that key, unless the curve loops.</summary>
    public float At(float time)
    {
        if (Loops && Length > 0)
            time -= MathF.Floor(time / Length) * Length;
        if (time <= _keys[0].Time)
            return _keys[0].Value;
        if (time >= Length)
            return _keys[^1].Value;
        int next = 1;
        while (_keys[next].Time < time)
            next++;
        var (from, to) = (_keys[next - 1], _keys[next]);
        float span = to.Time - from.Time, t = (time - from.Time) / span;
        return float.Lerp(from.Value, to.Value, t * t * (3 - 2 * t))
            + t * (1 - t) * span * ((1 - t) * _slopes[next - 1] - t * _slopes[next]);
    }

    /// <summary>Returns the slope at a key. It is 0 at peaks and valleys, so that the curve doesn't go beyond its keys there.</summary>
    float SlopeAt(int index)
    {
        if (_keys.Length == 1)
            return 0;
        float before = index > 0 ? Slope(index - 1) : Slope(0), after = index < _keys.Length - 1 ? Slope(index) : before;
        return before * after <= 0 ? 0 : (before + after) / 2;
    }

    float Slope(int from) => (_keys[from + 1].Value - _keys[from].Value) / MathF.Max(_keys[from + 1].Time - _keys[from].Time, 1e-6f);
}
