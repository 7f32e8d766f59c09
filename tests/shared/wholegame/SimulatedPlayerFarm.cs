using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Works on the farm for the simulated player <see cref="SimulatedPlayer"/>: collects finished products and produces what is needed.</summary>
/// <remarks>The methods that return requests return null if there is nothing to do.</remarks>
sealed class SimulatedPlayerFarm
{
    /// <summary>The player produces more of an item, even if nothing asks for it, until the barn contains this number.</summary>
    const int Stock = 12;

    /// <summary>The number of each crop that isn't made into feed, but kept for factories and orders.</summary>
    const int CropsToKeep = 3;

    /// <summary>The items that orders, ships, tales and the bureau ask for.</summary>
    public static IEnumerable<ItemStack> Required =>
    [
        .. Orderboard.InstanceReadonly.Required, .. Cargoport.InstanceReadonly.Required, .. SimulatedPlayerTales.Required,
        .. ArchitectureBureau.InstanceReadonly is { IsCooldown: false, order: { } order } ? order.required : [],
    ];

    /// <summary>Whether the barn is less than three quarters full. Otherwise, the player starts only recipes for missing items.</summary>
    static bool HasRoom => Inventory.InstanceReadonly.storage < Inventory.InstanceReadonly.storageLimit * 3 / 4;

    public RequestBase? Collect()
    {
        foreach (var (building, host) in Recipes.InstanceReadonly.buildings)
            if (host.Finished && Inventory.InstanceReadonly.EnoughStorageLimit(Rewards(host)))
                return new Recipes.CollectRecipes { list = [new(building, host.FindFinishedSlot())] };
        foreach (var (building, mill) in Manufacture.InstanceReadonly.buildings)
            for (int slot = 0; slot < mill.storage.Length; slot++)
                if (mill.storage[slot].stack is { } portion && Inventory.InstanceReadonly.EnoughStorageLimit(portion))
                    return new Manufacture.CollectItemsRequest { sceneId = building, slots = [slot] };
        return null;
    }

    /// <summary>Returns the request that removes a decayed tree, so that a new one can be bought.</summary>
    public RequestBase? ChopTree() =>
        Recipes.InstanceReadonly.buildings.FirstOrDefault(entry => entry.Value is RecipeHostTree { IsDecayed: true }) is { Value: not null } old
            ? new Recipes.ChopTree { building = old.Key }
            : null;

    public RequestBase? Produce() => MakeFeed() ?? StartRecipe();

    /// <summary>Returns the items that are needed but neither stored nor in production, including ingredients.</summary>
    public Dictionary<ItemId, int> Wants()
    {
        var available = GetProduction();
        foreach (var stack in Inventory.InstanceReadonly.GetItems<ItemData>())
            Add(available, stack);
        var missing = new Dictionary<ItemId, int>();
        foreach (var stack in Required)
            Reserve(stack, available, missing);
        return missing;
    }

    /// <summary>Takes a needed stack from the available items. Adds the rest to the missing ones, and reserves its ingredients in the same way.</summary>
    static void Reserve(ItemStack needed, Dictionary<ItemId, int> available, Dictionary<ItemId, int> missing)
    {
        if (needed.stackType != StackType.Item)
            return;
        int owned = available.GetValueOrDefault(needed.itemId);
        int taken = Math.Min(owned, needed.amount);
        available[needed.itemId] = owned - taken;
        if (taken == needed.amount)
            return;
        var rest = needed.WithAmount(needed.amount - taken);
        Add(missing, rest);
        foreach (var ingredient in ItemsMap.Instance.GetRecipe(needed.itemId)?.cost ?? [])
            Reserve(ingredient.WithAmount(ingredient.amount * rest.amount), available, missing);
    }

    static void Add(Dictionary<ItemId, int> goods, ItemStack stack) => goods[stack.itemId] = goods.GetValueOrDefault(stack.itemId) + stack.amount;

    /// <summary>Returns the products of all recipes that the player has started but not collected yet.</summary>
    static Dictionary<ItemId, int> GetProduction()
    {
        var products = new Dictionary<ItemId, int>();
        foreach (var stack in Recipes.InstanceReadonly.buildings.Values.SelectMany(host => host.AllPendingItems))
            if (stack.stackType == StackType.Item)
                Add(products, stack);
        return products;
    }

    static IEnumerable<ItemStack> Rewards(RecipeHost host) => host.RecipeFromSlot(host.FindFinishedSlot())!.rewards;

    /// <summary>Returns the request that puts crops into a feed mill, if the player has little of its feed.</summary>
    static RequestBase? MakeFeed()
    {
        foreach (var (building, mill) in Manufacture.InstanceReadonly.buildings)
        {
            var settings = mill.Data.manufacture;
            if (mill.CountFreeSlots() == 0 || settings.RewardItem is not { } feed || Inventory.InstanceReadonly.Count(feed.itemId) >= Stock)
                continue;
            var load = settings.incoming.Select(entry => entry.item)
                .FirstOrDefault(item => Inventory.InstanceReadonly.Count(item) >= item.amount + CropsToKeep);
            if (load.exists)
                return new Manufacture.PutItemRequest { sceneId = building, incoming = load };
        }
        return null;
    }

    /// <summary>Returns the request that starts a useful recipe. Fields are considered last.</summary>
    RequestBase? StartRecipe()
    {
        var (missing, production) = (Wants(), GetProduction());
        foreach (var (building, host) in Recipes.InstanceReadonly.buildings.OrderBy(entry => entry.Value is RecipeHostFarm))
        {
            // Trees start their recipe automatically.
            if (!host.CanStart || host is RecipeHostTree || PlayerMap.InstanceReadonly.objects[building] is PlayerBuilding { IsBuilt: false })
                continue;
            // Missing items come first, then those of which the player has the fewest.
            var recipe = host.data.elements.Where(recipe => CanPay(recipe) && IsUseful(recipe))
                .OrderByDescending(IsMissing)
                .ThenBy(recipe => CountOwned(recipe.rewards[0]))
                .FirstOrDefault();
            if (recipe != null)
                return new Recipes.AddRecipes { recipe = recipe, list = [new(building, host.FindFreeSlot())] };
        }
        return null;

        bool IsUseful(RecipeData recipe) => IsMissing(recipe) || HasRoom && (IsScarce(recipe) || SimulatedPlayerEvents.IsWorkOfTheDay(recipe));

        bool IsMissing(RecipeData recipe) => recipe.rewards.Any(reward => missing.ContainsKey(reward.itemId));

        bool IsScarce(RecipeData recipe) => recipe.rewards.Any(reward => CountOwned(reward) < Stock);

        int CountOwned(ItemStack good) => Inventory.InstanceReadonly.Count(good.itemId) + production.GetValueOrDefault(good.itemId);
    }

    /// <summary>Returns whether the player can start a recipe now. Golden feed is never used.</summary>
    static bool CanPay(RecipeData recipe) => recipe.CanUse && !recipe.IsGoldenFeed && Inventory.InstanceReadonly.Enough(recipe.cost, checkForDuplicates: true);
}
