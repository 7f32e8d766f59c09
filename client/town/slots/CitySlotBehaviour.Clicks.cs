using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Town;

namespace Corvane.Town;

// What happens when the player clicks the lot. Derived classes override OnTapSlot. Most of them call ShowSkins there if there is nothing else to do:
// the first click opens a tooltip about the building and its skins, and another click, while the tooltip is open, opens the screen for skins.
public abstract partial class CitySlotBehaviour
{
    /// <summary>Whether a tooltip about skins was open when the last press began. The press usually closes it, before the click is handled.</summary>
    bool _hadSkinTooltip;

    /// <summary>Whether a click plays <see cref="PlayTapReaction"/>. Only false for some clicks on the doghouse.</summary>
    protected virtual bool CanPlayAnimOnTap => true;

    /// <summary>The animation state to which the model returns after other animations.</summary>
    protected virtual string UsualState => "default";

    BaseCitySlotSkinTooltip? SkinTooltip => ui.GetEntityTooltip<BaseCitySlotSkinTooltip>() is { Shown: true } tooltip ? tooltip : null;

    public override void OnTapStarted()
    {
        var tooltip = SkinTooltip;
        _hadSkinTooltip = tooltip != null;
        // Keeps the tooltip open that the first click of a double click has opened.
        if (Clicks.WouldBeDouble && tooltip is { AutoHide: true })
            App.Pointers.Selected = tooltip.Object;
        base.OnTapStarted();
    }

    protected override async Task OnTap()
    {
        if (!District.Unlocked)
        {
            // Buildings can extend beyond the ground of a locked district. Clicks on them count as clicks on the district.
            District.Tap();
            return;
        }
        using var busy = Lock();
        if (CanPlayAnimOnTap)
            PlayTapReaction();
        if (skinReward.CanCollectAny)
            await CollectSkinReward();
        else
            await OnTapSlot();
    }

    /// <summary>Handles a click on an available lot. Further clicks are ignored until the task completes.</summary>
    protected virtual Task OnTapSlot() => Task.CompletedTask;

    /// <summary>Plays the building's reaction to a click: a short bounce, and an animation of its own if it has one, such as a door that opens.</summary>
    protected void PlayTapReaction()
    {
        if (View.Alive() is not { } view)
            return;
        view.PlayClickAnim().Forget();
        if (view.Model.GetBelow<FBXAnimationController>() is { } model && model.FindState("tap") != null)
            model.PlayForce("tap", done: () => model.Play(UsualState));
    }

    /// <summary>Opens a tooltip about the building's skins or, if one was already open when the player clicked, the <see cref="SkinScreen"/>.</summary>
    protected virtual Task ShowSkins()
    {
        bool hasTooltip = _hadSkinTooltip || SkinTooltip != null;
        if (hasTooltip)
            // A double click only opens the tooltip.
            return Clicks.IsDouble ? Task.CompletedTask : ScreenController.Screen<SkinScreen>().Show(new SkinScreen.Data(this));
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
