using Corvane.Gui;
using Corvane.Gui.Town;
using Corvane.Story;
using Corvane.Town;

namespace Corvane.Tutorials;

/// <summary>Shows the player how to open the next district of the town.</summary>
public static class BuyDistrictTutorial
{
    static readonly Lkey text_1 = "People, bread, courage: we have it all. Let's open the old harbour. Click here.";
    static readonly Lkey text_2 = "This is what it takes. The ribbon is measured already.";

    static CharacterData meylin => GlobalConfigs.Instance.characters.meylin;

    /// <summary>Whether the tutorial should start, because the player can open the first new district.</summary>
    public static bool IsDue => !Tutorial.InstanceReadonly.IsFinished(TutorialId.BuyDistrict) && GameScenePlayerCity.Get()?.GetDistrict(1) is { CanOpen: true };

    public static async Task TryStart() => await TutorialSystem.Start(TutorialId.BuyDistrict, Steps, when: IsDue);

    /// <summary>Takes the player to the next district that can be opened, without a text. Called when something else requires a new district.</summary>
    public static Task<TutorialSystem.Result> StartTutorialUnlockNextDistrict() => TutorialSystem.Start(SimpleUnlockDistrict);

    public static async Task SimpleUnlockDistrict() => await TapRibbon(null, "");

    static async Task Steps()
    {
        await TapRibbon(text_1, "Click lock");
        await TutorialHelpers.WaitForScreen<UnlockDistrictScreen>();
        await TutorialSteps.AnyTap().ShowText(text_2, meylin).Track("Unlock");
    }

    static async Task TapRibbon(Lkey? text, string label)
    {
        if (GameScenePlayerCity.Get()?.GetDistrict(CityDistrictBehaviour.NextDistrictId) is not { Unlocked: false, Tooltip: { } } district)
            throw new AbortTutorialException("District already unlocked");
        await ScreenController.Instance.CloseAllScreens();
        await TutorialHelpers.MoveCameraTo(district.Center);
        var scissors = await TutorialHelpers.GetUIObjectInEntityTooltip(district, "DistrictTooltip/Pin");
        await TutorialSteps.ForceTapWorld(district, addArrow: false).AddArrow(scissors).ShowText(text, meylin).Track(label);
    }
}
