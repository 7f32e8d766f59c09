namespace Corvane;

/// <summary>How vehicles and characters move through the town. Roads and entrances allow some of the types, with one bit for each.</summary>
public enum MovableMoveType
{
    Vehicle = 0,
    Pedestrian = 1,
    Bicycle = 2,
}
