using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Town;
using Corvane.Gui.World;
using Corvane.Modules;
using Corvane.Network;
using Corvane.Shell;
using Corvane.World;

namespace Corvane.Town;

/// <summary>A building of the town, with levels. Each takes a step of construction, which the player begins and ends.</summary>
public class CityBuildingBehaviour : CitySlotBehaviour<CityBuildingSlotData, CityBuildingInstanceData, PlayerCitySlotBuilding>, ISpeedable
{
    static readonly Lkey<LString> ToEnlarge = "To enlarge it you need: [0]";
    static readonly Lkey<int> MorePeople = "+[value] people";
    static readonly Lkey<int> MoreProsperity = "+[value] prosperity";

    readonly EntitySign _sign;
    EntityWall? _wall;

    public CityBuildingBehaviour() => _sign = new(this);

    /// <summary>What the player sees of it: in a closed district, what stands there from the start.</summary>
    public int clientLevel => District.Unlocked ? profileSlot.level : sceneSlot.initialLevel;

    public bool isBuilt => clientLevel > 0;

    /// <summary>It has a further level.</summary>
    public bool canUpgrade => District.Unlocked && clientLevel < slotData.availableLevels.Length;

    /// <summary>A step was begun, and not ended yet.</summary>
    public bool upgradeInProgress => District.Unlocked && profileSlot.BuildInProgress;

    /// <summary>The next level.</summary>
    public CityBuildingSlotLevelData levelData => slotData.availableLevels[clientLevel];

    public bool CanFinishBuild => upgradeInProgress && profileSlot.stepTime.Passed;

    public bool HasCharacter(CharacterData character) => sceneSlot.characters.Contains(character);

    /// <summary>What it looks like at a level.</summary>
    /// <param name="viewLevel">From 0. A level without a look of its own has that of the one before.</param>
    public AssetReferenceGameObject GetViewForLevel(int viewLevel)
    {
        for (int i = viewLevel; i >= 0; i--)
            if (slotData.availableLevels.At(i)?.levelView is { } view && !view.IsNull())
                return view;
        return slotData.mainView;
    }

    public override AssetReferenceGameObject GetDefaultView() => GetViewForLevel(Math.Max(clientLevel - 1, 0));

    public override AssetReferenceGameObject? GetView()
    {
        if (!CanShow)
            return null;
        if (clientLevel < 1)
            return CanFinishBuild ? GetViewForLevel(clientLevel) : base.GetView();
        if (slotData.HasSingleSkinGroup && profileSlot.GetSkinData(0) is { } skin)
            return skin.view;
        return GetViewForLevel(CanFinishBuild ? clientLevel : clientLevel - 1);
    }

    public override async Task UpdateFromProfile()
    {
        if (upgradeInProgress)
        {
            _wall ??= EntityWall.Create(slotData.wall, Object);
            await ReplaceView("buildingSite3");
        }
        else
        {
            _wall.Alive()?.Hide().Forget();
            _wall = null;
            await base.UpdateFromProfile();
        }
        UpdateTooltips();
    }

    public override void UpdateTooltips()
    {
        if (View != null)
            _sign.Show(CanFinishBuild ? "hammer" : null, Height + .1f);
    }

    public int GetSpeedupCost() => SharedUtils.GetSpeedupCashCost(profileSlot.stepTime);

    public async Task<bool> DoSpeedup()
    {
        using var busy = Lock();
        return await UserGlobal.SendRequestIfEnough(GetSpeedupCost(), new PlayerCity.SpeedupUpgradeBuilding { sceneId = sceneId }, location: null, profileSlot.stepTime);
    }

    protected override void OnSpawnInteractable()
    {
        base.OnSpawnInteractable();
        PlayerCity.Changed += OnBuildingChanged;
    }

    protected override void OnDespawn()
    {
        PlayerCity.Changed -= OnBuildingChanged;
        base.OnDespawn();
    }

    protected sealed override async Task OnTapSlot()
    {
        SoundConfig.C.defaultEntityTapEvent.PlayOnceInDefault();
        if (CanFinishBuild)
            await Finish(profileSlot);
        else if (upgradeInProgress)
            SpeedupTooltip.Show(this, Height, "hammer", slotData.caption, () => profileSlot.BuildInProgress ? (profileSlot.stepTime, profileSlot.buildDuration) : null, this);
        else
            await OnTapBuilt();
    }

    /// <summary>It was tapped while nothing is being built there, or it isn't built yet.</summary>
    protected virtual Task OnTapBuilt() => ShowBuildingScreen();

    protected virtual async Task ShowBuildingScreen()
    {
        var building = profileSlot;
        if (!canUpgrade)
            return;
        if (building.GetRequirement() is { } missing)
            SimpleBubble.Refuse(this, missing, building.IsBuilt ? ToEnlarge : null);
        else if (building.Unlocked)
            await ScreenController.Screen<BuildScreen>().Show(new BuildScreen.Data(building.data!.caption, GetViewForLevel(clientLevel).guid, GetProfit(building), building.LevelData!.cost, async () =>
            {
                await new PlayerCity.UpgradeBuilding { sceneId = building.sceneId };
                View.Alive()?.PlayClickAnim().Forget();
            }));
    }

    void OnBuildingChanged() => UpdateFromProfile().Forget();

    /// <summary>What the next level brings, and how long it takes.</summary>
    static IEnumerable<(string, LString)> GetProfit(PlayerCitySlotBuilding building)
    {
        if (building.additionalPopulation > 0)
            yield return ("population", MorePeople[building.additionalPopulation]);
        if (building.LevelData!.prosperity > building.prosperity)
            yield return ("prosperity", MoreProsperity[building.LevelData.prosperity - building.prosperity]);
        yield return ("time", new LDuration(building.GetBuildDuration(), Duration.Countdown));
    }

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
}
