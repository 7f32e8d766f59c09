using Corvane.Story;
using Corvane.Town;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Gui.Town;

// Leads the player to a building or district that increases the population or the prosperity. The other part explains why that is necessary.
public sealed partial class PopulationLimitScreen
{
    /// <summary>Opens this screen if the player's level is too low. Otherwise leads to a building or district that raises prosperity or population.</summary>
    /// <remarks>During another tutorial, the player isn't led anywhere.</remarks>
    public static async Task ShowRequiredTutorial(Requirement chain)
    {
        if (chain.Any(one => one.type == Requirement.Type.Level))
            await ScreenController.Screen<PopulationLimitScreen>().Show(chain);
        else
            await TutorialSystem.Start(chain.Any(one => one.type == Requirement.Type.Prosperity) ? ProsperityTutorial : PopulationTutorial);
    }

    public static Task ProsperityTutorial() => Tutorial(Requirement.Type.Prosperity);

    public static Task PopulationTutorial() => Tutorial(Requirement.Type.Population);

    /// <summary>Closes all screens and shows the building or district that helps. Does nothing if there is none.</summary>
    static async Task Tutorial(Requirement.Type missing)
    {
        if (FindBuildingOrDistrict(missing) is not { } target)
            return;
        await ScreenController.Instance.CloseAllScreens();
        SoundConfig.C.moveCamera.PlayOnceInUI();
        if (target is not CityDistrictBehaviour district)
            await ShowEntityTutorial.Steps(target);
        else if (district.CanOpen)
            await BuyDistrictTutorial.SimpleUnlockDistrict();
        else
            await WorldController.Instance!.CameraController.MoveCameraTo(district.Center);
    }

    /// <summary>Returns the building or district with which the player can increase the population or prosperity soonest. Null if there is none.</summary>
    /// <param name="missing">What to increase: <see cref="Requirement.Type.Population"/> or <see cref="Requirement.Type.Prosperity"/>.</param>
    static EntityBehaviour? FindBuildingOrDistrict(Requirement.Type missing)
    {
        if (GameScenePlayerCity.Get() is not { } city)
            return null;
        CityBuildingBehaviour[] buildings = [.. city.GetSlots<CityBuildingBehaviour>()
            .Where(building => building.Interactable
                && (missing == Requirement.Type.Prosperity ? building.slotData.IsInfrastructure : building.slotData.IsLivingHouse))
            .OrderBy(GetRank)
            // Among equals, empty lots come before upgrades, and then those that have been available for longest.
            .ThenBy(building => building.isBuilt)
            .ThenBy(building => building.sceneSlot.requiredLevel)];
        // What helps soonest comes first: finishing a construction, starting one, getting the missing items for one, and only then a district.
        return Array.Find(buildings, building => building.CanFinishBuild)
            ?? Array.Find(buildings, building => building is { CanBegin: true, CanPay: true })
            ?? Array.Find(buildings, building => building.CanBegin)
            ?? FindDistrict(city, buildings)
            ?? buildings.FirstOrDefault();
    }

    /// <summary>Returns how soon the player can build the next level of a building, from 0 (now) to 4 (never, because there is none).</summary>
    static int GetRank(CityBuildingBehaviour building) => building switch
    {
        { CanUpgradeNow: true } => 0,
        { CanBuildNow: true } => 1,
        // CanUpgrade means that only the player's level is high enough, and canUpgrade that there is a next level at all.
        { CanUpgrade: true } => 2,
        { canUpgrade: true } => 3,
        _ => 4,
    };

    /// <summary>Returns the next district if the player can open it, or if there is nothing else to do because all buildings have their last level.</summary>
    static EntityBehaviour? FindDistrict(GameScenePlayerCity city, CityBuildingBehaviour[] buildings)
    {
        bool haveAllLastLevel = buildings.Length > 0 && buildings.All(building => !building.canUpgrade);
        return city.GetDistrict(CityDistrictBehaviour.NextDistrictId) is { } district && (district.CanOpen || haveAllLastLevel) ? district : null;
    }
}
