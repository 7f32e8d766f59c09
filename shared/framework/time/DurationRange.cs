namespace Corvane;

/// <summary>The shortest and the longest duration of something in the configuration.</summary>
public struct DurationRange(Duration min, Duration max)
{
    public Duration min = min;
    public Duration max = max;
}
