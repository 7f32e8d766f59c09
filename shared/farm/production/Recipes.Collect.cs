using System.Diagnostics.CodeAnalysis;

namespace Corvane.Modules;

// Requests that collect finished products. Their responses record automatically what the player receives.
public sealed partial class Recipes
{
    /// <summary>Collects the product in one slot. If it isn't finished, the player pays <see cref="cash"/> diamonds to finish it.</summary>
    public sealed class CollectRecipe : Request<Inventory.RewardsResponse>
    {
        public SceneId building;

        /// <summary>The price that the player was shown. 0 is enough for a finished product, or if a tutorial makes speed-ups free.</summary>
        public int cash;

        public int slot;

        protected override void Process(Recipes module, Inventory.RewardsResponse response)
        {
            bool hasRewards = module.TakeFromSlot(building, slot, cash, out var recipe);
            if (recipe == null)
                return;
            // A player who pays receives the product even if the barn is full.
            bool isPaying = cash > 0;
            if (hasRewards)
                RecipesUtils.GiveRecipeAwards([recipe], checkStorage: !isPaying);

            // In the tutorial about the cowshed, the milk is reported twice: when the player pays to finish it, and when it is collected.
            // That does no harm, because no quest or event counts it so early in the game.
            DispatchServerEvent(new CollectRecipesEvent([recipe]));
            // The game harvests fields only with CollectRecipes, even a single one. So only that request reports harvests.
            if (recipe.ItemSource != ItemSource.Field)
                NotifyCollected(recipe, 1);
        }
    }

    /// <summary>Collects the finished products in several slots.</summary>
    /// <remarks>The slots are emptied one after another. In a factory, all products behind an emptied slot move up by one slot.</remarks>
    public sealed class CollectRecipes : Request<Inventory.RewardsResponse>
    {
        public BuildingSlotInfo[]? list = [];

        protected override void Process(Recipes module, Inventory.RewardsResponse response)
        {
            // Clients could send null.
            if (list == null)
                Fail("The request contains no list of slots");
            var collected = new List<RecipeData>();
            foreach (var entry in list)
                if (module.TakeFromSlot(entry.building, entry.slot, cash: 0, out var recipe))
                    collected.Add(recipe);

            RecipesUtils.GiveRecipeAwards(collected, checkStorage: true);
            // Reports equal products together, because some rules of the town week round the points for each report.
            foreach (var same in collected.GroupBy(recipe => recipe.rewards.FirstOrDefault()))
                NotifyCollected(same.First(), same.Count());
            DispatchServerEvent(new CollectRecipesEvent([.. collected]));
        }
    }

    /// <summary>Takes a recipe out of its slot. If it isn't finished, the player pays diamonds to finish it.</summary>
    /// <remarks>In the tutorial about the cowshed, paying only finishes the milk. It stays in its slot, and has no rewards until it is collected.</remarks>
    /// <param name="building">The building with the slot.</param>
    /// <param name="slot">The index of the slot.</param>
    /// <param name="cash">The price in diamonds that the player was shown. 0 is enough for a finished recipe, or if a tutorial makes speed-ups free.</param>
    /// <param name="recipe">The recipe, or null if the game no longer contains it. Its slot is empty then.</param>
    /// <returns>Whether the caller must give the player the rewards of the recipe.</returns>
    bool TakeFromSlot(SceneId building, int slot, int cash, [NotNullWhen(true)] out RecipeData? recipe)
    {
        var host = GetHost(building);
        recipe = host.RecipeFromSlot(slot);
        bool hasRewards = host.PrepareCollect(slot, cash);
        return hasRewards && recipe != null;
    }

    /// <summary>Reports collected products to the town week, in which they can bring points.</summary>
    /// <param name="recipe">The recipe of the products.</param>
    /// <param name="count">The number of times that the recipe was collected.</param>
    static void NotifyCollected(RecipeData recipe, int count)
    {
        switch (recipe.ItemSource)
        {
            case ItemSource.Factory:
                DispatchServerEvent(new CoreEventBehaviour.Factory.Event(recipe, count, CoreEventBehaviour.Factory.Event.Type.Collect));
                break;
            case ItemSource.Field:
                DispatchServerEvent(new CoreEventBehaviour.FieldHarvest.Event(recipe, count));
                break;
            case ItemSource.Animals:
                DispatchServerEvent(new CoreEventBehaviour.ReceiveAnimals.Event(recipe, count));
                break;
        }
    }
}
