namespace Corvane;

/// <summary>How long ships are away, from a player level on.</summary>
public struct CargoportTimeData
{
    public static readonly CargoportTimeData ZERO;

    public int level;
    public Duration minTime;
    public Duration maxTime;
}
