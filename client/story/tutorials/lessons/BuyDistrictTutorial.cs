/*
 * Brings the camera to the next locked district and has the player tap it, with an arrow at the
 * pin in its tooltip. TryStart runs the whole lesson under its tutorial id, but only while IsDue
 * holds, and then explains the UnlockDistrictScreen. StartTutorialUnlockNextDistrict runs only the
 * tap, without a text. Both share TapRibbon.
 */
using Corvane.Gui;
using Corvane.Gui.Town;
using Corvane.Modules;
using Corvane.Story;
using Corvane.Town;

namespace Corvane.Tutorials;

/// <summary>Leads the player to the ribbon of the next district.</summary>
public static class BuyDistrictTutorial
{
    static readonly Lkey text_1 = "People, bread, courage: we have it all. Let's open the old harbour. Click here.";
    static readonly Lkey text_2 = "This is what it takes. The ribbon is measured already.";

    static CharacterData meylin => GlobalConfigs.Instance.characters.meylin;

    /// <summary>The first district can be opened.</summary>
    public static bool IsDue => !Tutorial.InstanceReadonly.IsFinished(TutorialId.BuyDistrict) && GameScenePlayerCity.Get()?.GetDistrict(1) is { CanOpen: true };

    public static async Task TryStart()
    {
        if (IsDue)
            await TutorialSystem.Start(TutorialId.BuyDistrict, Steps);
    }

    /// <summary>For whatever needs a district that isn't open yet.</summary>
    public static Task<TutorialSystem.Result> StartTutorialUnlockNextDistrict() => TutorialSystem.Start(SimpleUnlockDistrict);

    public static async Task SimpleUnlockDistrict() => await TapRibbon(null, "");

    static async Task Steps()
    {
        await TapRibbon(text_1, "Click lock");
        // The second text is about this screen, so it has to wait until the screen is there.
        await TutorialHelpers.WaitForScreen<UnlockDistrictScreen>();
        await TutorialSteps.AnyTap().ShowText(text_2, meylin).Track("Unlock");
    }

    static async Task TapRibbon(Lkey? text, string label)
    {
        // The pattern doesn't match null either, so a missing city, a missing district or one
        // without a tooltip also aborts here, before any screen is closed.
        if (GameScenePlayerCity.Get()?.GetDistrict(CityDistrictBehaviour.NextDistrictId) is not { Unlocked: false, Tooltip: { } } district)
            throw new AbortTutorialException("District already unlocked");
        await ScreenController.Instance.CloseAllScreens();
        await TutorialHelpers.MoveCameraTo(district.Center);
        var scissors = await TutorialHelpers.GetUIObjectInEntityTooltip(district, "DistrictTooltip/Pin");
        // The district is what must be tapped. Its own arrow is turned off because the one at the
        // tooltip's pin replaces it.
        await TutorialSteps.ForceTapWorld(district, addArrow: false).AddArrow(scissors).ShowText(text, meylin).Track(label);
    }
}
