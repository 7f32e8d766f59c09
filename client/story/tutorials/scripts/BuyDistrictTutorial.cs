using Corvane.Gui;
using Corvane.Gui.Town;
using Corvane.Story;
using Corvane.Town;

namespace Corvane.Tutorials;

/// <summary>Leads the player to the next district of the town that can be opened. The first time, also explains what that takes.</summary>
public static class BuyDistrictTutorial
{
    static readonly Lkey text_1 = "People, bread, courage: we have it all. Let's open the old harbour. Click here.";
    static readonly Lkey text_2 = "This is what it takes. The ribbon is measured already.";

    static CharacterData meylin => GlobalConfigs.Instance.characters.meylin;

    /// <summary>Whether the player hasn't seen the explanation yet and can open district 1. District 0 is open from the start.</summary>
    public static bool IsDue =>
        !Tutorial.InstanceReadonly.IsFinished(TutorialId.BuyDistrict) && GameScenePlayerCity.Get()?.GetDistrict(1) is { CanOpen: true };

    public static async Task TryStart() => await TutorialSystem.Start(TutorialId.BuyDistrict, Steps, when: IsDue);

    /// <summary>Runs <see cref="SimpleUnlockDistrict"/> as a tutorial of its own. Called when something else requires the next district.</summary>
    public static Task<TutorialSystem.Result> StartTutorialUnlockNextDistrict() => TutorialSystem.Start(SimpleUnlockDistrict);

    /// <summary>Leads the player to the next district without a text. Awaited by tutorials that are already running.</summary>
    public static Task SimpleUnlockDistrict() => ClickNextDistrict(text: null, label: "");

    static async Task Steps()
    {
        await ClickNextDistrict(text_1, "Click lock");
        await TutorialHelpers.WaitForScreen<UnlockDistrictScreen>();
        await TutorialSteps.AnyTap().ShowText(text_2, meylin).Track("Unlock");
    }

    /// <summary>Moves the camera to the next district, and waits until the player has clicked it.</summary>
    static async Task ClickNextDistrict(Lkey? text, string label)
    {
        if (GameScenePlayerCity.Get()?.GetDistrict(CityDistrictBehaviour.NextDistrictId) is not { Unlocked: false, Tooltip: { } } district)
            throw new AbortTutorialException("District already unlocked");
        await ScreenController.Instance.CloseAllScreens();
        await TutorialHelpers.MoveCameraTo(district.Center);
        var sign = await TutorialHelpers.WaitWhileReady(() => district.Tooltip.Alive()?.Mark, "sign of the district");
        await TutorialSteps.ForceTapWorld(district, addArrow: false).AddArrow(sign).ShowText(text, meylin).Track(label);
    }
}
