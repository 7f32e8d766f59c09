using Corvane.Gui.Shell;
using Corvane.Gui.World;
using Corvane.Shell;
using Corvane.Spending;

namespace Corvane.Town;

// The construction of the decoration. The player pays for it, waits until its time is up, and finishes it with another click.
public sealed partial class CityDecorationBehaviour
{
    /// <summary>Whether the player has accepted the offer and is buying what is missing for it. In the meantime, the lot has no mark.</summary>
    bool _lockUpdateTooltips;

    public bool IsBuilt => profileSlot.isBuilt;

    bool IsFree => District.Unlocked && !IsBuilt && !profileSlot.BuildInProgress;

    /// <summary>Whether the construction has started and isn't finished yet, even if its time is up.</summary>
    public bool buildInProgress => District.Unlocked && profileSlot.BuildInProgress;

    /// <summary>Whether nothing is built yet and all requirements are met. Stays true during the construction.</summary>
    public bool CanBuildNow => Interactable && !IsBuilt && !AnyRequirements;

    public bool CanFinishBuild => buildInProgress && profileSlot.stepTime.Passed;

    /// <summary>Updates the mark of a free lot and the tooltips about skins. Does nothing while the player decides about the offer to build.</summary>
    public override void UpdateTooltips()
    {
        if (_lockUpdateTooltips || IsOffered)
            return;
        if (IsFree)
            UpdateMark();
        base.UpdateTooltips();
    }

    /// <summary>Starts the construction. If the player lacks something for it, offers to buy that first.</summary>
    public async Task StartBuild(ItemStack[] cost)
    {
        bool hasEnough = false;
        _lockUpdateTooltips = true;
        try
        {
            hasEnough = await UserGlobal.EnsureEnough(cost, LocationType.City);
        }
        finally
        {
            _lockUpdateTooltips = false;
            // The lot gets its mark back, also after an error.
            if (!hasEnough)
                UpdateTooltips();
        }
        if (hasEnough)
            await BeginBuild();
    }

    public int GetSpeedupCost() => SharedUtils.GetSpeedupCashCost(profileSlot.stepTime);

    /// <summary>Ends the construction time for diamonds. The player can then finish the decoration with a click.</summary>
    public Task<bool> DoSpeedup() => PaySpeedup(profileSlot.stepTime, new PlayerCity.SpeedupDecorRequest { sceneId = sceneId });

    protected override void OnSpawnInteractable()
    {
        base.OnSpawnInteractable();
        if (buildInProgress)
            ShowBuildTooltip().Forget();
    }

    async Task BeginBuild()
    {
        using var busy = Lock();
        var response = await new PlayerCity.StartBuildDecor { sceneId = sceneId };
        SoundConfig.C.startConstructEvent.PlayOnceInDefault();
        CloseBuildTooltip();
        await UpdateFromProfile();
        // Some decorations take no time.
        if (IsBuilt)
            ShowBuilt(response.rewards);
        else
            ShowBuildTooltip().Forget();
    }

    async Task FinishBuild()
    {
        var response = await new PlayerCity.CompleteBuildDecor { sceneId = sceneId };
        CloseBuildTooltip();
        await UpdateFromProfile();
        ShowBuilt(response.rewards);
    }

    /// <summary>Shows the finished decoration with its rewards, and what opens automatically because of them.</summary>
    void ShowBuilt(IEnumerable<ItemStack>? rewards)
    {
        SoundConfig.C.finishConstructEvent.PlayOnceInDefault();
        View.Alive()?.FadeIn();
        DropSystem.Drop(rewards ?? [], Object.WorldPosition);
        AutoScreenSystem.TryShowScreens().Forget();
        EventManager.Instance.Dispatch(new BuildComplete(this));
    }

    Task ShowBuildTooltip() => CreateBuildTooltip(profileSlot.stepTime, profileSlot.buildDuration, finishCost: [], onComplete: null);

    /// <summary>Shows the remaining time of the construction, with a button for paying diamonds to end it immediately.</summary>
    void ShowSpeedupTooltip() => SetActiveTooltip(SpeedupTooltip.Show(
        this, TooltipHeight, "hammer", slotData.caption, () => buildInProgress ? (profileSlot.stepTime, profileSlot.buildDuration) : null, this));
}
