namespace Corvane;

/// <summary>How vehicles and characters move through the town. The value is the position of its bit in masks of entrances and roads.</summary>
public enum MovableMoveType
{
    Vehicle = 0,
    Pedestrian = 1,
    Bicycle = 2,
}
