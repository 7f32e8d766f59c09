namespace Corvane;

/// <summary>How something gets around the city; the number is its bit in the masks of entrances and roads.</summary>
public enum MovableMoveType
{
    Vehicle = 0,
    Pedestrian = 1,
    Bicycle = 2,
}
