namespace Corvane;

/// <summary>Crops: recipes that grow on fields.</summary>
public class FarmRecipesData : BuildingRecipesData
{
    public ItemStack[] speedupCost = [];

    /// <summary>The time that one speed-up takes off.</summary>
    public Duration speedupDuration;

    public ProductionToolData? collectTool;

    public override ItemSource ItemSource => ItemSource.Field;
}
