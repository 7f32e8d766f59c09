namespace Corvane;

/// <summary>One level of a decoration. Each level comes from a chest of the bureau.</summary>
public class CitySurpriseDecorSlotLevelData : IHasPrerequisites
{
    public int requiredLevel;
    public AssetReferenceGameObject levelView = new();

    public Requirement? GetRequirement() => Requirement.Level(requiredLevel, CompareType.GreaterOrEqual);
}
