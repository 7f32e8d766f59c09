using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Town;

namespace Corvane.Town;

// The skins of the building, and the rewards that some of them give from time to time.
public abstract partial class CitySlotBehaviour
{
    SkinGroupMovableView[] _movableParts = [];

    /// <summary>Whether a tooltip about skins was open when the press began. The press closes it, before <see cref="ShowSkins"/> handles the click.</summary>
    bool _hadSkinTooltip;

    /// <summary>The parts of the building that have their own skins.</summary>
    public virtual SkinGroupView[] SkinGroupViews => [.. FixedParts, .. _movableParts];

    /// <summary>The rewards of the building's skins. Lots without rewards share an empty object.</summary>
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

    /// <summary>The skin of the whole building, or null.</summary>
    protected CitySlotSkinData? WornSkin => profileSlot.GetSkinData(slotData.OwnSkinGroup);

    /// <summary>The parts with their own skins that belong to the building's model. Vehicles are in <see cref="_movableParts"/>.</summary>
    SkinGroupView[] FixedParts => (View.Alive() as CitySlotEntityView)?.skinViews ?? [];

    BaseCitySlotSkinTooltip? SkinTooltip => ui.GetEntityTooltip<BaseCitySlotSkinTooltip>() is { Shown: true } tooltip ? tooltip : null;

    CitySlotSkinData[] Skins => field ??= [.. slotData.SlotSkins];

    /// <summary>Whether the player can still get a skin for the building in the current season.</summary>
    bool HasSeasonSkin => Skins.Length > 0 && SeasonPass.InstanceReadonly.progress?.GetNotReceivedSkins().Intersect(Skins).Any() == true;

    public override void OnTapStarted()
    {
        _hadSkinTooltip = SkinTooltip != null;
        // The second press of a double click must not close the tooltip that the first click has opened.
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

    /// <summary>Shows another model for the part with this index in <see cref="CitySlotData.skinGroups"/>. The saved skin stays the same.</summary>
    public Task ReplaceSkinGroupView(AssetReferenceGameObject view, int skinGroup) => skinGroup == slotData.OwnSkinGroup
        ? ReplaceView(view.guid)
        : Task.WhenAll(SkinGroupViews.Where(part => part.GroupIndex == skinGroup).Select(part => part.LoadView(view)));

    /// <summary>Returns the model that a part of the building has without a skin.</summary>
    public AssetReferenceGameObject GetUnskinnedView(int skinGroup) =>
        slotData.skinGroups.At(skinGroup) is { slotViewAsDefault: false } group ? group.defaultView : GetDefaultView();

    /// <summary>Applies the saved skins to the vehicles that belong to the building.</summary>
    protected Task UpdateMovableParts() => Task.WhenAll(_movableParts.Select(part => part.UpdateState(this)));

    /// <summary>Handles a click on a building with skins. The first click opens a tooltip about them, the next one the <see cref="SkinScreen"/>.</summary>
    /// <remarks>The press of that click closes the tooltip, so <see cref="OnTapStarted"/> remembers it. A double click only opens the tooltip.</remarks>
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
        return AnswersSecondClick ? Task.CompletedTask : ScreenController.Screen<SkinScreen>().Show(new SkinScreen.Data(this));
    }

    internal static bool IsOwned(CitySlotSkinData skin) => Inventory.InstanceReadonly.Count(skin.itemId) > 0;

    /// <summary>Creates the parts with their own skins that aren't in the building's model, such as vehicles.</summary>
    void AddMovableParts()
    {
        _movableParts = [.. slotData.skinGroups.Index()
            .Where(group => group.Item.movableObject != null)
            .Select(group => new SkinGroupMovableView { skinGroupIndex = group.Index })];
        foreach (var part in _movableParts)
            Object.AddChild(part);
    }

    async Task CollectSkinReward()
    {
        var response = await new SkinReward.Collect { skin = skinReward.NearRewardSkin, sceneId = sceneId };
        // Up to five icons fly to the counter.
        DropSystem.Drop((response.rewards ?? []).SplitItem(min: 1, count: 5), Object.WorldPosition);
        if (!skinReward.HasReward)
            AddTooltip(new CitySlotSkinRewardsCollectedTooltip()).Show(this).Forget();
        UpdateTooltips();
    }
}
