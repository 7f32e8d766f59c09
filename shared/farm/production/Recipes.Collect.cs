namespace Corvane.Modules;

// Requests that collect finished products. Their responses record automatically what the player receives.
public sealed partial class Recipes
{
    /// <summary>Collects the product in one slot. If it isn't finished, the player pays <see cref="cash"/> diamonds to finish it.</summary>
    public sealed class CollectRecipe : Request<Inventory.RewardsResponse>
    {
        public SceneId building;

        /// <summary>The price that the player was shown. 0 collects only a finished product.</summary>
        public int cash;

        public int slot;

        protected override void Process(Recipes module, Inventory.RewardsResponse response)
        {
            var recipe = module.TakeFromSlot(building, slot, cash, out bool hasRewards);
            if (recipe == null)
                return;
            // A player who pays receives the product even if the barn is full.
            bool isPaying = cash > 0;
            if (hasRewards)
                RecipesUtils.GiveRecipeAwards([recipe], checkStorage: !isPaying);

            // Also sent without rewards, so the tutorial about the cowshed reports its milk twice. So early in the game, no quest or event counts it.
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
            {
                var recipe = module.TakeFromSlot(entry.building, entry.slot, cash: 0, out bool hasRewards);
                if (recipe != null && hasRewards)
                    collected.Add(recipe);
            }

            RecipesUtils.GiveRecipeAwards(collected, checkStorage: true);
            // Reports each product only once, because some rules of the town week round the points for each report.
            foreach (var same in collected.GroupBy(recipe => recipe.rewards.FirstOrDefault()))
                NotifyCollected(same.First(), same.Count());
            DispatchServerEvent(new CollectRecipesEvent([.. collected]));
        }
    }

    /// <summary>Takes a recipe out of its slot. If it isn't finished, the player pays diamonds to finish it.</summary>
    /// <remarks>In the tutorial about the cowshed, paying only finishes the milk. It stays in its slot, and has no rewards until it is collected.</remarks>
    /// <returns>The recipe, or null if the game no longer contains it. Its slot is empty then, and there are no rewards.</returns>
    RecipeData? TakeFromSlot(SceneId building, int slot, int cash, out bool hasRewards)
    {
        var host = GetHost(building);
        var recipe = host.RecipeFromSlot(slot);
        hasRewards = host.PrepareCollect(slot, cash);
        return recipe;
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
