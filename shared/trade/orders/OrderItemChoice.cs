using Corvane.Modules;

namespace Corvane;

/// <summary>Chooses the items of one order at random: first the kind of production, such as fields or factories, then the item.</summary>
/// <remarks>
/// <para>Less busy factories are more likely than busy ones, and no item is chosen twice.</para>
/// <para>Hard orders are the other way round: they leave out the least busy buildings, and prefer items that take more effort.</para>
/// </remarks>
sealed class OrderItemChoice
{
    sealed class BuildingWeight : WeightedItem<ProductionBuildingData>;

    sealed class ItemWeight : WeightedItem<ItemData>;

    /// <summary>Orders prefer the products of less busy factories only if the player has at least this many factories.</summary>
    const int FactoriesToTellApart = 4;

    readonly DefaultOrderGenerator _settings;
    readonly bool _hardcore;

    // These lists contain what can still be chosen. An item is in the list of its source and in that of its building. DrawItem removes it from the first
    // one, and the method that draws from buildings from the second one. They also remove a source or building without further items.

    readonly List<DefaultOrderGenerator.ItemSourceWeight> _sources;
    readonly Dictionary<ItemSource, List<ItemData>> _itemsBySource = [];
    readonly Dictionary<ProductionBuildingData, List<ItemData>> _itemsByBuilding = [];

    /// <summary>The pens, least busy first.</summary>
    readonly List<ProductionBuildingData> _animals = [];

    /// <summary>The factories, least busy first.</summary>
    readonly List<BuildingWeight> _factories = [];

    /// <summary>The items of all factories for hard orders, which don't choose a factory first. Empty for ordinary ones.</summary>
    readonly List<ItemData> _factoryItems = [];

    public OrderItemChoice(DefaultOrderGenerator settings, int level, IReadOnlyCollection<ItemData> excluded, bool hardcore)
    {
        _settings = settings;
        _hardcore = hardcore;
        FindItems(level, excluded);
        FindBuildings(level);
        if (hardcore)
        {
            DropIdleBuildings(OrderBoardConfig.Instance.hardcoreGenerator);
            _factoryItems.AddRange(_factories.SelectMany(factory => _itemsByBuilding[factory.item]));
        }
        else
            WeighFactories();

        _sources = [.. settings.itemSourceWeights
            .Where(row => _itemsBySource.ContainsKey(row.item) && !(hardcore && row.item is ItemSource.Field or ItemSource.Tree))];
    }

    /// <summary>Chooses the given number of items. If there are too few, the settings' fallback item takes the place of the missing ones.</summary>
    public List<ItemData> Draw(int count)
    {
        var items = new List<ItemData>();
        while (items.Count < count)
            items.Add(DrawItem());
        return items;
    }

    void FindItems(int level, IReadOnlyCollection<ItemData> excluded)
    {
        var map = ItemsMap.Instance;
        foreach (var item in map.AvailableForOrder(level))
        {
            if (excluded.Contains(item))
                continue;
            if (map.GetSource(item.itemId) is not { } source)
            {
                Logger.Current.LogWarning($"Unknown ItemSource for item {item.itemIdAsString}");
                continue;
            }
            _itemsBySource.AddToList(source, item);
            if (map.GetProductionBuilding(item.itemId, out _) is { } building)
                _itemsByBuilding.AddToList(building, item);
        }
    }

    /// <summary>Finds the buildings whose products orders can ask for. Pens count even if they aren't built, factories only if they are.</summary>
    void FindBuildings(int level)
    {
        // The least busy buildings come first. The methods below rely on that.
        foreach (var building in DefaultOrderGenerator.GetProductionBuildings(level))
        {
            if (!_itemsByBuilding.ContainsKey(building))
                continue;
            if (building.recipes is AnimalsRecipesData)
                _animals.Add(building);
            else if (building.recipes is FactoryRecipesData && PlayerMap.InstanceReadonly.HaveEntity(building.itemId))
                _factories.Add(new() { item = building, weight = _settings.defaultFactoryWeight });
        }
    }

    /// <summary>Makes the two least busy factories more likely, and the two busiest ones less likely.</summary>
    void WeighFactories()
    {
        if (_factories.Count < FactoriesToTellApart)
            return;
        _factories[0].weight = _factories[1].weight = _settings.unloadedFactoryWeight;
        _factories[^1].weight = _factories[^2].weight = _settings.loadedFactoryWeight;
    }

    /// <summary>Removes the least busy buildings, so that hard orders ask for products of busy ones.</summary>
    void DropIdleBuildings(HardcoreOrderGenerator hard)
    {
        DropFirst(_factories, hard.deleteFreeFactoryPercent);
        DropFirst(_animals, hard.deleteFreeAnimalsPercent);
    }

    /// <summary>Removes a percentage of the buildings from the beginning of the list. At least one is left.</summary>
    static void DropFirst<T>(List<T> buildings, int percent)
    {
        if (buildings.Count > 1)
            buildings.RemoveRange(0, Math.Clamp((int)MathF.Floor(percent / 100f * buildings.Count), 0, buildings.Count - 1));
    }

    ItemData DrawItem()
    {
        if (_sources.Count == 0)
        {
            Logger.Current.LogWarning("No item sources left. Will use fallback");
            return _settings.genericFallbackItem;
        }
        var source = _sources.SelectElement()!;
        var available = _itemsBySource[source.item];
        var item = source.item switch
        {
            ItemSource.Animals when _animals.Count > 0 => DrawFromAnimals(),
            ItemSource.Factory when _factoryItems.Count > 0 => Take(_factoryItems, byComplexity: true),
            ItemSource.Factory when !_hardcore && _factories.Count > 0 => DrawFromFactory(),
            // Fields and trees have no buildings to choose from. After all built factories, this also draws the products of unbuilt ones.
            _ => DrawFrom(available, _hardcore),
        };
        available.Remove(item);
        if (available.Count == 0)
            _sources.Remove(source);
        return item;
    }

    /// <summary>Draws a product of the least busy pen. Hard orders use any pen.</summary>
    ItemData DrawFromAnimals()
    {
        var house = _animals[_hardcore ? RNG.Instance.Range(0, _animals.Count) : 0];
        var items = _itemsByBuilding[house];
        var item = Take(items, _hardcore);
        if (items.Count == 0)
            _animals.Remove(house);
        return item;
    }

    ItemData DrawFromFactory()
    {
        var factory = _factories.SelectElement()!;
        var items = _itemsByBuilding[factory.item];
        var item = Take(items, byComplexity: false);
        if (items.Count == 0)
            _factories.Remove(factory);
        return item;
    }

    /// <summary>Draws an item and removes it from the list.</summary>
    static ItemData Take(List<ItemData> items, bool byComplexity)
    {
        var item = DrawFrom(items, byComplexity);
        items.Remove(item);
        return item;
    }

    /// <param name="items">The items to choose from.</param>
    /// <param name="byComplexity">Whether items that take more effort are more likely. Otherwise, all are equally likely.</param>
    static ItemData DrawFrom(List<ItemData> items, bool byComplexity)
    {
        if (!byComplexity)
            return items[RNG.Instance.Range(0, items.Count)];
        return items.ConvertAll(item => new ItemWeight { item = item, weight = (int)MathF.Round(item.complexity) }).SelectItem()!;
    }
}
