using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Town;

namespace Corvane.Town;

// What clicks have to do with the building's skins. On most lots, a click collects the reward of a skin. If it has nothing else to do, it opens a tooltip
// about the building and its skins. The next click, if the tooltip is still open, opens the screen for skins. A double click only opens the tooltip.
public abstract partial class CitySlotBehaviour
{
    /// <summary>Whether a tooltip about skins was open when the last press began. The press usually closes it, before the click is handled.</summary>
    bool _hadSkinTooltip;

    BaseCitySlotSkinTooltip? SkinTooltip => ui.GetEntityTooltip<BaseCitySlotSkinTooltip>() is { Shown: true } tooltip ? tooltip : null;

    public override void OnTapStarted()
    {
        var tooltip = SkinTooltip;
        _hadSkinTooltip = tooltip != null;
        // Keeps the tooltip open that the first click of a double click has opened.
        if (Clicks.WouldBeDouble && tooltip is { AutoHide: true })
            App.Pointers.Selected = tooltip.Object;
    }

    /// <summary>Opens the tooltip or the screen. Derived classes call this for clicks that have nothing else to do.</summary>
    protected virtual Task ShowSkins()
    {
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
