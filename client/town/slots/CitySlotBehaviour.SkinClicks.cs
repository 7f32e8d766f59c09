using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Town;

namespace Corvane.Town;

// What clicks have to do with the building's skins. On most lots, a click collects the reward of a skin. If it has nothing else to do, ShowSkins handles it:
// - The first click opens a tooltip about the building and its skins.
// - The next click opens the screen for skins if the tooltip is still open.
// - The second click of a double click changes nothing, so the tooltip stays open.
public abstract partial class CitySlotBehaviour
{
    /// <summary>Whether a tooltip about skins was open when the last press began. The press usually closes it, before the click is handled.</summary>
    bool _hadSkinTooltip;

    BaseCitySlotSkinTooltip? SkinTooltip => ui.GetEntityTooltip<BaseCitySlotSkinTooltip>() is { Shown: true } tooltip ? tooltip : null;

    public override void OnTapStarted()
    {
        var tooltip = SkinTooltip;
        _hadSkinTooltip = tooltip != null;
        // The press has ended the selection of the tooltip, which would now close. The second press of a double click selects it again.
        if (Clicks.WouldBeDouble && tooltip is { AutoHide: true })
            App.Pointers.Selected = tooltip.Object;
    }

    /// <summary>Opens the tooltip or the screen. Derived classes call this for clicks that have nothing else to do.</summary>
    protected virtual Task ShowSkins()
    {
        // The field may be outdated, because clicks on the tooltip itself also lead here. They begin without a press on the lot.
        bool wasTooltipOpen = _hadSkinTooltip || SkinTooltip != null;
        if (wasTooltipOpen)
            return Clicks.IsDouble ? Task.CompletedTask : ScreenController.Screen<SkinScreen>().Show(new SkinScreen.Data(this));
        // While a skin prepares its next reward, the tooltip shows the remaining time.
        if (skinReward is { HasReward: true, CanCollectAny: false })
            return AddTooltip(new CitySlotSkinRewardTooltip()).Show(this);
        // Only decorations can have a reward to collect here. On other lots, the click has already collected it.
        return AddTooltip(new CitySlotSkinTooltip()).Show(this, isNew: false, hasReward: skinReward.CanCollectAny);
    }

    async Task CollectSkinReward()
    {
        var response = await new SkinReward.Collect { skin = skinReward.NearRewardSkin, sceneId = sceneId };
        // Each reward flies to its counter in up to five icons.
        DropSystem.Drop((response.rewards ?? []).SplitItem(min: 1, count: 5), Object.WorldPosition);
        if (!skinReward.HasReward)
            AddTooltip(new CitySlotSkinRewardsCollectedTooltip()).Show(this).Forget();
        UpdateTooltips();
    }
}
