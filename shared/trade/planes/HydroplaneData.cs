namespace Corvane;

/// <summary>The settings of the hydroplanes, which bring items from islands.</summary>
public class HydroplaneData : GameItemSingleton<HydroplaneData>, IHasPrerequisites
{
    public struct PlaneCost : IHasPrerequisites
    {
        public int requiredPopulation;
        public ItemStack[] cost;

        public readonly Requirement? GetRequirement() => Requirement.Population(requiredPopulation);
    }

    /// <summary>The lot of the pier.</summary>
    public SceneId needCitySlot;

    /// <summary>The prices of additional planes, in the order in which they are bought.</summary>
    public PlaneCost[] planeCosts = [];

    public LevelDependency planesCountByLevel;
    public Variant<HydroplaneIslandData>[] islands = [];

    /// <summary>The number of cargo slots in a plane.</summary>
    public int slotCount = 3;

    /// <summary>The player's level from which the pier can be built.</summary>
    public int Level => CityData.Instance.GetBuildingUnlockLevel(needCitySlot);

    public IEnumerable<HydroplaneIslandData> Islands => islands.Select(island => island.ToVariant()!);

    public Requirement? GetRequirement() => Requirement.CityBuildingUnlockedAndBuilt(needCitySlot);

    public HydroplaneIslandData? GetIslandByItemId(ItemId id) => islands.FirstOrDefault(island => island.itemId == id).ToVariant();

    /// <summary>Returns the first island that has the item, or null.</summary>
    /// <param name="item">The item.</param>
    /// <param name="amount">The amount in the island's award. 0 if no island has the item.</param>
    public HydroplaneIslandData? GetIsland(ItemData item, out int amount)
    {
        foreach (var (award, island) in GetAllRewards())
        {
            if (award.stackType != StackType.Item || award.itemId != item.itemId)
                continue;
            amount = award.amount;
            return island;
        }
        amount = 0;
        return null;
    }

    public IEnumerable<(ItemStack Award, HydroplaneIslandData Island)> GetAllRewards() =>
        Islands.SelectMany(island => island.award.Select(award => (award.award, island)));
}
