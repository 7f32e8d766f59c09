using Corvane.Gui.Shell;
using Corvane.Gui.World;
using Corvane.Shell;
using Corvane.Spending;
using Corvane.Story;

namespace Corvane.Farm;

// The construction, which starts when the building is placed. A click during the countdown offers to end it for diamonds, and a later click finishes it.
// BuildingEntityBehaviour.Site.cs shows the construction site.
public partial class BuildingEntityBehaviour
{
    /// <summary>Whether the player can finish the construction: its time is over, and so is the visible countdown, which can be a second late.</summary>
    public bool CanFinishBuild => BuildInProgress && BuildEnd.Passed && !IsTimerActive;

    /// <summary>The countdown above the construction site. When the time is over, a sign replaces it.</summary>
    ConstructionTooltip BuildTooltip => field ??= new(this);

    bool IsTimerActive => BuildTooltip.IsTimerActive;
    Timestamp BuildEnd => profileBuilding!.stepTime;

    public int GetSpeedupCost() => SharedUtils.GetSpeedupCashCost(BuildEnd);

    public async Task<bool> DoSpeedup()
    {
        using var busy = Lock();
        var request = new PlayerMap.SpeedupBuildingStepRequest { id = SceneId };
        bool isPaid = await UserGlobal.SendRequestIfEnough(GetSpeedupCost(), request, LocationType.Farm, BuildEnd);
        if (isPaid)
        {
            BuildTooltip.Complete();
            Changed();
        }
        return isPaid;
    }

    /// <summary>Starts the construction. If its time is over, finishes it and gives the reward.</summary>
    public async Task Build()
    {
        using var busy = Lock();
        var response = await new PlayerMap.BuildBuildingStepRequest { id = SceneId };
        ItemStack[] rewards = [.. response.rewards ?? []];
        // The counters leave the rewards out until ShowReward lets them fly there.
        using (new FakeStack(rewards).Fly())
        {
            await (IsBuilt ? ShowFinished() : ShowStarted());
            Changed();
        }
        ShowReward(rewards);
        AutoScreenSystem.TryShowScreens().Forget();
    }

    Task ShowStarted()
    {
        SoundConfig.C.startConstructEvent.PlayOnceInDefault();
        return ShowConstructView();
    }

    /// <summary>Replaces the construction site with the finished building, which the player can use from now on.</summary>
    async Task ShowFinished()
    {
        BuildTooltip.Close();
        bool isShown = await SetMainView();
        if (!isShown)
            return;
        // A building that takes no time to build is finished before it is in the scene. OnSpawn calls OnBuilt later.
        if (Spawned)
            OnBuilt();
        TryShowQuestTooltip(QuestSystem.GetAvailableQuest(this));
    }

    /// <summary>Handles a click on a building that isn't finished.</summary>
    async Task OnTapBuildProgress()
    {
        // The visible countdown may still run for a moment when the time is over, but there is nothing left to speed up.
        if (BuildInProgress && !BuildEnd.Passed)
            BuildTooltip.HideWhileOpen(SpeedupTooltip.Show(this, SignHeight, Data.icon.guid, Data.caption, GetCountdown, speedup: this));
        else
            await Build();
    }

    /// <summary>Returns the end and the duration of the construction, or null if the building is finished.</summary>
    (Timestamp, Duration)? GetCountdown() => profileBuilding is { IsBuilt: false } site ? (site.stepTime, site.buildDuration) : null;
}
