using Corvane.Gui.Shell;
using Corvane.Gui.Town;
using Corvane.Shell;
using Corvane.World;

namespace Corvane.Town;

// Upgrades, which raise the building to its next level. The first one builds it. The player starts an upgrade, waits while there is a construction site, and
// finishes the upgrade with another click. CityBuildingBehaviour.Site.cs shows the construction site.
public partial class CityBuildingBehaviour
{
    /// <summary>Starts an upgrade of the building, or finishes the current one if its time is up.</summary>
    public async Task Upgrade()
    {
        using var busy = Lock();
        // The same request starts and finishes upgrades. Afterwards, the profile tells what it has done.
        var response = await new PlayerCity.UpgradeBuilding { sceneId = sceneId };
        if (upgradeInProgress)
            await ShowBegun();
        else
            await ShowFinished([.. response.rewards ?? []]);
    }

    public int GetSpeedupCost() => SharedUtils.GetSpeedupCashCost(profileSlot.stepTime);

    /// <summary>Ends the time of the current upgrade for diamonds. The player can then finish it with a click.</summary>
    public virtual Task<bool> DoSpeedup() => PaySpeedup(profileSlot.stepTime, new PlayerCity.SpeedupUpgradeBuilding { sceneId = sceneId });

    /// <summary>Shows that an upgrade has started: a cloud of dust hides the old building, and a construction site replaces it.</summary>
    async Task ShowBegun()
    {
        // The sign that has offered the upgrade. An existing building has another one than an empty lot.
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
        ItemStack[] gain = [.. GetPopulationAndProsperityDrop(), .. rewards];
        // The profile already contains the gain, but the counters leave it out until the player has seen the finished building. Then, DropReward takes over.
        using (AutoScreenSystem.Lock())
        using (new FakeStack(gain).Fly())
        {
            // Updates everything that shows the population, and not only its counter.
            PlayerCity.InstanceReadonly.NotifyChanges();
            CloseBuildTooltip();
            await FinishUpgrade();
        }
        ShowNextTooltip();
        DropReward(gain);
        HighlightUnlockedSlots();
        EventManager.Instance.Dispatch(new BuildComplete(this));
    }

    /// <summary>Returns the population and prosperity that the newly reached level has added.</summary>
    IEnumerable<ItemStack> GetPopulationAndProsperityDrop()
    {
        // Levels count from 1, but their settings from 0. There are none before the first level.
        CityBuildingSlotLevelData? reached = slotData.availableLevels.At(clientLevel - 1), before = slotData.availableLevels.At(clientLevel - 2);
        int population = (reached?.population ?? 0) - (before?.population ?? 0);
        int prosperity = (reached?.prosperity ?? 0) - (before?.prosperity ?? 0);
        if (population > 0)
            yield return ItemStack.Population(population);
        if (prosperity > 0)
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
