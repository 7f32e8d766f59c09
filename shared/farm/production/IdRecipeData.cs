namespace Corvane;

/// <summary>An entry in a factory's queue, for display. Its recipe is null if the slot is free, or if the game no longer has the recipe.</summary>
public sealed record IdRecipeData(int id, RecipeData? recipeData)
{
    /// <summary>Returns whether two values are the same queue entry, or both null.</summary>
    public static bool IsEqual(IdRecipeData? a, IdRecipeData? b) => a?.id == b?.id;
}
