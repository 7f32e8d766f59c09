namespace Corvane;

/// <summary>An order in a factory's queue, with its recipe.</summary>
public sealed record IdRecipeData(int id, RecipeData? recipeData)
{
    /// <summary>Both none, or the same order.</summary>
    public static bool IsEqual(IdRecipeData? a, IdRecipeData? b) => a?.id == b?.id;
}
