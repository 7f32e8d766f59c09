using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Town;
using Corvane.Story;
using Corvane.Town;

namespace Corvane.Tutorials;

/// <summary>The player has a new look for a building, and tries it on. The device remembers which ones were shown.</summary>
public static class CitySlotSkinTutorial
{
    /// <summary>Of the view, in which one sees what is worn.</summary>
    const float Near = 3.5f, AfterFitting = 4;

    static readonly Lkey text_1 = "The town has something new to wear. Shall we try it on?";
    static readonly Lkey text_2 = "Its whole wardrobe hangs here. Choose one.";
    static readonly Lkey text_3 = "It suits the street. Now confirm.";
    static readonly Lkey text_4 = "You can change it any time: just click the building.";
    static readonly Lkey text_5 = "First the walls, then the wardrobe. Build it, and the look will fit.";
    static readonly Lkey text_skinReward = "At first it even earns something. Look in now and then.";

    static CharacterData meylin => GlobalConfigs.Instance.characters.meylin;

    /// <param name="skin">The look.</param>
    /// <param name="slot">Where it is worn. Null: the first place that it fits.</param>
    /// <param name="screen">The wardrobe, if it is open already.</param>
    public static async Task Start(CitySlotSkinData skin, CitySlotBehaviour? slot = null, SkinScreen? screen = null)
    {
        if ((slot ?? GameScenePlayerCity.Get()?.GetSlot(skin)) is not { } place)
            return;
        bool hasBegun = false;
        await TutorialSystem.Start(() =>
        {
            hasBegun = true;
            return Steps(skin, place, screen);
        }, context: new(skin.itemId, LocationType.City));
        // Whoever leaves it would get it again at once, and for ever.
        if (hasBegun && !place.IsDestroyed)
            GameSceneSkins.CompleteTutorial(skin, place);
    }

    static async Task Steps(CitySlotSkinData skin, CitySlotBehaviour slot, SkinScreen? screen)
    {
        if (screen == null)
        {
            await ScreenController.Instance.CloseAllScreens();
            await ComeTo(slot, Near);
            await TutorialSteps.ForceTapWorld(slot, pivot: Pivot.center).ShowText(text_1, meylin);
            if (!slot.profileSlot.CanWearSkins)
            {
                GameSceneSkins.CompleteTutorial(skin, slot);
                await TutorialSteps.AnyTap(allow: true).ShowText(text_5, meylin);
                return;
            }
            screen = await OpenWardrobe(slot);
        }
        await Wear(skin, slot, screen);
        await ShowWayBack(slot, skin);
    }

    /// <summary>Large buildings are seen from further away, with the sign over their roof.</summary>
    static Task ComeTo(CitySlotBehaviour slot, float size) => TutorialHelpers.MoveCameraTo(slot, MathF.Max(size, slot.ui.CenterOffset.Y + 1));

    /// <summary>The tap has led there, or to something that leads on.</summary>
    static async Task<SkinScreen> OpenWardrobe(CitySlotBehaviour slot)
    {
        while (await TutorialHelpers.WaitWhileReady(() => FindWay(slot), "No skin button") is var way && way.Get<SkinScreen>() == null)
        {
            // The tap itself may open a screen a moment later, and the way is another one then.
            await TutorialSteps.ForceClickUI(way, pivot: Pivot.middleRight).ShowText(text_1, meylin).AddFinishCondition(() => FindWay(slot) != way);
            await TutorialHelpers.WaitWhileReady(() => FindWay(slot) == way ? null : slot, "No skin screen");
        }
        return await TutorialHelpers.WaitForScreen<SkinScreen>(active: true);
    }

    static async Task Wear(CitySlotSkinData skin, CitySlotBehaviour slot, SkinScreen screen)
    {
        await TutorialHelpers.WaitForScreen<SkinScreen>(active: true);
        await TutorialSteps.ForceClickUI(screen.GetSkinView(skin) ?? throw new AbortTutorialException("No skin"), pivot: Pivot.middleRight, animate: false).ShowText(text_2, meylin);
        // The building may wear it already.
        if (screen.ApplyButton.Interactable)
            await TutorialSteps.Condition(() => !screen.opened).AllowUIObject(screen.ApplyButton, pivot: Pivot.middleLeft, animate: false).ShowText(text_3, meylin);
        GameSceneSkins.CompleteTutorial(skin, slot);
        await TutorialSteps.Close(screen);
    }

    /// <summary>Where the player finds the looks again, and what this one earns.</summary>
    static async Task ShowWayBack(CitySlotBehaviour slot, CitySlotSkinData skin)
    {
        await ComeTo(slot, AfterFitting);
        // The first present is there at once. A tap takes it, and the next one is for the looks again.
        if (skin.hasReward && slot.skinReward.CanCollectAny)
            await TutorialSteps.ForceTapWorld(slot, finish: false, pivot: Pivot.center).AddFinishCondition(() => !slot.skinReward.CanCollectAny).ShowText(text_skinReward, meylin);
        // Another new look waits there. It has a lesson of its own, which a tap would begin in the middle of this one.
        if (GameSceneSkins.Get()?.FirstSkinWithAutoTutorial is { } next && slot.slotData.SlotSkins.Contains(next) && slot.ui.GetEntityTooltip<CitySlotSkinTooltip>() is { Shown: true } sign)
        {
            await TutorialSteps.AnyTap().ShowText(text_4, meylin).AddArrow(sign.EditButton, Pivot.middleRight);
            return;
        }
        await TutorialSteps.ForceTapWorld(slot, pivot: Pivot.center).ShowText(text_4, meylin);
        var way = await TutorialHelpers.WaitWhileReady(() => FindWay(slot), "No skin button");
        if (way.Get<SkinScreen>() == null)
            await TutorialSteps.AnyTap(allow: true).ShowText(text_4, meylin).AddArrow(way, Pivot.middleRight);
    }

    /// <summary>The wardrobe, or the button on the building's screen or sign that opens it.</summary>
    static SceneObject? FindWay(CitySlotBehaviour slot) => ScreenController.Instance.Peek() switch
    {
        SkinScreen { active: true } wardrobe => wardrobe.Object,
        MainScreen when !slot.HasSkinScreen => slot.ui.GetEntityTooltip<BaseCitySlotSkinTooltip>() is { Shown: true, AnimationComplete: true } sign ? sign.EditButton.Object : null,
        { active: true } screen => screen.Object.GetBelow<SkinButton>()?.Object,
        _ => null,
    };
}
