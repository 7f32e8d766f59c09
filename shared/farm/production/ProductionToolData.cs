namespace Corvane;

/// <summary>What the player drags over fields and trees to work them.</summary>
public class ProductionToolData : GameItem, IHasPrerequisites
{
    /// <summary>The player level that unlocks it.</summary>
    public int level;

    public Requirement? GetRequirement() => Requirement.Level(level, CompareType.GreaterOrEqual);
}
