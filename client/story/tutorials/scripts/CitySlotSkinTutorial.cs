using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Town;
using Corvane.Story;
using Corvane.Town;

namespace Corvane.Tutorials;

/// <summary>Shows the player a new skin for a building and how to apply it.</summary>
/// <remarks>The steps call CompleteTutorial before their last texts, so that the tutorial doesn't start again if the player quits during these.</remarks>
public static class CitySlotSkinTutorial
{
    // In the order in which they appear. The names are also the keys of the translations, so their numbers can't change.
    static readonly Lkey text_1 = "The town has something new to wear. Shall we try it on?"; // at the building, until the skin screen opens
    static readonly Lkey text_5 = "First the walls, then the wardrobe. Build it, and the look will fit."; // the last text if the building isn't finished
    static readonly Lkey text_2 = "Its whole wardrobe is here. Choose an outfit."; // at the card of the new skin
    static readonly Lkey text_3 = "It suits the street. Now confirm."; // at the button that applies the skin
    static readonly Lkey text_skinReward = "At first it even earns something. Look in now and then."; // at the building, if it has a reward to collect
    static readonly Lkey text_4 = "You can change it any time: just click the building."; // the last text

    static CharacterData meylin => GlobalConfigs.Instance.characters.meylin;

    /// <param name="slot">The building for which the player applies the skin. Null chooses one that it fits, preferably a finished one.</param>
    /// <param name="screen">The skin screen of the building if it is already open. Otherwise null: the tutorial then begins at the building.</param>
    public static async Task Start(CitySlotSkinData skin, CitySlotBehaviour? slot = null, SkinScreen? screen = null)
    {
        slot ??= GameScenePlayerCity.Get()?.GetSlot(skin);
        if (slot == null || TutorialSystem.IsActiveOrLock())
            return;
        await TutorialSystem.Start(() => Steps(skin, slot, screen), context: new(skin.itemId, LocationType.City));
        // Skipped and failed tutorials count as shown, too. Otherwise, they would start again immediately.
        if (!slot.IsDestroyed)
            GameSceneSkins.CompleteTutorial(skin, slot);
    }

    static async Task Steps(CitySlotSkinData skin, CitySlotBehaviour slot, SkinScreen? screen)
    {
        if (screen == null)
        {
            await ClickBuilding(slot);
            if (!slot.profileSlot.CanWearSkins)
            {
                // The tutorial starts again when the building is finished.
                GameSceneSkins.CompleteTutorial(skin, slot);
                await TutorialSteps.AnyTap(allow: true).ShowText(text_5, meylin);
                return;
            }
            screen = await OpenSkinScreen(slot);
        }
        await ApplySkin(skin, slot, screen);
        await MoveCameraTo(slot, size: 4);
        // The first reward is available immediately. The first tap collects it, and only the next one leads to the skins.
        if (skin.hasReward && slot.skinReward.CanCollectAny)
            await TutorialSteps.ForceTapWorld(slot, finish: false, pivot: Pivot.center)
                .AddFinishCondition(() => !slot.skinReward.CanCollectAny)
                .ShowText(text_skinReward, meylin);
        await ShowWhereToChange(slot);
    }

    static async Task ClickBuilding(CitySlotBehaviour slot)
    {
        await ScreenController.Instance.CloseAllScreens();
        await MoveCameraTo(slot, size: 3.5f);
        await TutorialSteps.ForceTapWorld(slot, pivot: Pivot.center).ShowText(text_1, meylin);
    }

    /// <summary>Moves the camera to the building. The view is larger for high buildings, so that the sign above the roof is visible.</summary>
    static Task MoveCameraTo(CitySlotBehaviour slot, float size) => TutorialHelpers.MoveCameraTo(slot, MathF.Max(size, slot.ui.CenterOffset.Y + 1));

    /// <summary>Points at the button that leads to the skin screen until the player has opened that screen.</summary>
    static async Task<SkinScreen> OpenSkinScreen(CitySlotBehaviour slot)
    {
        while (true)
        {
            var target = await WaitForScreenOrButton(slot);
            if (target is SkinScreen screen)
                return screen;
            Func<bool> hasChanged = () => FindScreenOrButton(slot) != target;
            // The player's earlier tap on the building can still open a screen. The arrow must then point at the button on that screen.
            await TutorialSteps.ForceClickUI(target, pivot: Pivot.middleRight).ShowText(text_1, meylin).AddFinishCondition(hasChanged);
            // After a click, the button stays visible for a moment. The next round would point at it again.
            await TutorialHelpers.WaitUntil(hasChanged, "No skin screen");
        }
    }

    static async Task ApplySkin(CitySlotSkinData skin, CitySlotBehaviour slot, SkinScreen screen)
    {
        await TutorialHelpers.WaitForScreen<SkinScreen>(active: true);
        var card = screen.GetSkinView(skin) ?? throw new AbortTutorialException("No skin");
        await TutorialSteps.ForceClickUI(card, pivot: Pivot.middleRight, animate: false).ShowText(text_2, meylin);
        // The button is disabled if the building already has this skin.
        if (screen.ApplyButton.Interactable)
            await TutorialSteps.Condition(() => !screen.opened)
                .AllowUIObject(screen.ApplyButton, pivot: Pivot.middleLeft, animate: false)
                .ShowText(text_3, meylin);
        GameSceneSkins.CompleteTutorial(skin, slot);
        await TutorialSteps.Close(screen);
    }

    static async Task ShowWhereToChange(CitySlotBehaviour slot)
    {
        // If the building has another new skin, a tap would open a screen and delay the tutorial for that skin. So don't ask for a tap, only point at the sign.
        bool hasOtherNewSkin = GameSceneSkins.Get()?.FirstSkinWithAutoTutorial is { } next && slot.slotData.SlotSkins.Contains(next);
        if (hasOtherNewSkin && slot.ui.GetEntityTooltip<CitySlotSkinTooltip>() is { Shown: true } sign)
        {
            await TutorialSteps.AnyTap().ShowText(text_4, meylin).AddArrow(sign.EditButton, Pivot.middleRight);
            return;
        }
        await TutorialSteps.ForceTapWorld(slot, pivot: Pivot.center).ShowText(text_4, meylin);
        var target = await WaitForScreenOrButton(slot);
        if (target is not SkinScreen) // The tap can open that screen directly.
            await TutorialSteps.AnyTap(allow: true).ShowText(text_4, meylin).AddArrow(target, Pivot.middleRight);
    }

    static Task<UIComponent> WaitForScreenOrButton(CitySlotBehaviour slot) => TutorialHelpers.WaitWhileReady(() => FindScreenOrButton(slot), "No skin button");

    /// <summary>Returns the skin screen if it is open, otherwise the button that leads there. Null if neither is visible.</summary>
    static UIComponent? FindScreenOrButton(CitySlotBehaviour slot) => ScreenController.Instance.Peek() switch
    {
        SkinScreen { active: true } skins => skins,
        // The button is on a sign above the building, or on the building's own screen.
        MainScreen when !slot.HasSkinScreen =>
            slot.ui.GetEntityTooltip<BaseCitySlotSkinTooltip>() is { Shown: true, AnimationComplete: true } sign ? sign.EditButton : null,
        { active: true } screen => screen.Object.GetBelow<SkinButton>(),
        _ => null,
    };
}
