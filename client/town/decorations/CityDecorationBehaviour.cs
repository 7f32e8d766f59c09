using Corvane.Gui.Shell;
using Corvane.Gui.Town;
using Corvane.Gui.World;
using Corvane.Modules;
using Corvane.Shell;
using Corvane.Spending;
using Corvane.World;

namespace Corvane.Town;

/// <summary>A decoration in the town, which is built once and has no levels. A click on its empty lot offers to build it.</summary>
public sealed class CityDecorationBehaviour : CitySlotBehaviour<CityDecorationSlotData, CityDecorationInstanceData, PlayerCitySlotDecoration>, ISpeedable
{
    /// <summary>The offset from the lot to the point on which the camera is centred, in cells. It leaves space for the tooltip above the lot.</summary>
    static readonly Vector2 OfferOffset = new(-1.6f, -1.6f);

    /// <summary>Whether the tooltips stay as they are, because the player is buying missing items for the construction.</summary>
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
            int group = Array.FindIndex(slotData.skinGroups, group => group.hasAreaDependence);
            if (group < 0 || profileSlot.GetSkinData(group) is not { } worn)
                return unskinned;
            int skin = Array.IndexOf(slotData.skinGroups[group].skins, worn);
            return skin < 0 ? unskinned : skin + 2;
        }
    }

    bool IsFree => District.Unlocked && !IsBuilt && !profileSlot.BuildInProgress;

    /// <summary>Whether the decoration has become available and the player hasn't looked at it since.</summary>
    bool IsUnseen => PlayerCity.InstanceReadonly.unseenDecors.Contains(sceneId);

    // A free lot can have one of two marks, which replace each other:
    // - A point, if the player can build the decoration now and pay for it. While a tooltip offers to build a decoration, all other free lots have it.
    // - A bubble with a picture, if the decoration is new to the player and there is no reason for a point.

    bool CanShowBubble => IsFree && IsUnseen;

    bool CanShowPoint => IsFree && CanShow;

    /// <summary>Whether the player can build the decoration now and pay for it.</summary>
    bool CanShowEnoughPoint => !buildInProgress && CanBuildNow && Inventory.InstanceReadonly.Enough(slotData.cost);

    public override AssetReferenceGameObject? GetView()
    {
        if (!CanShow)
            return null;
        if (!IsBuilt)
            return slotData.emptyView;
        return WornSkin?.view ?? slotData.mainView;
    }

    public override void UpdateTooltips()
    {
        // The tooltip that offers to build the decoration stays open when the player's items change.
        if (_lockUpdateTooltips || activeTooltip is BuildDecorationTooltip { Shown: true })
            return;
        if (!IsBuilt && !buildInProgress)
        {
            bool keepsPoint = activeTooltip is DecorationPointTooltip && GameScenePlayerCity.Get(Scene) is { ArePointsShown: true };
            if (keepsPoint || CanShowEnoughPoint)
                ShowPoint();
            else
                RemovePoint();
        }
        base.UpdateTooltips();
    }

    /// <summary>Marks a free lot with a point. Called for all lots when a tooltip offers to build the active decoration, which gets no point.</summary>
    public void ShowPoint(CityDecorationBehaviour active)
    {
        if (active == this)
            return;
        if (CanShowPoint)
            ShowPoint();
        else
            (activeTooltip as DecorationBubbleTooltip)?.Close();
    }

    /// <summary>Removes the point when that tooltip has closed, unless the player can build this decoration now and pay for it.</summary>
    public void HidePoint(CityDecorationBehaviour active)
    {
        if (active != this && !CanShowEnoughPoint)
            RemovePoint();
    }

    /// <summary>Starts the construction. If the player lacks something for it, offers to buy that first.</summary>
    public async Task StartBuild(ItemStack[] cost)
    {
        _lockUpdateTooltips = true;
        bool hasEnough = false;
        try
        {
            hasEnough = await UserGlobal.EnsureEnough(cost, LocationType.City);
        }
        finally
        {
            _lockUpdateTooltips = false;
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

    protected override Task OnSpawn()
    {
        if (!District.Unlocked || AnyRequirements)
        {
            OwnWhileSpawned(PlayerCity.Follow(OnCityChanged));
            OwnWhileSpawned(Inventory.LevelObserver.Follow(OnCityChanged));
        }
        return base.OnSpawn();
    }

    protected override void OnReplaceView()
    {
        base.OnReplaceView();
        ShowBubble();
    }

    protected override void OnSpawnInteractable()
    {
        base.OnSpawnInteractable();
        if (!IsBuilt || buildInProgress)
            ShowBuildTooltip().Forget();
    }

    /// <summary>Handles a click. Unlike other lots, decorations don't collect the rewards of their skins.</summary>
    protected override async Task OnTap()
    {
        if (!District.Unlocked)
            return;
        using var busy = Lock();
        PlayTapReaction();
        await OnTapSlot();
    }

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
        else if (AnySkinAvailable)
            await ShowSkins();
        else
            await ShowName();
    }

    /// <summary>Shows the remaining time of the construction, and offers to skip it.</summary>
    void ShowSpeedupTooltip()
    {
        SetActiveTooltip(SpeedupTooltip.Show(this, TooltipHeight, "hammer", slotData.caption, GetTime, this));

        (Timestamp, Duration)? GetTime() => buildInProgress ? (profileSlot.stepTime, profileSlot.buildDuration) : null;
    }

    /// <summary>Shows the remaining time of a running construction. On an empty lot, the tooltip is invisible.</summary>
    Task ShowBuildTooltip() => ShowBuildTooltip(profileSlot.stepTime, profileSlot.buildDuration, [], null);

    /// <summary>Opens the tooltip that offers to build the decoration or shows the unmet requirements, and moves the camera there.</summary>
    void ShowBuildDecorTooltip(Requirement? requirements)
    {
        WorldController.Instance!.CameraController.MoveCameraTo(Object.WorldPosition, offset: OfferOffset);
        var offer = new BuildDecorationTooltip();
        SetActiveTooltip(ui.AddUI(offer, TooltipHeight, offer.Card));
        offer.Show(this, requirements).Forget();
    }

    /// <summary>Finishes the construction. The decoration appears only if the request succeeds.</summary>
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
        CloseBuildTooltip();
        View.Alive()?.FadeIn();
        DropSystem.Drop(rewards ?? [], Object.WorldPosition);
        AutoScreenSystem.TryShowScreens().Forget();
        EventManager.Instance.Dispatch(new BuildComplete(this));
    }

    /// <summary>Marks the free lot with a point, or updates the point that is already there.</summary>
    void ShowPoint()
    {
        if (activeTooltip is DecorationPointTooltip current)
        {
            current.UpdateState();
            return;
        }
        if (!CanShowPoint)
            return;
        var point = AddTooltip(new DecorationPointTooltip());
        SetActiveTooltip(point);
        point.Show(this).Forget();
    }

    /// <summary>Removes the point. If the decoration is new, the bubble replaces it.</summary>
    void RemovePoint()
    {
        if (CanShowBubble)
            ShowBubble();
        else
            (activeTooltip as DecorationPointTooltip)?.Close();
    }

    /// <summary>Marks the lot with a bubble if its decoration is new.</summary>
    void ShowBubble()
    {
        if (activeTooltip is DecorationBubbleTooltip || !CanShowBubble)
            return;
        var bubble = AddTooltip(new DecorationBubbleTooltip(slotData.mainView.guid));
        SetActiveTooltip(bubble);
        bubble.Show(this).Forget();
    }

    /// <summary>Marks the decoration as new once all its requirements are met. Follows the changes of the town and of the player's level.</summary>
    void OnCityChanged()
    {
        if (!District.Unlocked || AnyRequirements)
            return;
        // The requirements stay met, so no further changes matter.
        PlayerCity.Changed -= OnCityChanged;
        Inventory.LevelObserver.RemoveAction(OnCityChanged);
        MarkUnseen().Forget();
    }

    async Task MarkUnseen()
    {
        if (IsBuilt || IsUnseen)
            return;
        await new PlayerCity.DecorUnseenRequest { sceneId = sceneId, value = true };
        ShowBubble();
    }
}
