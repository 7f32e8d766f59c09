namespace Corvane;

/// <summary>The price, building time, reward and requirements of one copy of a building.</summary>
public class EntityPerInstanceData : IHasPrerequisites
{
    /// <summary>The columns of this class in the designers' spreadsheets.</summary>
    public enum Columns
    {
        RequiredLevel,
        RequiredPopulation,
        BuildDuration,
        ShopCost,
        FinishBuildingReward,
    }

    /// <summary>Empty data, for objects whose copies aren't described in the content files.</summary>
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

    /// <summary>Whether this copy of the building requires a level above the highest one, so that no player can get it.</summary>
    public bool IsHidden => requiredLevel > GlobalConfigs.Instance.maxLevel;

    public Requirement? GetRequirement() =>
        Requirement.Population(requiredPopulation) + Requirement.Level(requiredLevel, CompareType.GreaterOrEqual);
}
