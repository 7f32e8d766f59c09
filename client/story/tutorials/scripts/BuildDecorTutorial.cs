/*
 * Guides the player through building the town sign, from the first tap to the finished decoration.
 * TryStart finds the sign and checks that it can be built and paid for, then hands it to Steps,
 * which waits for each action in turn.
 */
using Corvane.Gui;
using Corvane.Gui.Town;
using Corvane.Story;
using Corvane.Town;

namespace Corvane.Tutorials;

/// <summary>Teaches the player to build a decoration. Starts when the player can afford the town sign.</summary>
public static class BuildDecorTutorial
{
    static readonly Lkey text_1 = "We can afford a sign for the town. Click here.";
    static readonly Lkey text_2 = "Travellers should know where they are. So should we.";
    static readonly Lkey text_3 = "Item three, beauty: begun. Now we can print postcards.";

    static CharacterData meylin => GlobalConfigs.Instance.characters.meylin;

    public static async Task TryStart()
    {
        // If the town isn't loaded, the slot is null, the pattern fails and nothing starts.
        if (!Tutorial.InstanceReadonly.IsFinished(TutorialId.BuildDecor)
            && GameScenePlayerCity.Get()?.GetSlot(GlobalConfigs.Instance.slots.loveCitySign.itemId)
                is CityDecorationBehaviour { CanBuildNow: true, buildInProgress: false } sign
            && Inventory.InstanceReadonly.Enough(sign.slotData.cost))
            await TutorialSystem.Start(TutorialId.BuildDecor, () => Steps(sign));
    }

    static async Task Steps(CityDecorationBehaviour decor)
    {
        await ScreenController.Instance.CloseAllScreens();
        await TutorialHelpers.MoveCameraTo(decor);
        await TutorialSteps.ForceTapWorld(decor).ShowText(text_1, meylin);
        // The tap before this opens the tooltip, so wait for it before using its button.
        var offer = await TutorialHelpers.WaitForEntityTooltip<BuildDecorationTooltip>(decor);
        await TutorialSteps.ForceClickUI(offer.ApplyButton, pivot: Pivot.middleLeft).ShowText(text_2, meylin);
        // Construction can end in two ways: ready for a finishing tap, or already built, in which
        // case the tap is skipped.
        await TutorialSteps.Condition(() => decor.CanFinishBuild || decor.IsBuilt);
        // The tap alone doesn't end this step, only IsBuilt does.
        if (!decor.IsBuilt)
            await TutorialSteps.ForceTapWorld(decor, finish: false).AddFinishCondition(() => decor.IsBuilt);
        // The speaking character is positioned so that highlighted objects stay visible, so highlight the decoration.
        await TutorialSteps.AnyTap().Highlight(decor).ShowText(text_3, meylin);
    }
}
