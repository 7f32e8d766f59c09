using Corvane.Kit;
using Corvane.Spending;
using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>The panel in which the player builds or upgrades a building in the town.</summary>
public sealed class CityBuildingScreen : BuildingPlanScreen, IScreenSetup<CityBuildingBehaviour>
{
    static readonly Lkey Build = "New building";
    static readonly Lkey Upgrade = "Upgrade";
    static readonly Lkey MaxLevel = "Finished";

    readonly Panel _profit = new() { With = [new Row { Gap = 12, Align = new(.5f) }] };
    readonly SkinButton _skinButton = new();

    public CityBuildingScreen()
    {
        Place(_profit, Anchor.BottomLeft, new(26, 36), new(230, 62));
        Place(_skinButton, Anchor.BottomLeft, new(262, 24), new(252, 80));
        Paper.Add(_profit, _skinButton);
    }

    /// <summary>The building for which the panel was opened last.</summary>
    public CityBuildingBehaviour entity { get; private set; } = null!;

    protected override Requirement? Missing => entity.GetRequirementWithDependencies()?.First();

    protected override ItemStack[] Cost => entity.levelData.cost;

    protected override LocationType? Location => LocationType.City;

    public Task Setup(CityBuildingBehaviour building)
    {
        entity = building;
        var data = building.slotData;
        data.sounds?.dialogEvent?.PlayOnceInDefault();
        ShowBuilding(building, data.caption, data.unlockCharacter, data.unlockDesc);
        ShowPlan(building.GetViewForLevel(building.clientLevel).guid, building.GetNextGains());
        ShowLevel(building.clientLevel, building.canUpgrade);
        _profit.Object.DestroyChildren();
        foreach (var now in building.GetProfitInfo())
            _profit.Add(new Pill(58, new Amount(GetIcon(now.type), $"{now.value}", 36)) { Color = Palette.Butter });
        _skinButton.Setup(building);
        Refresh();
        return Task.CompletedTask;
    }

    protected override void Refresh()
    {
        if (entity.canUpgrade)
            ShowNeeds(entity.isBuilt ? Upgrade : Build, Missing is null ? entity.profileSlot.GetBuildDuration() : Duration.Zero);
        else
            ShowNeeds(MaxLevel);
    }

    /// <summary>Closes the panel and starts the construction.</summary>
    protected override void Begin()
    {
        base.Begin();
        entity.Upgrade().Forget();
    }

    protected override Task LeadToRequirement(Requirement missing) =>
        entity.GetActiveDependencies().FirstOrDefault()?.Slot is { } other
            ? ItemFinderUtils.ShowEntity(other, needTap: false)
            : base.LeadToRequirement(missing);

    static string GetIcon(Requirement.Type type) => type == Requirement.Type.Population ? "population" : "prosperity";
}
