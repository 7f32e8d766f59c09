namespace Corvane;

/// <summary>The cost and requirements of one level of a building, and what the building gives at that level.</summary>
public class CityBuildingSlotLevelData : IHasPrerequisites
{
    /// <summary>The columns of this class in the designers' spreadsheets.</summary>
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

    /// <summary>The price for starting the upgrade.</summary>
    [SheetColumn(Columns.Cost)]
    public ItemStack[] cost = [];

    /// <summary>The price for finishing the upgrade, paid after its <see cref="duration"/> has passed. Always empty at present.</summary>
    public ItemStack[] finishCost = [];

    /// <summary>The award for finishing the upgrade.</summary>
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

    /// <summary>The award of the quest that asks for this level.</summary>
    [SheetColumn(Columns.TodoReward)]
    public ItemStack[] todoReward = [];

    public AssetReferenceGameObject levelView = new();

    [SheetColumn(Columns.FinishCost)]
    public DynamicItemsSheetRow FinishCostColumn
    {
        get => new(finishCost);
        set => finishCost = [.. value.GetItems()];
    }

    /// <summary>Whether this building level requires a player level that can't be reached yet.</summary>
    public bool IsHidden => requiredLevel > GlobalConfigs.Instance.maxLevel;

    /// <summary>Whether a quest for this level is generated automatically. Always false at present.</summary>
    public bool NeedGenerateQuest => false;

    public Requirement? GetRequirement() =>
        Requirement.Level(requiredLevel, CompareType.GreaterOrEqual) + Requirement.Prosperity(requiredProsperity);
}
