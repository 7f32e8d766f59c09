namespace Corvane;

/// <summary>The kinds of timed events that analytics distinguish.</summary>
public enum MiniGameType
{
    Unknown = 0,
    Blast = 1,
    Plane = 2,
    Core = 3,
    GoldDigger = 4,
    Expedition = 5,
}
