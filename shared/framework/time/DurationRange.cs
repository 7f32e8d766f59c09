namespace Corvane;

/// <summary>A shortest and a longest duration in the design data.</summary>
public struct DurationRange(Duration min, Duration max)
{
    public Duration min = min;
    public Duration max = max;
}
