namespace Corvane;

/// <summary>Recipes of a factory, which works off a queue and keeps finished goods until somebody takes them.</summary>
public class FactoryRecipesData : BuildingRecipesData
{
    /// <summary>Places in the queue at the start.</summary>
    public int baseSlotCount = 1;

    /// <summary>Finished goods that fit in before they are taken.</summary>
    public int bufferStorage = 6;

    public RecipesUpgradesData? upgrades;

    /// <summary>The price of each upgrade level. A factory starts at the first, so that entry is never charged.</summary>
    public RecipesLevelData[] levels = [];

    public override ItemSource ItemSource => ItemSource.Factory;
}
