namespace Corvane.Modules;

// Requests that collect finished products. Their responses record automatically what the player receives.
// RecipeHost.PrepareCollect takes a recipe out of its slot, and returns whether the request must give the player its rewards.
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
            var host = module.GetHost(building);
            var recipe = host.RecipeFromSlot(slot);
            bool hasRewards = host.PrepareCollect(slot, cash);
            // The game no longer has this recipe. It was only removed from its slot: there is nothing to give or to report.
            if (recipe == null)
                return;

            // False only in the tutorial about the cowshed: there, paying finishes the milk, but leaves it in its slot. A second request collects it.
            if (hasRewards)
            {
                // A player who pays receives the product even if the barn is full.
                bool isPaying = cash > 0;
                RecipesUtils.GiveRecipeAwards([recipe], checkStorage: !isPaying);
            }
            // So the milk of that tutorial is reported twice. This does no harm, because no quest or event counts it so early in the game.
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
                var host = module.GetHost(entry.building);
                var recipe = host.RecipeFromSlot(entry.slot);
                bool hasRewards = host.PrepareCollect(entry.slot, cash: 0);
                if (hasRewards && recipe != null)
                    collected.Add(recipe);
            }

            RecipesUtils.GiveRecipeAwards(collected, checkStorage: true);
            // Reports equal products together, because some rules of the town week round the points for each report.
            foreach (var same in collected.GroupBy(recipe => recipe.rewards.FirstOrDefault()))
                NotifyCollected(same.First(), same.Count());
            DispatchServerEvent(new CollectRecipesEvent([.. collected]));
        }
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
