namespace Corvane.Farm;

/// <summary>The type of a road, from simple to improved.</summary>
public enum RoadLevel : sbyte
{
    None = -1,
    Default = 0,
    Updated = 1,
}
