namespace Corvane;

/// <summary>One level of a decoration from the architecture bureau's chests.</summary>
public class CitySurpriseDecorSlotLevelData : IHasPrerequisites
{
    public int requiredLevel;
    public AssetReferenceGameObject levelView = new();

    public Requirement? GetRequirement() => Requirement.Level(requiredLevel, CompareType.GreaterOrEqual);
}
