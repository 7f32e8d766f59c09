namespace Corvane;

/// <summary>A level of a decoration; each is won from a chest.</summary>
public class CitySurpriseDecorSlotLevelData : IHasPrerequisites
{
    public int requiredLevel;
    public AssetReferenceGameObject levelView = new();

    public Requirement? GetRequirement() => Requirement.Level(requiredLevel, CompareType.GreaterOrEqual);
}
