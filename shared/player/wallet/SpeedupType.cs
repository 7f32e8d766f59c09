namespace Corvane;

/// <summary>The price tables for speedups.</summary>
public enum SpeedupType
{
    Default = 0,
    Market = 1,
    Hydroplane = 2,
    Expedition = 3,
}
