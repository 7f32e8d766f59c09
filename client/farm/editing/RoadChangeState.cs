namespace Corvane.Farm;

public enum RoadChangeState
{
    /// <summary>The player is choosing a type of road, or the removal of roads.</summary>
    None = 0,
    StartBuilding = 1,
    Building = 2,
    StartRemoving = 3,
    Removing = 4,
}
