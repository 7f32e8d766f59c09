using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Works on the farm for the simulated player <see cref="SimulatedPlayer"/>: collects finished products and produces what is needed.</summary>
sealed class SimulatedPlayerFarm
{
    /// <summary>The player produces more of an item, even if nothing asks for it, until the barn contains this number.</summary>
    const int Stock = 12;

    /// <summary>Returns the items that are needed but neither stored nor in production, including ingredients.</summary>
    public Dictionary<ItemId, int> Wants()
    {
        var there = GetWork();
        foreach (var stack in Inventory.InstanceReadonly.GetItems<ItemData>())
            Add(there, stack);
        var wants = new Dictionary<ItemId, int>();
        foreach (var stack in Required)
            Want(wants, there, stack);
        return wants;
    }

    /// <summary>The items that orders, ships, tales and the bureau ask for.</summary>
    public static IEnumerable<ItemStack> Required =>
    [
        .. Orderboard.InstanceReadonly.Required, .. Cargoport.InstanceReadonly.Required, .. SimulatedPlayerTales.Required,
        .. ArchitectureBureau.InstanceReadonly is { IsCooldown: false, order: { } order } ? order.required : [],
    ];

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

    /// <summary>Returns the request that removes a decayed tree, so that a new one can be bought. Null if no tree has decayed.</summary>
    public RequestBase? ChopTree() =>
        Recipes.InstanceReadonly.buildings.FirstOrDefault(entry => entry.Value is RecipeHostTree { IsDecayed: true }) is { Value: not null } old
            ? new Recipes.ChopTree { building = old.Key }
            : null;

    public RequestBase? Produce() => MakeFeed() ?? Start();

    static IEnumerable<ItemStack> Rewards(RecipeHost host) => host.RecipeFromSlot(host.FindFinishedSlot())!.rewards;

    static void Want(Dictionary<ItemId, int> wants, Dictionary<ItemId, int> there, ItemStack stack)
    {
        if (stack.stackType != StackType.Item)
            return;
        int taken = Math.Min(there.GetValueOrDefault(stack.itemId), stack.amount);
        there[stack.itemId] = there.GetValueOrDefault(stack.itemId) - taken;
        if (taken == stack.amount)
            return;
        var missing = stack.WithAmount(stack.amount - taken);
        Add(wants, missing);
        foreach (var part in ItemsMap.Instance.GetRecipe(stack.itemId)?.cost ?? [])
            Want(wants, there, part.WithAmount(part.amount * missing.amount));
    }

    static void Add(Dictionary<ItemId, int> goods, ItemStack stack) => goods[stack.itemId] = goods.GetValueOrDefault(stack.itemId) + stack.amount;

    /// <summary>Returns the request that starts a useful recipe, or null if there is none. Fields are considered last.</summary>
    RequestBase? Start()
    {
        var (wants, work) = (Wants(), GetWork());
        foreach (var (building, host) in Recipes.InstanceReadonly.buildings.OrderBy(entry => entry.Value is RecipeHostFarm))
        {
            if (!host.CanStart || host is RecipeHostTree || PlayerMap.InstanceReadonly.objects[building] is PlayerBuilding { IsBuilt: false })
                continue;
            var recipe = host.data.elements.Where(CanPay)
                .OrderByDescending(recipe => recipe.rewards.Max(reward => wants.GetValueOrDefault(reward.itemId)) > 0)
                .ThenBy(recipe => CountAll(recipe.rewards[0]))
                .FirstOrDefault(recipe =>
                    recipe.rewards.Any(reward => wants.ContainsKey(reward.itemId) || CountAll(reward) < Stock && HasRoom)
                    || SimulatedPlayerEvents.IsWorkOfTheDay(recipe));
            if (recipe != null)
                return new Recipes.AddRecipes { recipe = recipe, list = [new(building, host.FindFreeSlot())] };
        }
        return null;

        int CountAll(ItemStack good) => Inventory.InstanceReadonly.Count(good.itemId) + work.GetValueOrDefault(good.itemId);
    }

    static bool HasRoom => Inventory.InstanceReadonly.storage < Inventory.InstanceReadonly.storageLimit * 3 / 4;

    /// <summary>Returns the products of all recipes that the player has started but not collected yet.</summary>
    static Dictionary<ItemId, int> GetWork()
    {
        var work = new Dictionary<ItemId, int>();
        foreach (var stack in Recipes.InstanceReadonly.buildings.Values.SelectMany(host => host.AllPendingItems))
            if (stack.stackType == StackType.Item)
                Add(work, stack);
        return work;
    }

    static bool CanPay(RecipeData recipe) => recipe.CanUse && !recipe.IsGoldenFeed && Inventory.InstanceReadonly.Enough(recipe.cost, checkForDuplicates: true);

    static RequestBase? MakeFeed()
    {
        foreach (var (building, mill) in Manufacture.InstanceReadonly.buildings)
        {
            var settings = mill.Data.manufacture;
            if (mill.CountFreeSlots() == 0 || settings.RewardItem is not { } feed || Inventory.InstanceReadonly.Count(feed.itemId) >= Stock)
                continue;
            // Keeps some crops for factories and orders.
            var load = settings.incoming.Select(entry => entry.item)
                .FirstOrDefault(item => Inventory.InstanceReadonly.Count(item) >= item.amount + 3);
            if (load.exists)
                return new Manufacture.PutItemRequest { sceneId = building, incoming = load };
        }
        return null;
    }
}
