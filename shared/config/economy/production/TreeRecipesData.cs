namespace Corvane;

/// <summary>Recipes of fruit trees, which decay after some harvests and then want to be restored.</summary>
public class TreeRecipesData : BuildingRecipesData
{
    public int totalHarvestingBeforeDecay = 3;
    public ItemStack[] restorePrice = [];
    public ProductionToolData? collectTool;
    public ProductionToolData? chopTool;
    public ProductionToolData? restoreTool;

    public override ItemSource ItemSource => ItemSource.Tree;
}
