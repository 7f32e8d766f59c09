namespace Corvane.Services;

/// <summary>The latest values of something that is measured again and again.</summary>
public sealed class ValueTracker
{
    readonly float[] _values;
    int _lastIdx;

    /// <param name="size">How many it remembers.</param>
    /// <param name="value">Stands for those that weren't measured yet.</param>
    public ValueTracker(int size, float value)
    {
        _values = new float[size];
        Array.Fill(_values, value);
    }

    public void Track(float value)
    {
        _values[_lastIdx] = value;
        _lastIdx = (_lastIdx + 1) % _values.Length;
    }

    /// <summary>Sums up, and begins anew with the median.</summary>
    public (int Min, int Max, int Average, int Median) Calculate()
    {
        Array.Sort(_values);
        float median = (_values[(_values.Length - 1) / 2] + _values[_values.Length / 2]) / 2;
        var result = (Round(_values[0]), Round(_values[^1]), Round(_values.Average()), Round(median));
        Array.Fill(_values, median);
        _lastIdx = 0;
        return result;
    }

    static int Round(float value) => (int)MathF.Round(value);
}
