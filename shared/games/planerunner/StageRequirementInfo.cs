namespace Corvane;

/// <summary>Asks for a stage of the plane race.</summary>
public class StageRequirementInfo
{
    /// <summary>Not the game's other comparison type: its numbers differ.</summary>
    public enum CompareType
    {
        Less = 0,
        More = 1,
        Equal = 2,
    }

    public CompareType type;
    public int stage;

    public bool IsMetBy(int playerStage) => type switch
    {
        CompareType.Less => playerStage < stage,
        CompareType.More => playerStage > stage,
        CompareType.Equal => playerStage == stage,
        _ => false,
    };
}
