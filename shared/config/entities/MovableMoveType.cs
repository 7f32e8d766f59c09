namespace Corvane;

/// <summary>How a vehicle or character moves through the town. The entrance of a building can be limited to some of these types.</summary>
public enum MovableMoveType
{
    Vehicle = 0,
    Pedestrian = 1,
    Bicycle = 2,
}
