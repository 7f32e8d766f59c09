namespace Corvane;

/// <summary>One level of a decoration. The player gets it from a chest of the architecture bureau.</summary>
public class CitySurpriseDecorSlotLevelData : IHasPrerequisites
{
    public int requiredLevel;
    public AssetReferenceGameObject levelView = new();

    public Requirement? GetRequirement() => Requirement.Level(requiredLevel, CompareType.GreaterOrEqual);
}
