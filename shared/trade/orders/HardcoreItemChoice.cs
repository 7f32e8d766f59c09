using Corvane.Modules;

namespace Corvane;

/// <summary>Chooses the items of hard orders. Leaves out fields, trees and the least busy buildings, and prefers items that take more effort.</summary>
sealed class HardcoreItemChoice : OrderItemChoice
{
    sealed class CandidateWeight : WeightedItem<OrderCandidate>;

    public HardcoreItemChoice(DefaultOrderGenerator settings, int level, OrderCandidates candidates) : base(settings, level, candidates)
    {
        var hardSettings = OrderBoardConfig.Instance.hardcoreGenerator;
        RemoveLeastBusy(Pens, hardSettings.deleteFreeAnimalsPercent);
        RemoveLeastBusy(Factories, hardSettings.deleteFreeFactoryPercent);
    }

    protected override bool IsAllowed(ItemSource source) => source is not (ItemSource.Field or ItemSource.Tree);

    protected override ProductionBuildingData ChoosePen(List<ProductionBuildingData> pens) => pens[RNG.Instance.Range(0, pens.Count)];

    /// <summary>Returns all factories, so that only the effort decides between their products.</summary>
    protected override List<ProductionBuildingData> ChooseFactories(List<ProductionBuildingData> factories) => factories;

    /// <summary>Returns a random item. An item that takes twice the effort is twice as likely.</summary>
    protected override OrderCandidate ChooseCandidate(List<OrderCandidate> candidates) => candidates
        .ConvertAll(candidate => new CandidateWeight { item = candidate, weight = (int)MathF.Round(candidate.Item.complexity) }).SelectItem()!;

    /// <summary>Removes a percentage of the buildings from the beginning of the list, but leaves at least one.</summary>
    static void RemoveLeastBusy(List<ProductionBuildingData> buildings, int percent)
    {
        if (buildings.Count > 1)
            buildings.RemoveRange(0, Math.Clamp((int)MathF.Floor(percent / 100f * buildings.Count), 0, buildings.Count - 1));
    }
}
