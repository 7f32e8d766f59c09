namespace Corvane;

/// <summary>The hydroplanes, which fetch goods from islands.</summary>
public class HydroplaneData : GameItemSingleton<HydroplaneData>
{
    public struct PlaneCost
    {
        public int requiredPopulation;
        public ItemStack[] cost;
    }

    /// <summary>The pier.</summary>
    public SceneId needCitySlot;

    /// <summary>Prices of further planes, in the order in which they are bought.</summary>
    public PlaneCost[] planeCosts = [];

    public LevelDependency planesCountByLevel;
    public Variant<HydroplaneIslandData>[] islands = [];

    /// <summary>Goods that one flight brings.</summary>
    public int slotCount = 3;
}
