using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Gui.Town;
using Corvane.Gui.World;
using Corvane.Shell;
using Corvane.Spending;
using Corvane.World;

namespace Corvane.Town;

// Upgrades of the building. The player starts them, waits while there is a construction site, and finishes them with another click.
// Another part shows the construction site.
public partial class CityBuildingBehaviour
{
    static readonly Lkey CompleteHeader = "Finish the building";
    static readonly Lkey CompleteTip = "Materials come with new levels, from the market and by ship";
    static readonly Lkey CompleteButton = "Finish";

    /// <summary>Starts an upgrade of the building, or finishes the current one if its time is up.</summary>
    public async Task Upgrade()
    {
        using var busy = Lock();
        var response = await new PlayerCity.UpgradeBuilding { sceneId = sceneId };
        // The profile already contains the new state.
        if (upgradeInProgress)
            await ShowBegun();
        else
            await ShowFinished([.. response.rewards ?? []]);
    }

    public int GetSpeedupCost() => SharedUtils.GetSpeedupCashCost(profileSlot.stepTime);

    public virtual async Task<bool> DoSpeedup()
    {
        using var busy = Lock();
        var request = new PlayerCity.SpeedupUpgradeBuilding { sceneId = sceneId };
        bool isPaid = await UserGlobal.SendRequestIfEnough(GetSpeedupCost(), request, LocationType.City, profileSlot.stepTime);
        if (isPaid)
            buildTooltip.Alive()?.StopTimer();
        return isPaid;
    }

    /// <summary>Shows the remaining time of the current upgrade, with a button for paying diamonds to end it immediately.</summary>
    public SpeedupTooltip ShowSpeedupTooltip()
    {
        var tooltip = SpeedupTooltip.Show(
            this, TooltipHeight, "hammer", slotData.caption, () => upgradeInProgress ? (profileSlot.stepTime, profileSlot.buildDuration) : null, this);
        SetActiveTooltip(tooltip);
        return tooltip;
    }

    /// <summary>Handles a click while no upgrade is running. Opens the building's screen.</summary>
    protected virtual Task OnTapBuilt() => ShowBuildingScreen();

    protected virtual Task ShowBuildingScreen()
    {
        if (canUpgrade)
            return ScreenController.Screen<CityBuildingScreen>().Show(this);
        return AnySkinAvailable ? ShowSkins() : ShowName();
    }

    /// <summary>Opens the <see cref="UnlockBuildingScreen"/> for this building, and starts construction if the player accepts.</summary>
    protected Task OfferToBuild() => OfferToBuild(GetRequirementWithDependencies());

    /// <inheritdoc cref="OfferToBuild()"/>
    protected async Task OfferToBuild(Requirement? missing)
    {
        using var busy = Lock();
        bool isAccepted = await ScreenController.Screen<UnlockBuildingScreen>()
            .Show(new UnlockBuildingScreen.Data(this, missing))
            .WaitForResult<UnlockBuildingScreen, bool>();
        if (isAccepted)
            Upgrade().Forget();
    }

    protected sealed override async Task OnTapSlot()
    {
        (slotData.sounds?.tapEvent ?? SoundConfig.C.defaultEntityTapEvent).PlayOnceInDefault();
        if (TryStartQuest())
            return;
        await (upgradeInProgress ? OnTapUpgrade() : OnTapBuilt());
    }

    /// <summary>Handles a click during an upgrade: finishes it if its time is up, otherwise offers to end it immediately.</summary>
    Task OnTapUpgrade()
    {
        if (CanFinishBuild)
            return UpgradeWithCost(levelData.finishCost);
        ShowSpeedupTooltip();
        return Task.CompletedTask;
    }

    /// <summary>Finishes the upgrade. If that costs items, a popup first asks the player for them.</summary>
    async Task UpgradeWithCost(ItemStack[] cost)
    {
        bool isAccepted = cost.Length == 0 || await ScreenController.Screen<NeedResourcesPopup>()
            .Show(new NeedResourcesPopup.PopupData(cost, LocationType.City, CompleteHeader, CompleteTip, CompleteButton))
            .WaitForResult<NeedResourcesPopup, bool>();
        if (isAccepted)
            await Upgrade();
    }

    /// <summary>Shows that an upgrade has started: a cloud of dust hides the old building, and a construction site replaces it.</summary>
    async Task ShowBegun()
    {
        (activeTooltip as UpgradeCityBuildingTooltip)?.Close();
        CloseBuildTooltip();
        SoundConfig.C.startConstructEvent.PlayOnceInDefault();
        var run = GameRun.Current;
        if (View.Alive() is { } before)
            await Puff.Cover(Object, before);
        // After a restart, there is no profile any more.
        if (run.IsOver)
            return;
        await UpdateFromProfile();
        if (IsDestroyed || run.IsOver)
            return;
        View.Alive()?.FadeIn();
        ShowBuildTooltip();
        buildTooltip.Alive()?.PlayHammer();
        AutoScreenSystem.TryShowScreens().Forget();
    }

    /// <summary>Shows that an upgrade is finished: the building replaces the construction site, and everything that it gives flies to the counters.</summary>
    async Task ShowFinished(ItemStack[] rewards)
    {
        ItemStack[] gain = [.. GetPopulationAndProsperityDrop()];
        // Counters and automatic screens wait until the player has seen the finished building.
        using (AutoScreenSystem.Lock())
        using (new FakeStack(rewards).Fly())
        using (new FakeStack(gain).Fly())
        {
            PlayerCity.InstanceReadonly.NotifyChanges();
            CloseBuildTooltip();
            await FinishUpgrade();
        }
        UpdateTooltips();
        ShowOrderOrQuest();
        DropReward([.. gain, .. rewards]);
        HighlightUnlockedSlots();
        EventManager.Instance.Dispatch(new BuildComplete(this));
    }

    /// <summary>Returns the population and prosperity that the newly reached level has added.</summary>
    IEnumerable<ItemStack> GetPopulationAndProsperityDrop()
    {
        var levels = slotData.availableLevels;
        if (levels.At(clientLevel - 1) is not { } reached)
            yield break;
        var before = levels.At(clientLevel - 2);
        if (reached.population - (before?.population ?? 0) is > 0 and var people)
            yield return ItemStack.Population(people);
        if (reached.prosperity - (before?.prosperity ?? 0) is > 0 and var prosperity)
            yield return ItemStack.Prosperity(prosperity);
    }

    /// <summary>Shows rewards that fly to their counters, and then the screens that open automatically, for example because of a new level.</summary>
    void DropReward(ItemStack[] rewards)
    {
        if (rewards.Length > 0)
            DropSystem.Drop(rewards, Object.WorldPosition);
        AutoScreenSystem.TryShowScreens().Forget();
    }

    /// <summary>Highlights the lots that were locked until the building reached this level.</summary>
    void HighlightUnlockedSlots()
    {
        foreach (var (lot, level) in CityData.Instance.GetDependants(sceneId))
            if (level == clientLevel && GameScenePlayerCity.Get(Scene)?.GetSlot(lot.sceneId) is { } slot)
                slot.Unlock().Forget();
    }
}
