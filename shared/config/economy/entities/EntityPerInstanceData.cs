namespace Corvane;

/// <summary>What one copy of a building costs and needs.</summary>
public class EntityPerInstanceData
{
    /// <summary>Stands for every copy that the design data doesn't describe.</summary>
    public static readonly EntityPerInstanceData Empty = new();

    public ItemStack[] shopCost = [];
    public Duration buildDuration;
    public ItemStack[] finishBuildingReward = [];
    public int requiredLevel;
    public int requiredPopulation;
}
