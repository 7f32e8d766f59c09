namespace Corvane;

/// <summary>The duration of ships' journeys at a player level. Between the configured levels, it is interpolated.</summary>
public struct CargoportTimeData
{
    public static readonly CargoportTimeData ZERO;

    public int level;
    public Duration minTime;
    public Duration maxTime;

    internal static CargoportTimeData Lerp(CargoportTimeData a, CargoportTimeData b, float t) => new()
    {
        minTime = Duration.Lerp(a.minTime, b.minTime, t),
        maxTime = Duration.Lerp(a.maxTime, b.maxTime, t),
    };
}
