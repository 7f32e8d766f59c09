/*
 * Chooses the mayor's next farm request from the current read-only game state, without sending it.
 * Collect looks for finished goods that fit into the store, while Produce tries the feed mills
 * first and then the recipe buildings. Each call returns at most one request, or null if there is
 * nothing to do, so the caller has to apply it before asking again. Wants gathers the demand that
 * decides which recipes Start prefers.
 */
using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>What the mayor does on the farm: takes what is ready, and makes what somebody asks for.</summary>
sealed class MayorsFarm
{
    /// <summary>Crops and feed that are always kept in store.</summary>
    const int Stock = 12;

    /// <summary>All that is asked for and not there, with all that it is made of.</summary>
    public Dictionary<ItemId, int> Wants()
    {
        var wants = new Dictionary<ItemId, int>();
        foreach (var stack in Orderboard.InstanceReadonly.Required)
            Want(wants, stack);
        foreach (var stack in Cargoport.InstanceReadonly.Required)
            Want(wants, stack);
        foreach (var stack in MayorsTales.Required)
            Want(wants, stack);
        foreach (var stack in ArchitectureBureau.InstanceReadonly is { IsCooldown: false, order: { } order } ? order.required : [])
            Want(wants, stack);
        // The store is subtracted only after all demands are summed, so it isn't counted twice:
        // orders for 5 and 4 with 6 in store leave 3 missing. Items that are fully covered drop
        // out, so being a key here means being short.
        return wants
            .Select(want => (want.Key, Missing: want.Value - Inventory.InstanceReadonly.Count(want.Key)))
            .Where(want => want.Missing > 0)
            .ToDictionary(want => want.Key, want => want.Missing);
    }

    public RequestBase? Collect()
    {
        // Goods that don't fit are passed over, so one large reward doesn't block smaller ones in
        // other buildings.
        foreach (var (building, host) in Recipes.InstanceReadonly.buildings)
            if (host.Finished && Inventory.InstanceReadonly.EnoughStorageLimit(Rewards(host)))
                return new Recipes.CollectRecipes { list = [new(building, host.FindFinishedSlot())] };
        foreach (var (building, mill) in Manufacture.InstanceReadonly.buildings)
            for (int slot = 0; slot < mill.storage.Length; slot++)
                if (mill.storage[slot].stack is { } portion && Inventory.InstanceReadonly.EnoughStorageLimit(portion))
                    return new Manufacture.CollectItemsRequest { sceneId = building, slots = [slot] };
        return null;
    }

    public RequestBase? Produce() => MakeFeed() ?? Start();

    /// <summary>
    /// Call it only for a host that is Finished; otherwise there may be no recipe in the slot to
    /// read.
    /// </summary>
    static IEnumerable<ItemStack> Rewards(RecipeHost host) => host.RecipeFromSlot(host.FindFinishedSlot())!.rewards;

    /// <summary>
    /// Adds a stack and, recursively, the cost of its recipe: 2 pieces that cost 3 crops each add 6
    /// crops. It ends at items without a recipe, so recipes must not form a circle.
    /// </summary>
    static void Want(Dictionary<ItemId, int> wants, ItemStack stack)
    {
        if (stack.stackType != StackType.Item)
            return;
        wants[stack.itemId] = wants.GetValueOrDefault(stack.itemId) + stack.amount;
        foreach (var part in ItemsMap.Instance.GetRecipe(stack.itemId)?.cost ?? [])
            Want(wants, part.WithAmount(part.amount * stack.amount));
    }

    /// <summary>The first recipe that is wanted and can be paid; on idle fields, whatever runs low. Crops that ripen at once must not keep the workshops waiting.</summary>
    RequestBase? Start()
    {
        var wants = Wants();
        // False sorts before true, so farm fields come last.
        foreach (var (building, host) in Recipes.InstanceReadonly.buildings.OrderBy(entry => entry.Value is RecipeHostFarm))
        {
            if (!host.CanStart || host is RecipeHostTree || PlayerMap.InstanceReadonly.objects[building] is PlayerBuilding { IsBuilt: false })
                continue;
            // Payable recipes are sorted with wanted ones first, then by the smallest stock of
            // their first reward. The last step takes the first one with a reason to run, so null
            // means that the building stays idle. Each recipe needs at least one reward, or Max
            // throws.
            var recipe = host.data.elements.Where(CanPay)
                .OrderByDescending(recipe => recipe.rewards.Max(reward => wants.GetValueOrDefault(reward.itemId)) > 0)
                .ThenBy(recipe => Inventory.InstanceReadonly.Count(recipe.rewards[0].itemId))
                .FirstOrDefault(recipe => recipe.rewards.Any(reward => wants.ContainsKey(reward.itemId) || RunsLow(reward)) || MayorsEvents.IsWorkOfTheDay(recipe));
            if (recipe != null)
                return new Recipes.AddRecipes { recipe = recipe, list = [new(building, host.FindFreeSlot())] };
        }
        return null;
    }

    /// <summary>
    /// The store must also be under three quarters full, which leaves room for wanted goods: with a
    /// limit of 100, restocking stops at 75.
    /// </summary>
    static bool RunsLow(ItemStack reward) => Inventory.InstanceReadonly.Count(reward.itemId) < Stock
        && Inventory.InstanceReadonly.storage < Inventory.InstanceReadonly.storageLimit * 3 / 4;

    static bool CanPay(RecipeData recipe) => recipe.CanUse && !recipe.IsGoldenFeed && Inventory.InstanceReadonly.Enough(recipe.cost, checkForDuplicates: true);

    /// <summary>
    /// Loads the first mill that has a free slot and whose feed is below Stock. A load of 5 crops
    /// needs 8 in store, as 3 must remain.
    /// </summary>
    static RequestBase? MakeFeed()
    {
        foreach (var (building, mill) in Manufacture.InstanceReadonly.buildings)
        {
            var settings = mill.Data.manufacture;
            if (mill.CountFreeSlots() == 0 || settings.RewardItem is not { } feed || Inventory.InstanceReadonly.Count(feed.itemId) >= Stock)
                continue;
            // Keeps some crops to sow and to sell.
            var load = settings.incoming.Select(entry => entry.item)
                .FirstOrDefault(item => Inventory.InstanceReadonly.Count(item) >= item.amount + 3);
            // If no ingredient is plentiful enough, FirstOrDefault yields a default stack, and the
            // search goes on with the next mill.
            if (load.exists)
                return new Manufacture.PutItemRequest { sceneId = building, incoming = load };
        }
        return null;
    }
}
