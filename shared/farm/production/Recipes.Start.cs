using System.Diagnostics.CodeAnalysis;

namespace Corvane.Modules;

// Requests that start recipes.
public sealed partial class Recipes
{
    /// <summary>A building and the index of one of its slots.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public struct BuildingSlotInfo(SceneId building, int slot)
    {
        public SceneId building = building;
        public int slot = slot;
    }

    /// <summary>Starts a recipe in one slot and pays its cost.</summary>
    /// <remarks>
    /// The game itself uses <see cref="AddRecipes"/>, also for a single slot. Only that request counts fed animals in <see cref="totalAnimalsRecipes"/>.
    /// </remarks>
    public sealed class AddRecipe : Request
    {
        public SceneId building;
        public RecipeData? recipe;
        public int slot;

        protected override void Process(Recipes module)
        {
            module.AddToSlot(recipe, building, slot);
            PayAndNotify(recipe, 1);
        }
    }

    /// <summary>Starts the same recipe in several slots, with one payment for all.</summary>
    /// <remarks>If the player can't pay, the request fails. That undoes all its changes, so no recipe starts.</remarks>
    public sealed class AddRecipes : Request
    {
        public RecipeData? recipe;
        public BuildingSlotInfo[]? list = [];

        protected override void Process(Recipes module)
        {
            if (list == null)
                Fail("The request contains no list of slots");
            foreach (var entry in list)
            {
                module.AddToSlot(recipe, entry.building, entry.slot);
                if (recipe.owner is AnimalsRecipesData)
                    module.totalAnimalsRecipes++;
            }
            if (list.Length > 0)
                PayAndNotify(recipe!, list.Length);
        }
    }

    /// <summary>Starts a recipe, or adds it to the queue of a factory. The player must pay afterwards.</summary>
    void AddToSlot([NotNull] RecipeData? recipe, SceneId building, int slot)
    {
        var host = GetHost(building);
        // Recipe ids are unique only within one building. Without this check, a player could pay for a cheap recipe and start an expensive one.
        if (recipe?.owner is not { } owner || owner.itemId != host.id)
            RequestBase.Fail($"The recipe {recipe?.owner?.assetName}[{(int?)recipe?.fileId}] isn't for building {(int)building}");
        host.AddRecipe(recipe.fileId, slot);
    }

    /// <summary>Takes the cost of recipes that were started, and reports them to quests and events.</summary>
    static void PayAndNotify(RecipeData recipe, int count)
    {
        RecipesUtils.StartRecipe(recipe, count); // Only takes the cost.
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
