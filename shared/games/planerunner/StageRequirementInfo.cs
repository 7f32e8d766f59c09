namespace Corvane;

/// <summary>A condition for the number of award stages that the player has reached in the event with the river race.</summary>
public class StageRequirementInfo
{
    /// <summary>The kind of comparison. The values differ from those of <see cref="Corvane.CompareType"/>.</summary>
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
