namespace Corvane;

/// <summary>The recipes of fields. Each recipe is a crop.</summary>
public class FarmRecipesData : BuildingRecipesData
{
    public ItemStack[] speedupCost = [];

    /// <summary>The time by which one speed-up for <see cref="speedupCost"/> shortens the growth of a crop.</summary>
    public Duration speedupDuration;

    public ProductionToolData? collectTool;

    public override Type RecipeHostType => typeof(RecipeHostFarm);
    public override ItemSource ItemSource => ItemSource.Field;

    public override void PreValidate(Validation.Context context)
    {
        base.PreValidate(context);
        context.AddUsage(speedupCost, this, int.MaxValue, required: true);
    }
}
