namespace Corvane;

/// <summary>A point of a price table: what it costs to skip so much time.</summary>
public struct SpeedupCostData
{
    public Duration timeLeft;
    public int cash;
}
