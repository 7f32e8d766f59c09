namespace Corvane;

/// <summary>The production of a field.</summary>
public sealed class RecipeHostFarm : RecipeHostSingle
{
    public new FarmRecipesData data => (FarmRecipesData)base.data;

    /// <summary>Shortens the growth of the crop if the same crop, sown now, would ripen earlier. Called after a change of perks.</summary>
    /// <returns>Whether the crop now ripens earlier.</returns>
    public bool TryUpdateDuration() =>
        !Finished && RecipeFromSlot(0) is { } crop && RecipesUtils.GenericUpdateDuration(crop, FinishTime, ref duration);
}
