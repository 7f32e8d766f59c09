namespace Corvane;

/// <summary>A building that turns goods into others by recipes.</summary>
public class ProductionBuildingData : BuildingData
{
    public Variant<BuildingRecipesData> recipesVariant;

    /// <summary>The recipes as the current player's experiments make them.</summary>
    public BuildingRecipesData? recipes => recipesVariant.ToVariant();
}
