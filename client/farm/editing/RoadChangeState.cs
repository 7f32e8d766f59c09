namespace Corvane.Farm;

public enum RoadChangeState
{
    /// <summary>The player chooses a kind of road.</summary>
    None = 0,
    StartBuilding = 1,
    Building = 2,
    StartRemoving = 3,
    Removing = 4,
}
