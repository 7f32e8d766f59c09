namespace Corvane.Modules;

// Generates the orders and awards of ships. Client and server must use the same random numbers in the same order.
public sealed partial class Cargoport
{
    /// <summary>Returns a ship with the next order. The predefined orders for new players come first.</summary>
    CargoportShip? GetNextOrder()
    {
        if (numOrder >= Config.firstOrders.Length)
            return GenerateOrder();
        var order = Config.firstOrders[numOrder];
        numOrder++;
        return CreateOrder([.. order.required]);
    }

    /// <summary>Returns a ship with a random order, or null if there is no item to ask for.</summary>
    CargoportShip? GenerateOrder()
    {
        int level = Inventory.InstanceReadonly.level;
        var candidates = ItemsMap.Instance.AvailableForPort(Config.GetItemsLevel(level)).ToList();
        if (candidates.Count == 0)
            return null;
        var onBoard = Orderboard.InstanceReadonly.Required.Select(stack => stack.item).OfType<ItemData>().Distinct().ToList();
        int freeSlots = Config.slotCountWeights.SelectItem();
        var difficulty = Config.difficultByLevel.Current;

        var required = new List<CargoportItem>();
        for (int kind = 1; kind <= Config.maxUniqueItems && freeSlots > 0; kind++)
        {
            var target = RNG.Instance.Range(difficulty);
            var item = DifficultyItemSelector.GetRandomItem(candidates, target, onBoard, Config.amountLimits, Config.maxItemWeight, out int amount);
            // Each item is used only once, except for the last candidate, so that there is always one.
            if (candidates.Count > 1)
                candidates.Remove(item);
            // The last item fills all remaining slots, even if these are more than one item should get.
            bool isLast = kind == Config.maxUniqueItems;
            int slots = isLast ? freeSlots : RNG.Instance.Range(1, Math.Min(freeSlots, Config.maxItemDuplicates) + 1);
            required.AddRange(Enumerable.Repeat(new CargoportItem { item = ItemStack.Item(item, amount) }, slots));
            freeSlots -= slots;
        }
        return CreateOrder([.. required]);
    }

    CargoportShip CreateOrder(CargoportItem[] required)
    {
        var ship = new CargoportShip { required = required, generated = Timestamp.Now, award = new CargoportItem[required.Length] };
        for (int i = 0; i < required.Length; i++)
            ship.award[i].item = Inventory.InstanceReadonly.ExpandAward(TakeAwardFromPool(), recursive: true).First();
        AnalyticsEvent.NewCargoOrder(ship).ServerTrack();
        return ship;
    }

    /// <summary>Takes one random unit from the pool of awards. Refills the pool if it is empty.</summary>
    ItemStack TakeAwardFromPool()
    {
        if (currentPool.Count == 0)
            currentPool = GetNextPool();
        int index = RNG.Instance.To(currentPool.Count);
        var stack = currentPool[index];
        if (stack.amount > 1)
            currentPool[index] = stack.WithAmount(stack.amount - 1);
        else
            currentPool.RemoveAt(index);
        return stack.WithAmount(1);
    }

    /// <summary>Returns the awards of the next pool, and counts them as given out.</summary>
    List<ItemStack> GetNextPool()
    {
        var pool = FindPool(awardPoolIdx);
        bool repeatsForever = pool.repeat == 0;
        if (!repeatsForever)
            awardPoolIdx++;
        return [.. pool.awards];
    }

    /// <summary>Returns the pool that follows after a number of used ones. Each is used as often as its configuration says, the last one forever.</summary>
    static CargoportConfig.AwardPool FindPool(int used)
    {
        foreach (var pool in Config.awardPools)
        {
            if (pool.repeat == 0 || used < pool.repeat)
                return pool;
            used -= pool.repeat;
        }
        return Config.awardPools[^1];
    }
}
