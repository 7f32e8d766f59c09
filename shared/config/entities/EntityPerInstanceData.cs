namespace Corvane;

/// <summary>What one copy of a building costs and needs.</summary>
public class EntityPerInstanceData : IHasPrerequisites
{
    /// <summary>Columns of the designers' sheets.</summary>
    public enum Columns
    {
        RequiredLevel,
        RequiredPopulation,
        BuildDuration,
        ShopCost,
        FinishBuildingReward,
    }

    /// <summary>Stands for every copy that the design data doesn't describe.</summary>
    public static readonly EntityPerInstanceData Empty = new();

    [SheetColumn(Columns.ShopCost)]
    public ItemStack[] shopCost = [];

    [SheetColumn(Columns.BuildDuration)]
    public Duration buildDuration;

    [SheetColumn(Columns.FinishBuildingReward)]
    public ItemStack[] finishBuildingReward = [];

    [SheetColumn(Columns.RequiredLevel)]
    public int requiredLevel;

    [SheetColumn(Columns.RequiredPopulation)]
    public int requiredPopulation;

    /// <summary>No player can get that far.</summary>
    public bool IsHidden => requiredLevel > GlobalConfigs.Instance.maxLevel;

    public Requirement? GetRequirement() =>
        Requirement.Population(requiredPopulation) + Requirement.Level(requiredLevel, CompareType.GreaterOrEqual);
}
