/*
 * Holds the harvest limit, restore price and tools of a fruit tree, and ties its recipes to
 * RecipeHostTree. PreValidate registers the restore price as a usage, and Validate reports each
 * missing tool after the base checks.
 */
namespace Corvane;

/// <summary>The recipes of a fruit tree, which decays after some harvests until the player restores it.</summary>
public class TreeRecipesData : BuildingRecipesData
{
    public int totalHarvestingBeforeDecay = 3;
    public ItemStack[] restorePrice = [];
    public ProductionToolData? collectTool;
    public ProductionToolData? chopTool;
    public ProductionToolData? restoreTool;

    public override Type RecipeHostType => typeof(RecipeHostTree);
    public override ItemSource ItemSource => ItemSource.Tree;

    public override void PreValidate(Validation.Context context)
    {
        base.PreValidate(context);
        // The usage takes its level from the restore tool, so without that tool nothing is
        // registered, and Validate logs the error.
        if (restoreTool is not null)
            context.AddUsage(restorePrice, this, restoreTool.level, required: true);
    }

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        CheckTool(collectTool, nameof(collectTool), result);
        CheckTool(chopTool, nameof(chopTool), result);
        CheckTool(restoreTool, nameof(restoreTool), result);
    }

    static void CheckTool(ProductionToolData? tool, string name, Validation.Result result)
    {
        if (tool is null)
            result.LogError("В рецепте не указан " + name, Validation.Flags.Default);
    }
}
