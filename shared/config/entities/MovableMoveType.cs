namespace Corvane;

/// <summary>How vehicles and characters move through the town. Each value is the position of a bit in the masks of entrances and roads.</summary>
public enum MovableMoveType
{
    Vehicle = 0,
    Pedestrian = 1,
    Bicycle = 2,
}
