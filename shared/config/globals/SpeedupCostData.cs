namespace Corvane;

/// <summary>A row in a price table for speedups: the diamonds that it costs to skip a waiting time of up to <see cref="timeLeft"/>.</summary>
public struct SpeedupCostData
{
    public Duration timeLeft;
    public int cash;
}
