namespace Corvane;

/// <summary>Which price table a cash speed-up uses.</summary>
public enum SpeedupType
{
    Default = 0,
    Market = 1,
    Hydroplane = 2,
    Expedition = 3,
}
