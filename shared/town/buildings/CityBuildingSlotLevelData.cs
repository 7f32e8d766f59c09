namespace Corvane;

/// <summary>What raising a building to a level costs and needs, and what the building gives at that level.</summary>
public class CityBuildingSlotLevelData : IHasPrerequisites
{
    /// <summary>Columns of the designers' sheets.</summary>
    public enum Columns
    {
        Prosperity,
        Population,
        RequiredLevel,
        RequiredProsperity,
        Duration,
        Cost,
        FinishCost,
        Reward,
        TodoReward,
    }

    /// <summary>Spent when the work starts.</summary>
    [SheetColumn(Columns.Cost)]
    public ItemStack[] cost = [];

    /// <summary>Spent when it ends.</summary>
    public ItemStack[] finishCost = [];

    /// <summary>Given when it ends.</summary>
    [SheetColumn(Columns.Reward)]
    public ItemStack[] reward = [];

    [SheetColumn(Columns.Duration)]
    public Duration duration;

    [SheetColumn(Columns.RequiredLevel)]
    public int requiredLevel;

    [SheetColumn(Columns.RequiredProsperity)]
    public int requiredProsperity;

    [SheetColumn(Columns.Population)]
    public int population;

    [SheetColumn(Columns.Prosperity)]
    public int prosperity;

    /// <summary>For the quest that asks to build this level.</summary>
    [SheetColumn(Columns.TodoReward)]
    public ItemStack[] todoReward = [];

    public AssetReferenceGameObject levelView = new();

    [SheetColumn(Columns.FinishCost)]
    public DynamicItemsSheetRow FinishCostColumn
    {
        get => new(finishCost);
        set => finishCost = [.. value.GetItems()];
    }

    /// <summary>No player can get that far.</summary>
    public bool IsHidden => requiredLevel > GlobalConfigs.Instance.maxLevel;

    /// <summary>The building itself asks for a quest about this level. None does for now.</summary>
    public bool NeedGenerateQuest => false;

    public Requirement? GetRequirement() =>
        Requirement.Level(requiredLevel, CompareType.GreaterOrEqual) + Requirement.Prosperity(requiredProsperity);
}
