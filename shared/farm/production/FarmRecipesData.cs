namespace Corvane;

/// <summary>Crops: recipes that grow on fields.</summary>
public class FarmRecipesData : BuildingRecipesData
{
    public ItemStack[] speedupCost = [];

    /// <summary>The time that one speed-up takes off.</summary>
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
