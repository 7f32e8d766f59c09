namespace Corvane;

/// <summary>The cost and requirements of one level of a town building, and what the building gives at that level.</summary>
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

    /// <summary>The price for finishing the upgrade, paid after its <see cref="duration"/> has passed.</summary>
    /// <remarks>The rules and the client support it, but no building in the content files has such a price.</remarks>
    public ItemStack[] finishCost = [];

    /// <summary>The award for finishing the upgrade.</summary>
    [SheetColumn(Columns.Reward)]
    public ItemStack[] reward = [];

    /// <summary>The time from the start of the upgrade until the player can finish it.</summary>
    [SheetColumn(Columns.Duration)]
    public Duration duration;

    /// <summary>The player's level from which the upgrade can start.</summary>
    [SheetColumn(Columns.RequiredLevel)]
    public int requiredLevel;

    /// <summary>The town's prosperity from which the upgrade can start.</summary>
    [SheetColumn(Columns.RequiredProsperity)]
    public int requiredProsperity;

    /// <summary>The population that the building gives at this level. Replaces that of the previous level.</summary>
    [SheetColumn(Columns.Population)]
    public int population;

    /// <summary>The prosperity that the building gives at this level. Replaces that of the previous level.</summary>
    [SheetColumn(Columns.Prosperity)]
    public int prosperity;

    /// <summary>The award of a generated quest that asks for this level. Not used at present: see <see cref="NeedGenerateQuest"/>.</summary>
    [SheetColumn(Columns.TodoReward)]
    public ItemStack[] todoReward = [];

    /// <summary>The building's model from this level on. Empty if the building keeps the model of the previous level.</summary>
    public AssetReferenceGameObject levelView = new();

    /// <summary>The <see cref="finishCost"/> in the form that the spreadsheets use, with one cell for each kind of item.</summary>
    [SheetColumn(Columns.FinishCost)]
    public DynamicItemsSheetRow FinishCostColumn
    {
        get => new(finishCost);
        set => finishCost = [.. value.GetItems()];
    }

    /// <summary>Whether this building level requires a player level that can't be reached yet.</summary>
    public bool IsHidden => requiredLevel > GlobalConfigs.Instance.maxLevel;

    /// <summary>Whether the client requests a <see cref="Modules.Quests.StartCityBuildingQuest"/> for this level. No building needs that yet.</summary>
    public bool NeedGenerateQuest => false;

    public Requirement? GetRequirement() =>
        Requirement.Level(requiredLevel, CompareType.GreaterOrEqual) + Requirement.Prosperity(requiredProsperity);
}
