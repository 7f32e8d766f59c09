using Corvane.Modules;

namespace Corvane;

/// <summary>The state that <see cref="DefaultMarketGenerator"/> keeps during one refresh. Items become less likely each time they are offered.</summary>
public sealed class DefaultMarketContext : IMarketGeneratorContext
{
    /// <summary>The smallest positive number. With it, an item that was offered very often still isn't impossible.</summary>
    static readonly Fix64 SmallestWeight = new(raw: 1);

    readonly DefaultMarketGenerator _generator;

    /// <summary>All items that the market can sell, with the weights for ordinary slots.</summary>
    readonly FixItemWeight[] _availableItems;

    /// <summary>The available items that orders and ships ask for, with their own weights. A share of the slots is reserved for them.</summary>
    readonly List<FixItemWeight> _usefulItems;

    /// <summary>The number of slots that sell each item. Existing offers are only included if a new slot is being filled.</summary>
    readonly Dictionary<ItemData, int> _slotCountByItem = [];

    // The sums of the weights in both lists, or 0 until the first draw calculates them.
    Fix64 _totalWeight;
    Fix64 _totalWeightUseful;

    /// <summary>The number of reserved slots that are already used.</summary>
    int _usefulCount;

    public DefaultMarketContext(DefaultMarketGenerator generator, MarketGenerationContext context)
    {
        _generator = generator;
        var required = Cargoport.InstanceReadonly.Required.Concat(Orderboard.InstanceReadonly.Required)
            .Select(stack => stack.item)
            .OfType<ItemData>()
            .ToHashSet();
        // Must come first, because the weights depend on the counts.
        if (context.NewSlot)
            CountOffers(context.Market, required);

        var items = ItemsMap.Instance.AvailableForMarket(Inventory.InstanceReadonly.level).ToArray();
        _availableItems = [.. items.Select(Weigh)];
        _usefulItems = [.. items.Where(required.Contains).Select(Weigh)];
        if (context.NewSlot)
            _usefulItems.RemoveAll(row => CountOf(row.item) >= generator.maxUsefulDuplicate);
    }

    /// <summary>Returns a random item, or null if none is available.</summary>
    public ItemData? GetRandomItem(MarketGenerationContext context)
    {
        if (_availableItems.Length == 0)
            return null;
        int reserved = (int)MathF.Floor(_generator.usefulItemsPercent * context.Market.slots!.Length);
        if (_usefulCount < reserved && _usefulItems.Count > 0)
            return DrawUseful();
        return Draw(_availableItems, ref _totalWeight).item;
    }

    /// <summary>Draws an item for a reserved slot. If enough slots then sell the item, it can't be drawn here again.</summary>
    ItemData DrawUseful()
    {
        _usefulCount++;
        var row = Draw(_usefulItems, ref _totalWeightUseful);
        if (CountOf(row.item) >= _generator.maxUsefulDuplicate)
        {
            _totalWeightUseful -= row.weight;
            _usefulItems.Remove(row);
        }
        return row.item;
    }

    /// <summary>Draws an item and decreases its weight in this list. The other list has its own weights, so it isn't affected.</summary>
    /// <param name="items">The list.</param>
    /// <param name="totalWeight">The sum of its weights.</param>
    FixItemWeight Draw(IReadOnlyList<FixItemWeight> items, ref Fix64 totalWeight)
    {
        var row = items.SelectElement(ref totalWeight)!;
        var weight = DecreaseWeight(row.weight, 1);
        totalWeight -= row.weight - weight;
        row.weight = weight;
        _slotCountByItem[row.item] = CountOf(row.item) + 1;
        return row;
    }

    /// <summary>Counts how many existing offers sell each item, so that a new slot is less likely to repeat them.</summary>
    void CountOffers(Market market, HashSet<ItemData> required)
    {
        foreach (var item in market.slots!.OfType<MarketOffer>().SelectMany(offer => offer.reward).Select(stack => stack.item).OfType<ItemData>())
        {
            _slotCountByItem[item] = CountOf(item) + 1;
            if (required.Contains(item))
                _usefulCount++;
        }
    }

    int CountOf(ItemData item) => _slotCountByItem.GetValueOrDefault(item);

    /// <summary>Returns the item with its initial weight, which is lower if existing offers already sell the item.</summary>
    FixItemWeight Weigh(ItemData item) => new() { item = item, weight = DecreaseWeight(Fix64.One, CountOf(item)) };

    /// <summary>Decreases a weight once for each of <paramref name="count"/> offers.</summary>
    Fix64 DecreaseWeight(Fix64 weight, int count)
    {
        for (int i = 0; i < count; i++)
            weight /= (Fix64)_generator.weightLossFactor;
        return Fix64.Max(weight, SmallestWeight);
    }
}
