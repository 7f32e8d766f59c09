using Corvane.Gui.Shell;
using Corvane.Story;
using Corvane.Town;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Gui.Town;

// Shows the building or district that increases the population or the prosperity, and leads the player there. Other screens do that without this one.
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

    /// <summary>Shows the building or district that helps, or the player's experience. With nothing to lead to, the button only closes the screen.</summary>
    void ShowTarget(Requirement.Type missing)
    {
        var target = TownGrowth.Find(missing);
        ShowButton.Localized(target == null ? GlobalKeys.Ok : GlobalKeys.Show);
        ShowButton.Glyph = target == null ? null : "map";
        _target.Refill(target switch
        {
            CityBuildingBehaviour building => [CreateBuilding(building, missing)],
            // The player opens a district by cutting a ribbon.
            { } district => [CreatePlace(Icons.Image("scissors", 170), district.GetName())],
            null => missing == Requirement.Type.Level ? [new ExpView().In(Anchor.Left, new(116, 0, 0, 8))] : [],
        });
    }

    /// <summary>Creates a picture of a building, with its name and how much population or prosperity its next level adds.</summary>
    static Row CreateBuilding(CityBuildingBehaviour building, Requirement.Type missing)
    {
        var picture = Icons.Image(building.GetViewForLevel(building.clientLevel).guid, 250);
        int gain = building.profileSlot.GetProfitInfo().FirstOrDefault(profit => profit.type == missing).value;
        string icon = missing == Requirement.Type.Prosperity ? "prosperity" : "population";
        UIComponent[] details = gain > 0 ? [new Pill(66, new Amount(icon, $"+{gain}", 42)) { Color = Palette.Butter }] : [];
        return CreatePlace(picture, building.slotData.caption, details);
    }

    /// <summary>Creates a picture of a building or district on a round plate, with its name and some details beside it.</summary>
    static Row CreatePlace(Image picture, LString name, params UIComponent[] details)
    {
        var plate = new PlateShape(Color.Hex(0xEFF5D4), 98).Drawn().Sized(196, 196);
        plate.Add(picture.On(Anchor.Center, y: 8));
        var caption = Lettering.Plain("", 34).Localized(name).LeftAligned(24, 1.05f).Sized(262, 86);
        var words = new Column { Gap = 8, Padding = new(0, 12, 0, 0), Children = [caption, .. details] };
        return new Row { Gap = 60, Children = [plate, words] }.In(Anchor.TopLeft, new(62, 14, 0, 0));
    }

    async Task OnClickShow(Requirement missing)
    {
        // Searched again, because the town can change while the screen is open.
        if (TownGrowth.Find(missing.type) == null)
            Close();
        else
            using (Lock())
                await ShowRequiredTutorial(missing);
    }
}
