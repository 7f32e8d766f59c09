namespace Corvane;

/// <summary>The recipes of one kind of building. The class says how they run.</summary>
public abstract class BuildingRecipesData : GameItemContainer<RecipeData>
{
    public abstract ItemSource ItemSource { get; }
}
