using Corvane.Gui.Shell;
using Corvane.Gui.Town;
using Corvane.Gui.World;
using Corvane.Shell;
using Corvane.Spending;
using Corvane.World;

namespace Corvane.Town;

/// <summary>A decoration in the town, which is built once and has no levels. A click on its empty lot offers to build it.</summary>
/// <remarks>This part builds the decoration. The other one contains the marks that show on which lots something can be built.</remarks>
public sealed partial class CityDecorationBehaviour
    : CitySlotBehaviour<CityDecorationSlotData, CityDecorationInstanceData, PlayerCitySlotDecoration>, ISpeedable
{
    /// <summary>The offset from the lot to the point on which the camera is centred, in cells. It leaves space for the tooltip above the lot.</summary>
    static readonly Vector2 OfferOffset = new(-1.6f, -1.6f);

    /// <summary>Whether the player has accepted the offer and is buying what is missing for it. In the meantime, the lot has no mark.</summary>
    bool _lockUpdateTooltips;

    public bool IsBuilt => profileSlot.isBuilt;

    public bool buildInProgress => District.Unlocked && profileSlot.BuildInProgress;

    public bool CanBuildNow => Interactable && !IsBuilt && !AnyRequirements;

    public bool CanFinishBuild => buildInProgress && profileSlot.stepTime.Passed;

    /// <summary>The state of the paving: 0 for an empty lot, 1 for the decoration without a skin, 2 and more for its skins.</summary>
    public override int AreaStateIndex
    {
        get
        {
            int unskinned = IsBuilt ? 1 : 0;
            // Only the skins of this group come with a paving of their own.
            int group = Array.FindIndex(slotData.skinGroups, group => group.hasAreaDependence);
            if (group < 0 || profileSlot.GetSkinData(group) is not { } worn)
                return unskinned;
            int skin = Array.IndexOf(slotData.skinGroups[group].skins, worn);
            return skin < 0 ? unskinned : skin + 2;
        }
    }

    public override AssetReferenceGameObject? GetView()
    {
        if (!CanShow)
            return null;
        if (!IsBuilt)
            return slotData.emptyView;
        return WornSkin?.view ?? slotData.mainView;
    }

    /// <summary>Updates the mark of a free lot and the tooltips about skins. Does nothing while the player decides about the offer to build.</summary>
    public override void UpdateTooltips()
    {
        if (_lockUpdateTooltips || activeTooltip is BuildDecorationTooltip { Shown: true })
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
        if (!hasEnough)
            return;
        using var busy = Lock();
        var response = await new PlayerCity.StartBuildDecor { sceneId = sceneId };
        SoundConfig.C.startConstructEvent.PlayOnceInDefault();
        CloseBuildTooltip();
        await UpdateFromProfile();
        if (IsBuilt)
            ShowBuilt(response.rewards);
        else
            ShowBuildTooltip().Forget();
    }

    public int GetSpeedupCost() => SharedUtils.GetSpeedupCashCost(profileSlot.stepTime);

    public async Task<bool> DoSpeedup()
    {
        using var busy = Lock();
        var request = new PlayerCity.SpeedupDecorRequest { sceneId = sceneId };
        bool isPaid = await UserGlobal.SendRequestIfEnough(GetSpeedupCost(), request, LocationType.City, profileSlot.stepTime);
        if (isPaid)
            buildTooltip.Alive()?.StopTimer();
        return isPaid;
    }

    protected override void OnSpawnInteractable()
    {
        base.OnSpawnInteractable();
        if (buildInProgress)
            ShowBuildTooltip().Forget();
    }

    /// <summary>Handles a click. Unlike clicks on other lots, it doesn't collect the rewards of skins.</summary>
    protected override async Task OnTap()
    {
        if (!District.Unlocked)
            return;
        using var busy = Lock();
        PlayTapReaction();
        await OnTapSlot();
    }

    /// <summary>Does the next step for the decoration: builds it, skips the waiting time, finishes it, and then changes its skin.</summary>
    protected override async Task OnTapSlot()
    {
        // Nothing can be done with decorations that every town has from the start, unless they have skins.
        if (sceneSlot.initialLevel > 0 && !slotData.SlotSkins.Any())
            return;
        SoundConfig.C.defaultEntityTapEvent.PlayOnceInDefault();
        if (CanShowBubble)
            await new PlayerCity.DecorUnseenRequest { sceneId = sceneId, value = false };
        if (CanFinishBuild)
            await FinishBuild();
        else if (buildInProgress)
            ShowSpeedupTooltip();
        else if (!IsBuilt)
            ShowBuildDecorTooltip(GetRequirementWithDependencies());
        else
            await (AnySkinAvailable ? ShowSkins() : ShowName());
    }

    /// <summary>Shows the remaining time of the construction, with a button for paying diamonds to end it immediately.</summary>
    void ShowSpeedupTooltip() => SetActiveTooltip(SpeedupTooltip.Show(
        this, TooltipHeight, "hammer", slotData.caption, () => buildInProgress ? (profileSlot.stepTime, profileSlot.buildDuration) : null, this));

    /// <summary>Shows the countdown above the construction site.</summary>
    Task ShowBuildTooltip() => ShowBuildTooltip(profileSlot.stepTime, profileSlot.buildDuration, [], null);

    /// <summary>Opens the tooltip that offers to build the decoration or shows the unmet requirements, and moves the camera there.</summary>
    void ShowBuildDecorTooltip(Requirement? requirements)
    {
        WorldController.Instance!.CameraController.MoveCameraTo(Object.WorldPosition, offset: OfferOffset);
        var offer = new BuildDecorationTooltip();
        SetActiveTooltip(ui.AddUI(offer, TooltipHeight, offer.Card));
        offer.Show(this, requirements).Forget();
    }

    async Task FinishBuild()
    {
        var response = await new PlayerCity.CompleteBuildDecor { sceneId = sceneId };
        CloseBuildTooltip();
        await UpdateFromProfile();
        ShowBuilt(response.rewards);
    }

    void ShowBuilt(IEnumerable<ItemStack>? rewards)
    {
        SoundConfig.C.finishConstructEvent.PlayOnceInDefault();
        View.Alive()?.FadeIn();
        DropSystem.Drop(rewards ?? [], Object.WorldPosition);
        AutoScreenSystem.TryShowScreens().Forget();
        EventManager.Instance.Dispatch(new BuildComplete(this));
    }
}
