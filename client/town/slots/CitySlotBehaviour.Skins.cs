using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Town;
using Corvane.Gui.World;
using Corvane.Modules;

namespace Corvane.Town;

// Skins and their rewards, and the tooltip above the lot.
public abstract partial class CitySlotBehaviour
{
    /// <summary>The height of tooltips above the roof, in world units.</summary>
    protected const float TooltipHeight = .1f;

    SkinGroupMovableView[] _movableParts = [];

    /// <summary>Whether a tooltip about skins was open when the press began. The press closes it before <see cref="OnTap"/> is called.</summary>
    bool _hadSkinTooltip;

    CitySlotSkinData[]? _skins;
    Timer? _rewardTimer;
    Timestamp _rewardTime;

    /// <summary>The parts of the building that have their own skins.</summary>
    public virtual SkinGroupView[] SkinGroupViews => [.. FixedParts, .. _movableParts];

    public PlayerSkinReward skinReward => SkinReward.InstanceReadonly.skinRewards[sceneId]!;

    /// <summary>Whether the player has a skin for the building, or can get one in the current season.</summary>
    public bool AnySkinAvailable => profileSlot.CanChangeSkin || Array.Exists(Skins, IsOwned) || HasSeasonSkin;

    /// <summary>The first of the player's skins for this building whose tutorial the player hasn't seen, or null.</summary>
    public CitySlotSkinData? FirstSkinWithTutorial
    {
        get
        {
            foreach (var skin in Skins)
                if (IsOwned(skin) && GameSceneSkins.CanStartTutorial(skin, this))
                    return skin;
            return null;
        }
    }

    /// <summary>The current tooltip, or null. There is only one at a time.</summary>
    protected EntityTooltipBase? activeTooltip { get; private set; }

    /// <summary>The sign that shows the state of the construction. It is hidden while there is an <see cref="activeTooltip"/>.</summary>
    protected BuildEntityTooltip? buildTooltip { get; private set; }

    /// <summary>The skin of the whole building, or null.</summary>
    protected CitySlotSkinData? WornSkin => profileSlot.GetSkinData(slotData.OwnSkinGroup);

    /// <summary>The parts with their own skins that belong to the building's model. Vehicles are in <see cref="_movableParts"/>.</summary>
    SkinGroupView[] FixedParts => (View.Alive() as CitySlotEntityView)?.skinViews ?? [];

    BaseCitySlotSkinTooltip? SkinTooltip => ui.GetEntityTooltip<BaseCitySlotSkinTooltip>() is { Shown: true } tooltip ? tooltip : null;

    CitySlotSkinData[] Skins => _skins ??= [.. slotData.SlotSkins];

    /// <summary>Whether the player can still get a skin for the building in the current season.</summary>
    bool HasSeasonSkin => Skins.Length > 0 && SeasonPass.InstanceReadonly.progress?.GetNotReceivedSkins().Intersect(Skins).Any() == true;

    public override void OnTapStarted()
    {
        _hadSkinTooltip = SkinTooltip != null;
        // The second click of a double click must not close the tooltip that the first one has opened.
        if (IsSecondClick && SkinTooltip is { AutoHide: true } tooltip)
            App.Pointers.Selected = tooltip.Object;
        base.OnTapStarted();
    }

    /// <inheritdoc/>
    /// <remarks>When the task completes, the parts with their own skins have loaded, too.</remarks>
    public override async Task<bool> ReplaceView(string reference, bool destroy = true)
    {
        if (!await base.ReplaceView(reference, destroy))
            return false;
        await Task.WhenAll(FixedParts.Select(part => part.UpdateState(this)));
        return true;
    }

    /// <summary>Shows another model for a part of the building, or for the whole building. The saved skin stays the same.</summary>
    public Task ReplaceSkinGroupView(AssetReferenceGameObject view, int skinGroup) => skinGroup == slotData.OwnSkinGroup
        ? ReplaceView(view.guid)
        : Task.WhenAll(SkinGroupViews.Where(part => part.GroupIndex == skinGroup).Select(part => part.LoadView(view)));

    /// <summary>Returns the model that a part of the building has without a skin.</summary>
    public AssetReferenceGameObject GetUnskinnedView(int skinGroup) =>
        slotData.skinGroups.At(skinGroup) is { slotViewAsDefault: false } group ? group.defaultView : GetDefaultView();

    /// <summary>Applies the saved skins to the vehicles that belong to the building.</summary>
    protected Task UpdateMovableParts() => Task.WhenAll(_movableParts.Select(part => part.UpdateState(this)));

    /// <summary>Shows the tooltip for the current state. Called after every change of the inventory, so it mustn't allocate memory if nothing is new.</summary>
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

    /// <summary>Makes a tooltip the current one of this lot, and closes the previous one.</summary>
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

    /// <summary>Shows the sign of a construction site or an empty lot.</summary>
    /// <param name="end">The time at which construction ends, or null if it hasn't started.</param>
    /// <param name="duration">The total duration of the construction.</param>
    /// <param name="finishCost">The price for finishing the construction.</param>
    /// <param name="onComplete">Called once, when the time is up or the player has paid to skip it.</param>
    protected async Task ShowBuildTooltip(Timestamp end, Duration duration, ItemStack[] finishCost, Action? onComplete)
    {
        buildTooltip = AddTooltip(new BuildEntityTooltip());
        await buildTooltip.Show(this, end, duration, finishCost, onComplete);
        UpdateBuildTooltip();
    }

    /// <summary>Closes the sign of the construction, and the offer to skip the waiting time.</summary>
    protected void CloseBuildTooltip()
    {
        (activeTooltip.Alive() as SpeedupTooltip)?.Close();
        buildTooltip.Alive()?.Close();
        buildTooltip = null;
    }

    /// <summary>Shows the name of the building for a few seconds.</summary>
    protected Task ShowName() => (ui.GetEntityTooltip<EntityReadyTooltip>() ?? AddTooltip(new EntityReadyTooltip())).Show(this);

    /// <summary>Handles a click on a building with skins. The first click opens a tooltip about them, the second one the <see cref="SkinScreen"/>.</summary>
    protected virtual Task ShowSkins()
    {
        bool isFirstClick = !_hadSkinTooltip && SkinTooltip == null;
        if (isFirstClick)
        {
            var reward = skinReward;
            return reward is { HasReward: true, CanCollectAny: false }
                ? AddTooltip(new CitySlotSkinRewardTooltip()).Show(this)
                : AddTooltip(new CitySlotSkinTooltip()).Show(this, isNew: false, reward.CanCollectAny);
        }
        // A double click only opens the tooltip.
        return AnswersSecondClick ? Task.CompletedTask : ScreenController.Screen<SkinScreen>().Show(new SkinScreen.Data(this));
    }

    /// <summary>Adds a tooltip above the roof. Tooltips about skins stay inside the window.</summary>
    protected T AddTooltip<T>(T tooltip) where T : EntityTooltipBase => ui.AddUI(tooltip, TooltipHeight, (tooltip as BaseCitySlotSkinTooltip)?.Bubble);

    static bool IsOwned(CitySlotSkinData skin) => Inventory.InstanceReadonly.Count(skin.itemId) > 0;

    /// <summary>Creates the parts with their own skins that aren't in the building's model, such as vehicles.</summary>
    void AddMovableParts()
    {
        _movableParts = [.. slotData.skinGroups.Index()
            .Where(group => group.Item.movableObject != null)
            .Select(group => new SkinGroupMovableView { skinGroupIndex = group.Index })];
        foreach (var part in _movableParts)
            Object.AddChild(part);
    }

    void UpdateBuildTooltip() => buildTooltip.Alive()?.Object.Active = activeTooltip == null;

    void ShowSkinTooltip(bool isNew, bool hasReward)
    {
        var tooltip = activeTooltip as CitySlotSkinTooltip;
        if (tooltip?.IsShown(isNew, hasReward) == true)
            return;
        if (tooltip == null)
        {
            tooltip = AddTooltip(new CitySlotSkinTooltip());
            SetActiveTooltip(tooltip);
        }
        tooltip.Show(this, isNew, hasReward).Forget();
    }

    /// <summary>Updates the tooltips when the next reward of a skin is ready.</summary>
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
