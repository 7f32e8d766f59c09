namespace Corvane;

/// <summary>Chooses a random item for an order, and the amount that comes closest to the required difficulty.</summary>
public static class DifficultyItemSelector
{
    /// <summary>Returns a random item. If none fits, returns the most difficult one, even if its amount exceeds the limit or isn't accepted.</summary>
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
        foreach (var item in available)
        {
            var difficulty = (Fix64)item.complexity;
            if (difficulty <= Fix64.Zero)
                continue; // No amount of it would ever be enough.
            if (hardest == null || difficulty > (Fix64)hardest.complexity)
                hardest = item;
            if (difficulty > targetDifficulty)
                continue;
            int wanted = GetAmount(item, targetDifficulty);
            if (wanted > amountLimits.GetLimit(item) || accepts?.Invoke(item, wanted) == false)
                continue;
            bool alreadyAsked = orderboardItems.Any(item.Equals);
            fitting.Add(new() { item = item, amount = wanted, weight = alreadyAsked ? 1 : maxItemWeight });
        }

        if (fitting.Count > 0)
        {
            var chosen = fitting.SelectElement()!;
            amount = chosen.amount;
            return chosen.item;
        }

        // No item fits.
        amount = hardest == null ? 1 : GetAmount(hardest, targetDifficulty);
        return hardest ?? available.First();
    }

    /// <summary>Returns the amount of an item that comes closest to the difficulty, but at least 1.</summary>
    static int GetAmount(ItemData item, Fix64 targetDifficulty) =>
        Math.Max((int)Fix64.Round(targetDifficulty / (Fix64)item.complexity), 1);

    sealed class ItemWeight : WeightedItem<ItemData>
    {
        public int amount;
    }
}
