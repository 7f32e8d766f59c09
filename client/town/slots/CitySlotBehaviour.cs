using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.Shell;
using Corvane.Gui.Town;
using Corvane.Gui.Trade;
using Corvane.Modules;
using Corvane.Network;
using Corvane.Shell;
using Corvane.World;

namespace Corvane.Town;

/// <summary>A place of the town, with what the player has built on it.</summary>
public sealed class CitySlotBehaviour : EntityBehaviour, ISpeedable
{
    static readonly Lkey<LString> ToEnlarge = "To enlarge it you need: [0]";
    static readonly Lkey<int> MorePeople = "+[value] people";
    static readonly Lkey<int> MoreProsperity = "+[value] prosperity";

    readonly CitySlotInstanceData _place;
    readonly int _width;
    readonly EntitySign _sign;
    EntityWall? _wall;

    public CitySlotBehaviour(CitySlotInstanceData place)
    {
        (_place, _sign) = (place, new(this));
        _width = (int)MathF.Round(LandData.Instance.places.FirstOrDefault(entry => entry.place == place.sceneId)?.width ?? 1);
        var position = place.position.value;
        base.position = new(position.X, position.Z);
    }

    public PlayerCitySlot? Slot => PlayerCity.InstanceReadonly.slots[_place.sceneId];

    bool IsOpen => _place.DistrictId <= PlayerCity.InstanceReadonly.lastDistrict;

    float Height => View.Alive()?.Bounds.Max.Y ?? 0;

    /// <summary>Shows the level that is built, or a lot and what becomes of it.</summary>
    public async Task UpdateView()
    {
        if (FindView() is { } view)
            await ReplaceView(view);
        UpdateWall();
        UpdatePin();
    }

    /// <summary>What waits for the player here.</summary>
    public void UpdatePin()
    {
        string? icon = !IsOpen ? null
            : Slot is PlayerCitySlotBuilding { BuildInProgress: true, stepTime.Passed: true } ? "hammer"
            : IsOrderboard && Orderboard.InstanceReadonly.hasReadyOrder ? "letter"
            : null;
        if (View != null)
            _sign.Show(icon, Height + .1f);
    }

    protected override Task OnSpawn() => UpdateView();

    /// <summary>It stands as long as there is something to build.</summary>
    void UpdateWall()
    {
        if (Slot is PlayerCitySlotBuilding { BuildInProgress: true, data: { } data })
            _wall ??= EntityWall.Create(data.wall, Object);
        else
        {
            _wall.Alive()?.Hide().Forget();
            _wall = null;
        }
    }

    public int GetSpeedupCost() => Slot is PlayerCitySlotBuilding building ? SharedUtils.GetSpeedupCashCost(building.stepTime) : 0;

    public async Task<bool> DoSpeedup()
    {
        using var busy = Lock();
        return Slot is PlayerCitySlotBuilding building
            && await UserGlobal.SendRequestIfEnough(GetSpeedupCost(), new PlayerCity.SpeedupUpgradeBuilding { sceneId = _place.sceneId }, location: null, building.stepTime);
    }

    protected override async Task OnTap()
    {
        View.Alive()?.PlayClickAnim();
        SoundConfig.C.defaultEntityTapEvent.PlayOnceInDefault();
        if (!IsOpen)
            return;
        if (IsOrderboard)
            ScreenController.Screen<OrderBoardScreen>().Show().Forget();
        else if (_place.SlotData is CityBuildingSlotData { buildingType: CityBuildingType.FarmBarn })
            ScreenController.Screen<InventoryScreen>().Show().Forget();
        else if (Slot is PlayerCitySlotBuilding { BuildInProgress: true, stepTime.Passed: true } finished)
            await Finish(finished);
        else if (Slot is PlayerCitySlotBuilding building)
            TapBuilding(building);
    }

    void TapBuilding(PlayerCitySlotBuilding building)
    {
        if (building.BuildInProgress)
            SpeedupTooltip.Show(this, Height, "hammer", building.data!.caption, () => building.BuildInProgress ? (building.stepTime, building.buildDuration) : null, this);
        else if (!building.CanUpgrade)
            return;
        else if (building.GetRequirement() is { } missing)
            SimpleBubble.Refuse(this, missing, building.IsBuilt ? ToEnlarge : null);
        else if (building.Unlocked)
            ScreenController.Screen<BuildScreen>().Show(new BuildScreen.Data(building.data!.caption, NextView(building), GetProfit(building), building.LevelData!.cost, async () =>
            {
                await new PlayerCity.UpgradeBuilding { sceneId = building.sceneId };
                View.Alive()?.PlayClickAnim();
            })).Forget();
    }

    /// <summary>What the next level brings, and how long it takes.</summary>
    static IEnumerable<(string, LString)> GetProfit(PlayerCitySlotBuilding building)
    {
        if (building.additionalPopulation > 0)
            yield return ("population", MorePeople[building.additionalPopulation]);
        if (building.LevelData!.prosperity > building.prosperity)
            yield return ("prosperity", MoreProsperity[building.LevelData.prosperity - building.prosperity]);
        yield return ("time", new LDuration(building.GetBuildDuration(), Duration.Countdown));
    }

    static string NextView(PlayerCitySlotBuilding building) =>
        building.LevelData!.levelView.guid is { Length: > 0 } view ? view : building.data!.mainView.guid;

    async Task Finish(PlayerCitySlotBuilding building)
    {
        using var busy = Lock();
        if (!await UserGlobal.EnsureEnough(building.LevelData!.finishCost, location: null))
            return;
        var people = ItemStack.Population(building.additionalPopulation);
        var response = await new PlayerCity.UpgradeBuilding { sceneId = building.sceneId };
        SoundConfig.C.finishConstructEvent.PlayOnceInDefault();
        DropSystem.Drop([.. response.rewards ?? [], people], Object.WorldPosition);
    }

    bool IsOrderboard => _place.SlotData is CityBuildingSlotData { buildingType: CityBuildingType.Orderboard };

    public string? FindView()
    {
        // What stands there from the start is seen before its district opens.
        if (!IsOpen)
            return _place.initialLevel > 0 ? _place.SlotData?.mainView.guid : null;
        return Slot switch
        {
            PlayerCitySlotBuilding { BuildInProgress: true } => $"buildingSite{_width}",
            PlayerCitySlotBuilding { IsBuilt: true } building => LevelView(building) ?? building.data!.mainView.guid,
            { IsBuilt: true } slot => slot.data!.mainView.guid,
            PlayerCitySlotBuilding => $"lot{_width}",
            _ => null,
        };
    }

    static string? LevelView(PlayerCitySlotBuilding building) =>
        building.data!.levels[building.level - 1].levelView.guid is { Length: > 0 } view ? view : null;
}
