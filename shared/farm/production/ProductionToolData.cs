namespace Corvane;

/// <summary>A tool that the player drags over fields or trees, such as a sickle or a saw.</summary>
public class ProductionToolData : GameItem, IHasPrerequisites
{
    /// <summary>The player level that unlocks the tool.</summary>
    public int level;

    public Requirement? GetRequirement() => Requirement.Level(level, CompareType.GreaterOrEqual);
}
