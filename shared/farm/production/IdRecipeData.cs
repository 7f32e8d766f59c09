namespace Corvane;

/// <summary>An entry in a factory's queue. The factory's panel compares the entries before and after a change, and animates the difference.</summary>
/// <param name="id">The number of the entry, unique within the factory. Each recipe that the player adds gets the next higher one.</param>
/// <param name="recipeData">The recipe, or null if the slot is free or the game no longer contains the recipe.</param>
public sealed record IdRecipeData(int id, RecipeData? recipeData)
{
    /// <summary>Returns whether two values are the same queue entry, or both null.</summary>
    /// <remarks>The id is enough, because the recipe of an entry never changes. Two entries with the same recipe have different ids.</remarks>
    public static bool IsEqual(IdRecipeData? a, IdRecipeData? b) => a?.id == b?.id;
}
