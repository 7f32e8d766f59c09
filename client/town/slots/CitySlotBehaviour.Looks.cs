using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Town;
using Corvane.Gui.World;
using Corvane.Modules;

namespace Corvane.Town;

// The looks that the player can choose for it, the presents that some of them give, and the one tooltip that stands over it.
public abstract partial class CitySlotBehaviour
{
    /// <summary>Over the roof.</summary>
    protected const float TooltipHeight = .1f;

    SkinGroupMovableView[] _movableParts = [];

    /// <summary>When it was pressed. The press closes it before it counts as a tap.</summary>
    bool _hadSkinTooltip;

    CitySlotSkinData[]? _skins;
    Timer? _rewardTimer;
    Timestamp _rewardTime;

    /// <summary>The parts with looks of their own.</summary>
    public virtual SkinGroupView[] SkinGroupViews => [.. FixedParts, .. _movableParts];

    public PlayerSkinReward skinReward => SkinReward.InstanceReadonly.skinRewards[sceneId]!;

    /// <summary>The player has a look for it, or can get one in this season.</summary>
    public bool AnySkinAvailable => profileSlot.CanChangeSkin || Array.Exists(Skins, skin => Inventory.InstanceReadonly.Count(skin.itemId) > 0)
        || Skins.Length > 0 && SeasonPass.InstanceReadonly.progress?.GetNotReceivedSkins().Intersect(Skins).Any() == true;

    /// <summary>A look that the player has got, and hasn't been shown yet how to use.</summary>
    public CitySlotSkinData? FirstSkinWithTutorial
    {
        get
        {
            foreach (var skin in Skins)
                if (Inventory.InstanceReadonly.Count(skin.itemId) > 0 && GameSceneSkins.CanStartTutorial(skin, this))
                    return skin;
            return null;
        }
    }

    /// <summary>There is one at a time.</summary>
    protected EntityTooltipBase? activeTooltip { get; private set; }

    /// <summary>The sign of its construction gives way to any other.</summary>
    protected BuildEntityTooltip? buildTooltip { get; private set; }

    /// <summary>The look that the player has chosen for the whole of it.</summary>
    protected CitySlotSkinData? WornSkin => profileSlot.GetSkinData(slotData.OwnSkinGroup);

    /// <summary>They come with its model.</summary>
    SkinGroupView[] FixedParts => (View.Alive() as CitySlotEntityView)?.skinViews ?? [];

    BaseCitySlotSkinTooltip? SkinTooltip => ui.GetEntityTooltip<BaseCitySlotSkinTooltip>() is { Shown: true } tooltip ? tooltip : null;

    CitySlotSkinData[] Skins => _skins ??= [.. slotData.SlotSkins];

    public override void OnTapStarted()
    {
        _hadSkinTooltip = SkinTooltip != null;
        // The second click of two leaves what the first has shown.
        if (IsSecondClick && SkinTooltip is { AutoHide: true } tooltip)
            App.Pointers.Selected = tooltip.Object;
        base.OnTapStarted();
    }

    /// <inheritdoc/>
    /// <remarks>The parts that came with it are there when this ends, with the looks that the player has chosen.</remarks>
    public override async Task<bool> ReplaceView(string reference, bool destroy = true)
    {
        if (!await base.ReplaceView(reference, destroy))
            return false;
        await Task.WhenAll(FixedParts.Select(part => part.UpdateState(this)));
        return true;
    }

    /// <summary>Shows another look of one part, or of the whole thing.</summary>
    public Task ReplaceSkinGroupView(AssetReferenceGameObject view, int skinGroup) => skinGroup == slotData.OwnSkinGroup
        ? ReplaceView(view.guid)
        : Task.WhenAll(SkinGroupViews.Where(part => part.GroupIndex == skinGroup).Select(part => part.LoadView(view)));

    /// <summary>What the part looks like without a choice of the player.</summary>
    public AssetReferenceGameObject GetUnskinnedView(int skinGroup) =>
        slotData.skinGroups.At(skinGroup) is { slotViewAsDefault: false } group ? group.defaultView : GetDefaultView();

    /// <summary>Gives what belongs to it, but drives around, the looks that the player has chosen.</summary>
    protected Task UpdateMovableParts() => Task.WhenAll(_movableParts.Select(part => part.UpdateState(this)));

    /// <summary>Decides anew what stands over it. Called whenever the wallet has changed, so it allocates nothing when there is nothing new.</summary>
    public virtual void UpdateTooltips()
    {
        var reward = skinReward;
        if (reward.HasReward)
        {
            if (reward.CanCollectAny)
            {
                ShowSkinTooltip(isNew: false, hasReward: true);
                return;
            }
            WaitForReward(reward.NearRewardTime);
        }
        if (FirstSkinWithTutorial is null)
            (activeTooltip as CitySlotSkinTooltip)?.Close();
        else if (CanShowSkinTooltip)
            ShowSkinTooltip(isNew: true, hasReward: false);
    }

    /// <summary>Makes it the only one. The one before goes.</summary>
    protected virtual void SetActiveTooltip(EntityTooltipBase tooltip)
    {
        if (activeTooltip.Alive() is { } old)
        {
            old.OnClosed -= OnActiveTooltipClosed;
            old.Close();
        }
        activeTooltip = tooltip;
        tooltip.OnClosed += OnActiveTooltipClosed;
        UpdateBuildTooltip();
    }

    protected virtual void OnActiveTooltipClosed()
    {
        activeTooltip?.OnClosed -= OnActiveTooltipClosed;
        activeTooltip = null;
        UpdateTooltips();
        UpdateBuildTooltip();
    }

    /// <param name="end">When what is being built will be done; null while nothing is being built.</param>
    /// <param name="duration">How long it takes in all.</param>
    /// <param name="finishCost">What its end will cost.</param>
    /// <param name="onComplete">Called when the time is up.</param>
    protected async Task ShowBuildTooltip(Timestamp end, Duration duration, ItemStack[] finishCost, Action? onComplete)
    {
        buildTooltip = AddTooltip(new BuildEntityTooltip());
        await buildTooltip.Show(this, end, duration, finishCost, onComplete);
        UpdateBuildTooltip();
    }

    /// <summary>With it goes the offer to pay the time off.</summary>
    protected void CloseBuildTooltip()
    {
        (activeTooltip.Alive() as SpeedupTooltip)?.Close();
        buildTooltip.Alive()?.Close();
        buildTooltip = null;
    }

    /// <summary>Says what it is called. One that still floats there begins anew.</summary>
    protected Task ShowName() => (ui.GetEntityTooltip<EntityReadyTooltip>() ?? AddTooltip(new EntityReadyTooltip())).Show(this);

    /// <summary>The way to its looks: a first tap tells what there is, a second one opens them.</summary>
    protected virtual Task ShowSkins()
    {
        if (_hadSkinTooltip || SkinTooltip != null)
            return AnswersSecondClick ? Task.CompletedTask : ScreenController.Screen<SkinScreen>().Show(new SkinScreen.Data(this));
        var reward = skinReward;
        return reward is { HasReward: true, CanCollectAny: false }
            ? AddTooltip(new CitySlotSkinRewardTooltip()).Show(this)
            : AddTooltip(new CitySlotSkinTooltip()).Show(this, isNew: false, reward.CanCollectAny);
    }

    /// <summary>It stands over the roof, also over one that comes later. Words stay within the window.</summary>
    protected T AddTooltip<T>(T tooltip) where T : EntityTooltipBase => ui.AddUI(tooltip, TooltipHeight, (tooltip as BaseCitySlotSkinTooltip)?.Bubble);

    void AddMovableParts()
    {
        _movableParts = [.. slotData.skinGroups.Index().Where(group => group.Item.movableObject != null).Select(group => new SkinGroupMovableView { skinGroupIndex = group.Index })];
        foreach (var part in _movableParts)
            Object.AddChild(part);
    }

    void UpdateBuildTooltip() => buildTooltip.Alive()?.Object.Active = activeTooltip == null;

    void ShowSkinTooltip(bool isNew, bool hasReward)
    {
        if (activeTooltip is not CitySlotSkinTooltip tooltip)
            SetActiveTooltip(tooltip = AddTooltip(new CitySlotSkinTooltip()));
        else if (tooltip.IsShown(isNew, hasReward))
            return;
        tooltip.Show(this, isNew, hasReward).Forget();
    }

    void WaitForReward(Timestamp time)
    {
        if (_rewardTime == time && _rewardTimer is { IsCompleted: false })
            return;
        _rewardTime = time;
        Timer.SetTimeout(ref _rewardTimer, UpdateTooltips, time);
    }

    async Task CollectSkinReward()
    {
        var response = await new SkinReward.Collect { skin = skinReward.NearRewardSkin, sceneId = sceneId };
        DropSystem.Drop((response.rewards ?? []).SplitItem(1, 5), Object.WorldPosition);
        if (!skinReward.HasReward)
            AddTooltip(new CitySlotSkinRewardsCollectedTooltip()).Show(this).Forget();
        UpdateTooltips();
    }
}
