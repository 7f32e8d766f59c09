using Corvane.Modules;

namespace Corvane;

/// <summary>Chooses the items of one order at random: first the kind of production, such as fields or factories, then the item.</summary>
/// <remarks>
/// <para>A building is busy if orders and ships already ask for many of its products. Ordinary orders prefer the products of less busy buildings.</para>
/// <para>Hard orders leave out fields, trees and the least busy buildings, and prefer items that take more effort.</para>
/// <para>Client and server must draw the same random numbers, so their order must stay the same.</para>
/// </remarks>
sealed class OrderItemChoice
{
    /// <summary>An item that can be chosen.</summary>
    /// <param name="Item">The item.</param>
    /// <param name="Source">The kind of production.</param>
    /// <param name="Building">The building that produces the item, or null if it comes from elsewhere, such as an island.</param>
    sealed record Candidate(ItemData Item, ItemSource Source, ProductionBuildingData? Building);

    sealed class CandidateWeight : WeightedItem<Candidate>;

    sealed class FactoryWeight : WeightedItem<ProductionBuildingData>;

    readonly DefaultOrderGenerator _settings;
    readonly bool _hardcore;

    /// <summary>The items that are left. Each one is removed when it is chosen, so that no item is chosen twice.</summary>
    readonly List<Candidate> _candidates;

    /// <summary>The animals' pens, least busy first. They count even if the player hasn't built them.</summary>
    readonly List<ProductionBuildingData> _pens;

    /// <summary>The factories that the player has built, least busy first.</summary>
    readonly List<FactoryWeight> _factories;

    public OrderItemChoice(DefaultOrderGenerator settings, int level, IReadOnlyCollection<ItemData> excluded, bool hardcore)
    {
        _settings = settings;
        _hardcore = hardcore;
        _candidates = FindCandidates(level, excluded);

        var buildings = DefaultOrderGenerator.GetProductionBuildings(level).Where(HasProductsLeft).ToList();
        _pens = buildings.FindAll(building => building.recipes is AnimalsRecipesData);
        var factories = buildings.FindAll(building => building.recipes is FactoryRecipesData && PlayerMap.InstanceReadonly.HaveEntity(building.itemId));
        if (hardcore)
        {
            var hardSettings = OrderBoardConfig.Instance.hardcoreGenerator;
            RemoveLeastBusy(_pens, hardSettings.deleteFreeAnimalsPercent);
            RemoveLeastBusy(factories, hardSettings.deleteFreeFactoryPercent);
        }
        _factories = [.. factories.Select((factory, index) => new FactoryWeight { item = factory, weight = GetFactoryWeight(index, factories.Count) })];
    }

    /// <summary>Chooses the given number of items. If there are too few, the settings' fallback item takes the place of the missing ones.</summary>
    public List<ItemData> Draw(int count)
    {
        var items = new List<ItemData>();
        while (items.Count < count)
            items.Add(DrawItem());
        return items;
    }

    static List<Candidate> FindCandidates(int level, IReadOnlyCollection<ItemData> excluded)
    {
        var map = ItemsMap.Instance;
        var candidates = new List<Candidate>();
        foreach (var item in map.AvailableForOrder(level).Where(item => !excluded.Contains(item)))
            if (map.GetSource(item.itemId) is { } source)
                candidates.Add(new(item, source, map.GetProductionBuilding(item.itemId, out _)));
            else
                Logger.Current.LogWarning($"Unknown ItemSource for item {item.itemIdAsString}");
        return candidates;
    }

    /// <summary>Removes a percentage of the buildings from the beginning of the list, but leaves at least one.</summary>
    static void RemoveLeastBusy(List<ProductionBuildingData> buildings, int percent)
    {
        if (buildings.Count > 1)
            buildings.RemoveRange(0, Math.Clamp((int)MathF.Floor(percent / 100f * buildings.Count), 0, buildings.Count - 1));
    }

    /// <summary>Returns the weight of a factory in ordinary orders. The two least busy and the two busiest ones have their own.</summary>
    int GetFactoryWeight(int index, int count)
    {
        if (count < 4)
            return _settings.defaultFactoryWeight; // The two groups would overlap.
        if (index < 2)
            return _settings.unloadedFactoryWeight;
        return index >= count - 2 ? _settings.loadedFactoryWeight : _settings.defaultFactoryWeight;
    }

    ItemData DrawItem()
    {
        var sources = Array.FindAll(_settings.itemSourceWeights, row => IsAvailable(row.item));
        if (sources.Length == 0)
        {
            Logger.Current.LogWarning("No item sources left. Will use fallback");
            return _settings.genericFallbackItem;
        }
        var choices = DrawChoices(sources.SelectItem());
        var chosen = _hardcore ? DrawByEffort(choices) : choices[RNG.Instance.Range(0, choices.Count)];
        _candidates.Remove(chosen);
        return chosen.Item;
    }

    bool IsAvailable(ItemSource source)
    {
        if (_hardcore && source is ItemSource.Field or ItemSource.Tree)
            return false;
        return _candidates.Exists(candidate => candidate.Source == source);
    }

    /// <summary>Returns the items from which the next one is drawn: the products of certain pens or factories, or everything from the source.</summary>
    List<Candidate> DrawChoices(ItemSource source)
    {
        List<ProductionBuildingData> buildings = source switch
        {
            ItemSource.Animals => DrawPen(),
            ItemSource.Factory => DrawFactories(),
            _ => [],
        };
        // Once the built factories have no products left, orders also ask for those of other factories.
        return buildings.Count > 0
            ? [.. buildings.SelectMany(building => _candidates.Where(candidate => Equals(candidate.Building, building)))]
            : _candidates.FindAll(candidate => candidate.Source == source);
    }

    /// <summary>Returns the least busy pen, or a random one for hard orders. Empty if no pen has products left.</summary>
    List<ProductionBuildingData> DrawPen()
    {
        var pens = _pens.FindAll(HasProductsLeft);
        if (pens.Count == 0)
            return [];
        return [pens[_hardcore ? RNG.Instance.Range(0, pens.Count) : 0]];
    }

    /// <summary>Returns a random factory, or all of them for hard orders. Empty if no factory has products left.</summary>
    List<ProductionBuildingData> DrawFactories()
    {
        var factories = _factories.FindAll(factory => HasProductsLeft(factory.item));
        if (_hardcore || factories.Count == 0)
            return factories.ConvertAll(factory => factory.item);
        return [factories.SelectItem()!];
    }

    /// <summary>Draws an item. Those that take more effort are more likely.</summary>
    static Candidate DrawByEffort(List<Candidate> choices) =>
        choices.ConvertAll(choice => new CandidateWeight { item = choice, weight = (int)MathF.Round(choice.Item.complexity) }).SelectItem()!;

    bool HasProductsLeft(ProductionBuildingData building) => _candidates.Exists(candidate => Equals(candidate.Building, building));
}
