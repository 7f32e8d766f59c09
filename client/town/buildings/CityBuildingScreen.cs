using Corvane.Spending;
using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>The panel in which the player builds or upgrades a building in the town.</summary>
public sealed class CityBuildingScreen : BuildingPlanScreen, IScreenSetup<CityBuildingBehaviour>
{
    static readonly Lkey Build = "New building";
    static readonly Lkey Upgrade = "Upgrade";
    static readonly Lkey MaxLevel = "Finished";

    /// <summary>The population or prosperity that the building gives at its current level.</summary>
    readonly Row _profit = new() { Gap = 12, Align = new(.5f) };

    readonly SkinButton _skinButton = new();

    public CityBuildingScreen() => Paper.Add(
        _profit.Sized(230, 62).In(Anchor.BottomLeft, new(26, 0, 0, 36)),
        _skinButton.Sized(252, 80).In(Anchor.BottomLeft, new(262, 0, 0, 24)));

    /// <summary>The building for which the panel was opened last.</summary>
    public CityBuildingBehaviour entity { get; private set; } = null!;

    // A requirement is a list with at least one entry. If everything is met, it is null.
    protected override Requirement? Missing => entity.GetRequirementWithDependencies()?.First();

    protected override ItemStack[] Cost => entity.levelData.cost;

    protected override LocationType Location => LocationType.City;

    /// <summary>Shows everything that depends on the building's level. That can't change while the panel is open, because an upgrade closes it.</summary>
    public Task Setup(CityBuildingBehaviour building)
    {
        entity = building;
        var data = building.slotData;
        int level = building.clientLevel;
        ShowBuilding(building, data.sounds, data.caption, data.unlockCharacter, data.unlockDesc, level);
        var picture = Icons.Image(building.GetViewForLevel(level).guid, BuildingPlan.PictureSize);
        Plan.Show(picture, building.GetNextGains(), building.canUpgrade ? level + 1 : null);
        _profit.Refill(building.GetProfitInfo().Select(profit =>
            new Pill(58, new Amount(GetIcon(profit.type), $"{profit.value}", 36)) { Color = Palette.Butter }));
        _skinButton.Setup(building);
        Refresh();
        return Task.CompletedTask;
    }

    protected override void Refresh()
    {
        if (!entity.canUpgrade)
        {
            Needs.ShowOnly(MaxLevel);
            return;
        }
        var missing = Missing;
        // The duration only matters once the player can start the construction.
        var duration = missing is null ? entity.profileSlot.GetBuildDuration() : Duration.Zero;
        Needs.Show(entity.isBuilt ? Upgrade : Build, duration, missing, Cost);
    }

    protected override void Begin()
    {
        base.Begin();
        entity.Upgrade().Forget();
    }

    /// <summary>Leads to another building if that must reach a higher level first.</summary>
    protected override Task LeadToRequirement(Requirement missing) =>
        entity.GetActiveDependencies().FirstOrDefault()?.Slot is { } other
            ? ItemFinderUtils.ShowEntity(other, needTap: false)
            : base.LeadToRequirement(missing);

    static string GetIcon(Requirement.Type type) => type == Requirement.Type.Population ? "population" : "prosperity";
}
