namespace Corvane;

/// <summary>A field.</summary>
public sealed class RecipeHostFarm : RecipeHostSingle
{
    public new FarmRecipesData data => (FarmRecipesData)base.data;

    /// <summary>Lets a crop that is growing profit from a perk that just changed. It never takes longer than before.</summary>
    /// <returns>Whether it now ripens earlier.</returns>
    public bool TryUpdateDuration() =>
        !Finished && RecipeFromSlot(0) is { } crop && RecipesUtils.GenericUpdateDuration(crop, FinishTime, ref duration);
}
