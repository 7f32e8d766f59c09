using System.Diagnostics.CodeAnalysis;

namespace Corvane.Modules;

// Requests that start recipes.
public sealed partial class Recipes
{
    /// <summary>A slot of a building.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public struct BuildingSlotInfo(SceneId building, int slot)
    {
        public SceneId building = building;
        public int slot = slot;
    }

    /// <summary>Starts one recipe.</summary>
    public sealed class AddRecipe : Request
    {
        public SceneId building;
        public RecipeData? recipe;
        public int slot;

        protected override void Process(Recipes module)
        {
            module.Start(recipe, building, slot);
            PayAndTell(recipe, 1);
        }
    }

    /// <summary>Starts the same recipe in many slots, paid in one sum.</summary>
    public sealed class AddRecipes : Request
    {
        public RecipeData? recipe;
        public BuildingSlotInfo[]? list = [];

        protected override void Process(Recipes module)
        {
            if (list == null)
                Fail("No places");
            foreach (var place in list)
            {
                module.Start(recipe, place.building, place.slot);
                if (recipe.owner is AnimalsRecipesData)
                    module.totalAnimalsRecipes++;
            }
            if (list.Length > 0)
                PayAndTell(recipe!, list.Length);
        }
    }

    void Start([NotNull] RecipeData? recipe, SceneId building, int slot)
    {
        var host = GetHost(building);
        // Recipes are numbered within their building: the number of a cheap one may name a dear one elsewhere.
        if (recipe?.owner is not { } owner || owner.itemId != host.id)
            RequestBase.Fail("Recipe of another building");
        host.AddRecipe(recipe.fileId, slot);
    }

    static void PayAndTell(RecipeData recipe, int count)
    {
        RecipesUtils.StartRecipe(recipe, count);
        DispatchServerEvent(new StartRecipeEvent(recipe, count));
        switch (recipe.ItemSource)
        {
            case ItemSource.Factory:
                DispatchServerEvent(new CoreEventBehaviour.Factory.Event(recipe, count, CoreEventBehaviour.Factory.Event.Type.Add));
                break;
            case ItemSource.Field:
                DispatchServerEvent(new CoreEventBehaviour.FieldCrop.Event(recipe, count));
                break;
            case ItemSource.Animals:
                DispatchServerEvent(new CoreEventBehaviour.FeedAnimals.Event(recipe, count));
                break;
        }
    }
}
