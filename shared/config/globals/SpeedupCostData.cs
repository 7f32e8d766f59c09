namespace Corvane;

/// <summary>A row in a price table for speedups: the diamonds that it costs to skip the given time.</summary>
public struct SpeedupCostData
{
    public Duration timeLeft;
    public int cash;
}
