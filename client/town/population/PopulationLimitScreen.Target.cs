using Corvane.Story;
using Corvane.Town;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Gui.Town;

// Leads the player to a building or district that increases the population or the prosperity. Other screens do this without opening this one.
public sealed partial class PopulationLimitScreen
{
    /// <summary>Opens this screen if the player's level is too low. Otherwise leads to a building or district that raises prosperity or population.</summary>
    /// <remarks>During another tutorial, the player isn't led anywhere.</remarks>
    public static async Task ShowRequiredTutorial(Requirement unmet)
    {
        if (unmet.Any(one => one.type == Requirement.Type.Level))
            await ScreenController.Screen<PopulationLimitScreen>().Show(unmet);
        else
            await TutorialSystem.Start(unmet.Any(one => one.type == Requirement.Type.Prosperity) ? ProsperityTutorial : PopulationTutorial);
    }

    public static Task ProsperityTutorial() => Tutorial(Requirement.Type.Prosperity);

    public static Task PopulationTutorial() => Tutorial(Requirement.Type.Population);

    /// <summary>Closes all screens and leads the player to the building or district that helps. Does nothing if there is none.</summary>
    static async Task Tutorial(Requirement.Type missing)
    {
        if (TownGrowth.Find(missing) is not { } target)
            return;
        await ScreenController.Instance.CloseAllScreens();
        SoundConfig.C.moveCamera.PlayOnceInUI();
        // A district that the player can't open yet is only shown, because the player couldn't unlock it after a click.
        if (target is not CityDistrictBehaviour district)
            await ShowEntityTutorial.Steps(target);
        else if (district.CanOpen)
            await BuyDistrictTutorial.SimpleUnlockDistrict();
        else
            await WorldController.Instance!.CameraController.MoveCameraTo(district.Center);
    }
}
