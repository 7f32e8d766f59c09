namespace Corvane.Services;

/// <summary>Stores the latest values of a measurement. Calculates their average, median and range for periodic reports.</summary>
public sealed class ValueTracker
{
    readonly float[] _values;
    int _lastIdx;

    /// <param name="value">The initial value, which stands for values that haven't been measured yet.</param>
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

    /// <summary>Returns the results, then replaces all stored values with the median, so that extreme values don't affect the next results.</summary>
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
