using Corvane.Modules;

namespace Corvane;

/// <summary>Chooses the items of one order at random: first the kind of production, such as fields or factories, then the item.</summary>
/// <remarks>
/// <para>Derived classes decide which buildings and items are preferred. A building is busy if orders and ships already ask for many of its products.</para>
/// <para>Client and server must draw the same random numbers, so their order must stay the same.</para>
/// </remarks>
abstract class OrderItemChoice
{
    readonly OrderCandidates _candidates;

    protected OrderItemChoice(DefaultOrderGenerator settings, int level, OrderCandidates candidates)
    {
        Settings = settings;
        _candidates = candidates;
        var buildings = DefaultOrderGenerator.GetProductionBuildings(level).Where(HasProductsLeft).ToList();
        Pens = buildings.FindAll(building => building.recipes is AnimalsRecipesData);
        Factories = buildings.FindAll(building => building.recipes is FactoryRecipesData && PlayerMap.InstanceReadonly.HaveEntity(building.itemId));
    }

    protected DefaultOrderGenerator Settings { get; }

    /// <summary>The animals' pens, least busy first. They count even if the player hasn't built them.</summary>
    protected List<ProductionBuildingData> Pens { get; }

    /// <summary>The factories that the player has built, least busy first.</summary>
    protected List<ProductionBuildingData> Factories { get; }

    /// <summary>Chooses the given number of items. If there are too few, the settings' fallback item takes the place of the missing ones.</summary>
    public List<ItemData> Choose(int count)
    {
        var items = new List<ItemData>();
        while (items.Count < count)
            items.Add(ChooseItem());
        return items;
    }

    /// <summary>Returns whether the order can ask for items from this kind of production.</summary>
    protected virtual bool IsAllowed(ItemSource source) => true;

    /// <summary>Returns the pen from whose products the next item is chosen.</summary>
    /// <param name="pens">Those of the <see cref="Pens"/> that have products left. Never empty.</param>
    protected abstract ProductionBuildingData ChoosePen(List<ProductionBuildingData> pens);

    /// <summary>Returns the factories from whose products the next item is chosen.</summary>
    /// <param name="factories">Those of the <see cref="Factories"/> that have products left. Never empty.</param>
    protected abstract List<ProductionBuildingData> ChooseFactories(List<ProductionBuildingData> factories);

    protected abstract OrderCandidate ChooseCandidate(List<OrderCandidate> candidates);

    ItemData ChooseItem()
    {
        var sources = Array.FindAll(Settings.itemSourceWeights, row => IsAllowed(row.item) && _candidates.FromSource(row.item).Count > 0);
        if (sources.Length == 0)
        {
            Logger.Current.LogWarning("No item sources left. Will use fallback");
            return Settings.genericFallbackItem;
        }
        var source = sources.SelectItem();
        var chosen = ChooseCandidate(ChooseProducts(source));
        _candidates.Remove(chosen);
        return chosen.Item;
    }

    /// <summary>Returns the items from which the next one is chosen: the products of certain pens or factories, or everything from the source.</summary>
    List<OrderCandidate> ChooseProducts(ItemSource source) => source switch
    {
        ItemSource.Animals when Pens.FindAll(HasProductsLeft) is { Count: > 0 } pens => _candidates.FromBuilding(ChoosePen(pens)),
        ItemSource.Factory when Factories.FindAll(HasProductsLeft) is { Count: > 0 } factories =>
            [.. ChooseFactories(factories).SelectMany(_candidates.FromBuilding)],
        // Includes the products of factories that the player hasn't built. Orders ask for them once the built ones have no products left.
        _ => _candidates.FromSource(source),
    };

    bool HasProductsLeft(ProductionBuildingData building) => _candidates.FromBuilding(building).Count > 0;
}
