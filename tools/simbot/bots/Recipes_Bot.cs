/*
 * Runs the production hosts: collects finished goods, restores or chops trees, upgrades factory
 * recipes and starts new recipes. AddRecipe is the link to the other modules. It reads from
 * context.shared which goods they need, starts a recipe for them, and remembers missing
 * ingredients so that another host can produce those in turn. It therefore has a lower
 * simulationPriority than the other requests here, while collecting has the highest.
 */
namespace Source.Bot;

/// <summary>Produces goods on fields, on trees, in pens and in factories.</summary>
public sealed class Recipes_Bot : BotModule<Recipes>
{
    public sealed class CollectRecipe : BotRequest<Recipes.CollectRecipe>
    {
        public override int simulationPriority => 3;

        protected override Recipes.CollectRecipe? Setup(CorvaneRequestContext context)
        {
            // There must be room for all ready items of the host, although the request names only
            // one slot.
            foreach (var (sceneId, host) in InstanceReadonly.buildings)
                if (host.Finished && context.shared.inventory.EnoughStorageLimit(host.AllReadyItems))
                    return new() { building = sceneId, slot = host.FindFinishedSlot() };
            return null;
        }
    }

    public sealed class RestoreTree : BotRequest<Recipes.RestoreTree>
    {
        protected override Recipes.RestoreTree? Setup(CorvaneRequestContext context)
        {
            foreach (var (sceneId, host) in InstanceReadonly.buildings)
                if (host is RecipeHostTree { CanRestore: true } tree && context.Enough(tree.data.restorePrice, priority: 0))
                    return new() { building = sceneId };
            return null;
        }
    }

    /// <summary>Chops down withered trees, unless the player can restore them.</summary>
    public sealed class ChopTree : BotRequest<Recipes.ChopTree>
    {
        protected override Recipes.ChopTree? Setup(CorvaneRequestContext context)
        {
            // The price is checked only for trees that can be restored. A decayed tree that can't
            // be restored is chopped whatever the player owns.
            foreach (var (sceneId, host) in InstanceReadonly.buildings)
                if (host is RecipeHostTree { IsDecayed: true } tree && !(tree.CanRestore && context.Enough(tree.data.restorePrice, priority: 0)))
                    return new() { building = sceneId };
            return null;
        }
    }

    public sealed class UpgradeRecipes : BotRequest<Recipes.UpgradeRecipes>
    {
        protected override Recipes.UpgradeRecipes? Setup(CorvaneRequestContext context)
        {
            // Upgrade and cost are used with "!" because they are read only after CanUpgrade has
            // returned true.
            foreach (var host in InstanceReadonly.buildings.Values)
                if (host is RecipeHostFactory { data: FactoryRecipesData recipes } && InstanceReadonly.CanUpgrade(recipes, out var upgrade, out var cost)
                    && context.Enough(cost!, priority: 0))
                    return new() { recipesId = recipes.itemId, upgradeId = upgrade!.fileId };
            return null;
        }
    }

    public sealed class AddRecipe : BotRequest<Recipes.AddRecipe>
    {
        /// <summary>The priority is low, because the other actions must be tried first: they determine which goods are needed.</summary>
        public override int simulationPriority => -1;

        protected override Recipes.AddRecipe? Setup(CorvaneRequestContext context)
        {
            foreach (var (sceneId, host) in InstanceReadonly.buildings)
            {
                // This comes before the CanStart check, so that goods waiting in a busy host are
                // counted too and aren't produced again needlessly. Hosts after the chosen one
                // aren't reached in this call.
                context.shared.MarkItemsAsPending(host.AllReadyItems, priority: 0);
                // The order matters: Enough remembers missing ingredients, so it runs only for a
                // host that can start and a recipe that was chosen. Ingredients are one step more
                // urgent than the product: if bread is needed at 4, its missing flour is wanted at
                // 5, and the flour's own ingredients at 6.
                if (!host.CanStart || Choose(host.data, context, out int priority) is not { } recipe || !context.Enough(recipe.cost, priority + 1))
                    continue;
                // Marks the products as started, so that the shared state knows of them before
                // they are collected.
                context.shared.MarkItemsAsStarted(recipe.rewards, priority: 0);
                return new() { building = sceneId, recipe = recipe, slot = host.FindFreeSlot() };
            }
            return null;
        }

        /// <summary>Returns the recipe whose products are needed most urgently.</summary>
        /// <remarks>If no products are needed, returns the first recipe if it costs nothing, otherwise null.</remarks>
        static RecipeData? Choose(BuildingRecipesData recipes, CorvaneRequestContext context, out int priority)
        {
            int level = context.shared.inventory.level;
            (var best, priority) = context.shared.CalculateMaxUseful(
                recipes.elements.Where(recipe => recipe.level <= level).Select(recipe => ((IEnumerable<ItemStack>)recipe.rewards, recipe)));
            // The list pattern also covers a host without recipes, which gives null.
            return best ?? (recipes.elements is [{ cost.Length: 0 } first, ..] ? first : null);
        }
    }
}
