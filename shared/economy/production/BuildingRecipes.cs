namespace Corvane;

/// <summary>The production host of each production building.</summary>
public sealed class BuildingRecipes : SceneIdCollection<RecipeHost>;
