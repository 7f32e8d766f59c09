namespace Corvane;

/// <summary>How something moves through the town. The value is the position of its bit in masks of entrances and roads.</summary>
public enum MovableMoveType
{
    Vehicle = 0,
    Pedestrian = 1,
    Bicycle = 2,
}
