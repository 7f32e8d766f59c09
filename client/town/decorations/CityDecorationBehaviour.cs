using Corvane.Gui.Shell;
using Corvane.Gui.Town;
using Corvane.Gui.World;
using Corvane.Modules;
using Corvane.Shell;
using Corvane.Spending;
using Corvane.World;

namespace Corvane.Town;

/// <summary>A decoration, which the player builds once. While its lot is empty, it offers itself.</summary>
public sealed class CityDecorationBehaviour : CitySlotBehaviour<CityDecorationSlotData, CityDecorationInstanceData, PlayerCitySlotDecoration>, ISpeedable
{
    /// <summary>The lot comes to lie that far below the middle of the window, so that there is room for the offer.</summary>
    static readonly Vector2 OfferOffset = new(-1.6f, -1.6f);

    /// <summary>The wallet changes while the player decides, which means nothing yet.</summary>
    bool _lockUpdateTooltips;

    public bool IsBuilt => profileSlot.isBuilt;

    public bool buildInProgress => District.Unlocked && profileSlot.BuildInProgress;

    public bool CanBuildNow => Interactable && !IsBuilt && !AnyRequirements;

    public bool CanFinishBuild => buildInProgress && profileSlot.stepTime.Passed;

    /// <summary>0 is the empty ground, 1 that of the decoration, and one for each look.</summary>
    public override int AreaStateIndex
    {
        get
        {
            int group = Array.FindIndex(slotData.skinGroups, group => group.hasAreaDependence);
            int skin = group < 0 || profileSlot.GetSkinData(group) is not { } worn ? -1 : Array.IndexOf(slotData.skinGroups[group].skins, worn);
            return skin >= 0 ? skin + 2 : IsBuilt ? 1 : 0;
        }
    }

    bool IsFree => District.Unlocked && !IsBuilt && !profileSlot.BuildInProgress;

    /// <summary>The player hasn't looked at it since it could be built.</summary>
    bool IsUnseen => PlayerCity.InstanceReadonly.unseenDecors.Contains(sceneId);

    bool CanShowBubble => IsFree && IsUnseen;

    bool CanShowPoint => IsFree && CanShow;

    /// <summary>The player could build it at once.</summary>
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
        // An offer stays, whatever comes into the wallet meanwhile.
        if (_lockUpdateTooltips || activeTooltip is BuildDecorationTooltip { Shown: true })
            return;
        if (!IsBuilt && !buildInProgress)
            if (CanShowEnoughPoint || activeTooltip is DecorationPointTooltip && GameScenePlayerCity.Get(Scene) is { ArePointsShown: true })
                ShowPoint();
            else
                HidePoint();
        base.UpdateTooltips();
    }

    /// <summary>Another one is on offer: the player sees what else there is.</summary>
    public void ShowPoint(CityDecorationBehaviour active)
    {
        if (active == this)
            return;
        if (CanShowPoint)
            ShowPoint();
        else
            (activeTooltip as DecorationBubbleTooltip)?.Close();
    }

    /// <summary>The offer has closed.</summary>
    public void HidePoint(CityDecorationBehaviour active)
    {
        if (active != this && !CanShowEnoughPoint)
            HidePoint();
    }

    public async Task StartBuild(ItemStack[] cost)
    {
        _lockUpdateTooltips = true;
        bool isPaid = false;
        try
        {
            isPaid = await UserGlobal.EnsureEnough(cost, LocationType.City);
        }
        finally
        {
            _lockUpdateTooltips = false;
            if (!isPaid)
                UpdateTooltips();
        }
        if (!isPaid)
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
        if (!await UserGlobal.SendRequestIfEnough(GetSpeedupCost(), new PlayerCity.SpeedupDecorRequest { sceneId = sceneId }, LocationType.City, profileSlot.stepTime))
            return false;
        buildTooltip.Alive()?.StopTimer();
        return true;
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

    /// <summary>Presents of its looks are never taken here.</summary>
    protected override async Task OnTap()
    {
        if (!District.Unlocked)
            return;
        using var busy = Lock();
        Answer();
        await OnTapSlot();
    }

    protected override async Task OnTapSlot()
    {
        // What stands there from the start has nothing to say.
        if (sceneSlot.initialLevel > 0 && !slotData.SlotSkins.Any())
            return;
        SoundConfig.C.defaultEntityTapEvent.PlayOnceInDefault();
        if (CanShowBubble)
            await new PlayerCity.DecorUnseenRequest { sceneId = sceneId, value = false };
        if (CanFinishBuild)
            await FinishBuild();
        else if (buildInProgress)
            SetActiveTooltip(SpeedupTooltip.Show(this, TooltipHeight, "hammer", slotData.caption, () => buildInProgress ? (profileSlot.stepTime, profileSlot.buildDuration) : null, this));
        else if (!IsBuilt)
            ShowBuildDecorTooltip(GetRequirementWithDependencies());
        else if (AnySkinAvailable)
            await ShowSkins();
        else
            await ShowName();
    }

    Task ShowBuildTooltip() => ShowBuildTooltip(profileSlot.stepTime, profileSlot.buildDuration, [], null);

    /// <param name="requirements">What is missing for it.</param>
    void ShowBuildDecorTooltip(Requirement? requirements)
    {
        WorldController.Instance!.CameraController.MoveCameraTo(Object.WorldPosition, offset: OfferOffset);
        var offer = new BuildDecorationTooltip();
        SetActiveTooltip(ui.AddUI(offer, TooltipHeight, offer.Card));
        offer.Show(this, requirements).Forget();
    }

    /// <summary>It is shown as built only when it is.</summary>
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

    void ShowPoint()
    {
        if (activeTooltip is DecorationPointTooltip point)
        {
            point.UpdateState();
            return;
        }
        if (!CanShowPoint)
            return;
        point = AddTooltip(new DecorationPointTooltip());
        SetActiveTooltip(point);
        point.Show(this).Forget();
    }

    void HidePoint()
    {
        if (CanShowBubble)
            ShowBubble();
        else
            (activeTooltip as DecorationPointTooltip)?.Close();
    }

    void ShowBubble()
    {
        if (activeTooltip is DecorationBubbleTooltip || !CanShowBubble)
            return;
        var bubble = AddTooltip(new DecorationBubbleTooltip(slotData.mainView.guid));
        SetActiveTooltip(bubble);
        bubble.Show(this).Forget();
    }

    /// <summary>From now on it can be built.</summary>
    void OnCityChanged()
    {
        if (!District.Unlocked || AnyRequirements)
            return;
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
