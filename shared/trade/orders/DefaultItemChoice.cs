using Corvane.Modules;

namespace Corvane;

/// <summary>Chooses the items of ordinary orders. Prefers the products of buildings from which other orders and ships need few.</summary>
sealed class DefaultItemChoice(DefaultOrderGenerator settings, int level, OrderCandidates candidates) : OrderItemChoice(settings, level, candidates)
{
    /// <summary>The number of factories that count as the busiest ones, and also of those that count as the least busy ones.</summary>
    const int GroupSize = 2;

    sealed class FactoryWeight : WeightedItem<ProductionBuildingData>;

    /// <summary>Returns the least busy pen.</summary>
    protected override ProductionBuildingData ChoosePen(List<ProductionBuildingData> pens) => pens[0];

    /// <summary>Returns one random factory. Less busy ones are more likely.</summary>
    protected override List<ProductionBuildingData> ChooseFactories(List<ProductionBuildingData> factories) =>
        [factories.ConvertAll(factory => new FactoryWeight { item = factory, weight = GetWeight(factory) }).SelectItem()!];

    protected override OrderCandidate ChooseCandidate(List<OrderCandidate> candidates) => candidates[RNG.Instance.Range(0, candidates.Count)];

    int GetWeight(ProductionBuildingData factory)
    {
        bool groupsOverlap = Factories.Count < 2 * GroupSize;
        if (groupsOverlap)
            return Settings.defaultFactoryWeight;
        int index = Factories.IndexOf(factory); // The least busy factory is the first.
        if (index < GroupSize)
            return Settings.unloadedFactoryWeight;
        return index >= Factories.Count - GroupSize ? Settings.loadedFactoryWeight : Settings.defaultFactoryWeight;
    }
}
