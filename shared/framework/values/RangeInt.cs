namespace Corvane;

/// <summary>An integer minimum and maximum in the configuration. Nothing checks that they are in order.</summary>
/// <remarks>Whether the maximum is included depends on the code that uses the range.</remarks>
public struct RangeInt(int min, int max)
{
    public int min = min;
    public int max = max;
}
