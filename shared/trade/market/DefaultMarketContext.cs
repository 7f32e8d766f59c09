using Corvane.Modules;

namespace Corvane;

/// <summary>Chooses the items of ordinary offers, during one refresh of the market or for one new slot. Each choice makes its item less likely.</summary>
/// <remarks>
/// Items that orders and ships ask for are called useful here. A share of the market's slots is reserved for them. The other slots can sell any item,
/// including useful ones. There is a list of items for each kind of slot, with separate weights.
/// </remarks>
public sealed class DefaultMarketContext : IMarketGeneratorContext
{
    /// <summary>The smallest positive number. With it, an item that was offered very often still isn't impossible.</summary>
    static readonly Fix64 SmallestWeight = new(raw: 1);

    readonly DefaultMarketGenerator _generator;

    /// <summary>The items for slots that aren't reserved: everything that the market can sell.</summary>
    readonly FixItemWeight[] _availableItems;

    /// <summary>The items for reserved slots. A useful item is removed once enough slots sell it.</summary>
    readonly List<FixItemWeight> _usefulItems;

    /// <summary>The number of slots that sell each item, whether they are reserved or not.</summary>
    readonly Dictionary<ItemData, int> _slotCountByItem;

    /// <summary>The number of reserved slots that are already used. For a new slot, existing offers for useful items count, too.</summary>
    int _usefulCount;

    // The sums of the weights in the two lists. The first draw from a list calculates its sum, which is 0 until then.
    Fix64 _totalWeight;
    Fix64 _totalWeightUseful;

    public DefaultMarketContext(DefaultMarketGenerator generator, MarketGenerationContext context)
    {
        _generator = generator;
        var useful = Cargoport.InstanceReadonly.Required.Concat(Orderboard.InstanceReadonly.Required)
            .Select(stack => stack.item)
            .OfType<ItemData>()
            .ToHashSet();

        // A refresh replaces the existing offers, so they only count if a new slot is being filled.
        ItemData[] offered = context.NewSlot ? GetOfferedItems(context.Market) : [];
        _slotCountByItem = offered.CountBy(item => item).ToDictionary();
        _usefulCount = offered.Count(useful.Contains);

        // Items that are already offered begin with a lower weight.
        var items = ItemsMap.Instance.AvailableForMarket(Inventory.InstanceReadonly.level).ToArray();
        _availableItems = [.. items.Select(Weigh)];
        _usefulItems = [.. items.Where(useful.Contains).Select(Weigh)];
        if (context.NewSlot)
            _usefulItems.RemoveAll(row => HasEnoughSlots(row.item));
    }

    /// <summary>Chooses the item of the next offer. Returns null if the market can't sell anything at the player's level.</summary>
    public ItemData? GetRandomItem(MarketGenerationContext context)
    {
        if (_availableItems.Length == 0)
            return null;
        int reservedSlots = (int)MathF.Floor(_generator.usefulItemsPercent * context.Market.slots!.Length);
        bool isForReservedSlot = _usefulCount < reservedSlots && _usefulItems.Count > 0;
        return isForReservedSlot ? DrawUseful() : Draw(_availableItems, ref _totalWeight).item;
    }

    /// <summary>Draws an item for a reserved slot.</summary>
    ItemData DrawUseful()
    {
        _usefulCount++;
        var row = Draw(_usefulItems, ref _totalWeightUseful);
        if (HasEnoughSlots(row.item))
        {
            _usefulItems.Remove(row);
            _totalWeightUseful -= row.weight;
        }
        return row.item;
    }

    /// <summary>Draws an item from one of the lists, and decreases its weight there.</summary>
    /// <param name="items">The list.</param>
    /// <param name="totalWeight">The sum of the weights in this list.</param>
    FixItemWeight Draw(IReadOnlyList<FixItemWeight> items, ref Fix64 totalWeight)
    {
        var row = items.SelectElement(ref totalWeight)!;
        _slotCountByItem[row.item] = CountSlots(row.item) + 1;
        var newWeight = DecreaseWeight(row.weight, 1);
        totalWeight -= row.weight - newWeight;
        row.weight = newWeight;
        return row;
    }

    /// <summary>Returns the items in the market. A special offer can contain several, and each of them counts like an offer of its own.</summary>
    static ItemData[] GetOfferedItems(Market market) =>
        [.. market.slots!.OfType<MarketOffer>().SelectMany(offer => offer.reward).Select(stack => stack.item).OfType<ItemData>()];

    int CountSlots(ItemData item) => _slotCountByItem.GetValueOrDefault(item);

    /// <summary>Returns whether so many slots sell the item that it gets no more reserved ones.</summary>
    bool HasEnoughSlots(ItemData item) => CountSlots(item) >= _generator.maxUsefulDuplicate;

    FixItemWeight Weigh(ItemData item) => new() { item = item, weight = DecreaseWeight(Fix64.One, CountSlots(item)) };

    /// <summary>Decreases the weight of an item once for each of <paramref name="count"/> slots that sell it.</summary>
    Fix64 DecreaseWeight(Fix64 weight, int count)
    {
        for (int i = 0; i < count; i++)
            weight /= (Fix64)_generator.weightLossFactor;
        return Fix64.Max(weight, SmallestWeight);
    }
}
