namespace Corvane.Farm;

/// <summary>How good a road is.</summary>
public enum RoadLevel : sbyte
{
    None = -1,
    Default = 0,
    Updated = 1,
}
