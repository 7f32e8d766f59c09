namespace Corvane;

/// <summary>Chooses an item for an order, and the amount that comes closest to the required difficulty.</summary>
public static class DifficultyItemSelector
{
    sealed class ItemWeight : WeightedItem<ItemData>
    {
        public int amount;
    }

    /// <param name="available">The items to choose from. Must not be empty.</param>
    /// <param name="targetDifficulty">The required difficulty: that of one unit, multiplied by the amount.</param>
    /// <param name="orderboardItems">Items that are less likely, because the order board already asks for them.</param>
    /// <param name="amountLimits">The maximum amount of an item, depending on its source.</param>
    /// <param name="maxItemWeight">The factor by which items that aren't in <paramref name="orderboardItems"/> are more likely.</param>
    /// <param name="amount">The chosen amount.</param>
    /// <param name="accepts">Returns false to reject an item with its amount. Null accepts all.</param>
    public static ItemData GetRandomItem(IEnumerable<ItemData> available, Fix64 targetDifficulty, IReadOnlyCollection<ItemData> orderboardItems,
        SourceLimit[] amountLimits, int maxItemWeight, out int amount, Func<ItemData, int, bool>? accepts = null)
    {
        var fitting = new List<ItemWeight>();
        ItemData? hardest = null;
        var greatest = Fix64.MinValue;
        foreach (var item in available)
        {
            var difficulty = (Fix64)item.complexity;
            if (difficulty <= Fix64.Zero)
                continue; // No amount of it would ever be enough.
            if (difficulty > greatest)
                (hardest, greatest) = (item, difficulty);
            if (difficulty > targetDifficulty)
                continue;
            int wanted = GetAmount(targetDifficulty, difficulty);
            if (wanted > amountLimits.GetLimit(item) || accepts?.Invoke(item, wanted) == false)
                continue;
            bool alreadyAsked = orderboardItems.Any(item.Equals);
            fitting.Add(new() { item = item, amount = wanted, weight = alreadyAsked ? 1 : maxItemWeight });
        }

        int total = 0;
        if (fitting.Count > 0 && fitting.SelectElement(ref total) is { } chosen)
        {
            amount = chosen.amount;
            return chosen.item!;
        }
        amount = hardest == null ? 1 : GetAmount(targetDifficulty, greatest);
        return hardest ?? available.First();
    }

    static int GetAmount(Fix64 target, Fix64 difficulty) => Math.Max((int)Fix64.Round(target / difficulty), 1);
}
