namespace Corvane;

/// <summary>Picks an item, and as much of it as makes an order of the wanted difficulty.</summary>
public static class DifficultyItemSelector
{
    sealed class ItemWeight : WeightedItem<ItemData>
    {
        public int amount;
    }

    /// <param name="available">The candidates; not empty.</param>
    /// <param name="targetDifficulty">The difficulty of the whole stack.</param>
    /// <param name="orderboardItems">What the order board asks for already: picked less often.</param>
    /// <param name="amountLimits">The most that may be asked for, by source.</param>
    /// <param name="maxItemWeight">How much more often other items are picked.</param>
    /// <param name="amount">How much of the item.</param>
    /// <param name="accepts">May veto an item and its amount.</param>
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
