namespace Corvane.Modules;

// Generates the orders and awards of ships. Client and server must use the same random numbers in the same order.
public sealed partial class Cargoport
{
    /// <summary>Returns a ship with the next order. The predefined orders for new players come first.</summary>
    CargoportShip? GetNextOrder() =>
        numOrder < Config.firstOrders.Length ? CreateOrder([.. Config.firstOrders[numOrder++].required]) : GenerateOrder();

    /// <summary>Returns a ship with a random order, or null if there is no item to ask for.</summary>
    CargoportShip? GenerateOrder()
    {
        int level = Inventory.InstanceReadonly.level;
        var candidates = ItemsMap.Instance.AvailableForPort(Config.GetItemsLevel(level)).ToList();
        if (candidates.Count == 0)
            return null;
        var onBoard = Orderboard.InstanceReadonly.Required.Select(stack => stack.item).OfType<ItemData>().Distinct().ToList();
        int total = 0;
        int left = Config.slotCountWeights.SelectItem(ref total);
        var difficulty = Config.difficultByLevel.Current;

        var required = new List<CargoportItem>();
        for (int kind = 1; kind <= Config.maxUniqueItems && left > 0; kind++)
        {
            var target = RNG.Instance.Range(difficulty);
            var item = DifficultyItemSelector.GetRandomItem(candidates, target, onBoard, Config.amountLimits, Config.maxItemWeight, out int amount);
            if (candidates.Count > 1)
                candidates.Remove(item);
            int slots = kind == Config.maxUniqueItems ? left : RNG.Instance.Range(1, Math.Min(left, Config.maxItemDuplicates) + 1);
            required.AddRange(Enumerable.Repeat(new CargoportItem { item = ItemStack.Item(item, amount) }, slots));
            left -= slots;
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

    /// <summary>Returns the awards of the next pool. Each pool is used as often as its configuration says, the last one forever.</summary>
    List<ItemStack> GetNextPool()
    {
        int fills = awardPoolIdx;
        var pool = Config.awardPools[^1];
        foreach (var candidate in Config.awardPools)
        {
            fills -= candidate.repeat;
            if (fills >= 0 && candidate.repeat != 0)
                continue;
            pool = candidate;
            break;
        }
        if (pool.repeat != 0)
            awardPoolIdx++;
        return [.. pool.awards];
    }
}
