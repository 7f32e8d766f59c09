namespace Corvane;

/// <summary>What raising a building to a level costs and needs, and what the building gives at that level.</summary>
public class CityBuildingSlotLevelData
{
    /// <summary>Spent when the work starts.</summary>
    public ItemStack[] cost = [];

    /// <summary>Spent when it ends.</summary>
    public ItemStack[] finishCost = [];

    /// <summary>Given when it ends.</summary>
    public ItemStack[] reward = [];

    public Duration duration;
    public int requiredLevel;
    public int requiredProsperity;
    public int population;
    public int prosperity;

    /// <summary>For the quest that asks to build this level.</summary>
    public ItemStack[] todoReward = [];

    public AssetReferenceGameObject levelView = new();
}
