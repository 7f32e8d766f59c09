using Corvane.Story;
using Corvane.Town;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Gui.Town;

// Leads the player to buildings and districts that increase population or prosperity.
public sealed partial class PopulationLimitScreen
{
    /// <summary>Opens this screen if the player's level is too low. Otherwise leads to a building or district that raises prosperity or population.</summary>
    /// <remarks>During another tutorial, the player isn't led anywhere.</remarks>
    public static async Task ShowRequiredTutorial(Requirement chain)
    {
        if (chain.Any(one => one.type == Requirement.Type.Level))
            await ScreenController.Screen<PopulationLimitScreen>().Show(chain);
        else if (chain.Any(one => one.type == Requirement.Type.Prosperity))
            await TutorialSystem.Start(ProsperityTutorial);
        else
            await TutorialSystem.Start(PopulationTutorial);
    }

    public static Task ProsperityTutorial() => Tutorial(isProsperity: true);

    public static Task PopulationTutorial() => Tutorial(isProsperity: false);

    /// <summary>Finds the building or district that increases prosperity or population soonest, or null.</summary>
    /// <remarks>Prefers a building that only waits for a click, then one that can be started now, then the next district, then another building.</remarks>
    static EntityBehaviour? FindTarget(bool isProsperity)
    {
        if (GameScenePlayerCity.Get() is not { } city)
            return null;
        // The building that helps soonest comes first.
        CityBuildingBehaviour[] buildings = [.. city.GetSlots<CityBuildingBehaviour>()
            .Where(building => building.Interactable && (isProsperity ? building.slotData.IsInfrastructure : building.slotData.IsLivingHouse))
            // It has a further level,
            .OrderByDescending(building => building.canUpgrade)
            // all requirements for an upgrade or for its first level are met,
            .ThenByDescending(building => building.CanUpgradeNow)
            .ThenByDescending(building => building.CanBuildNow)
            // or at least the player's level is high enough.
            .ThenByDescending(building => building.CanUpgrade)
            .ThenBy(building => building.isBuilt)
            .ThenBy(building => building.sceneSlot.requiredLevel)];
        if (Array.Find(buildings, building => building.CanFinishBuild) is { } finished)
            return finished;
        if (buildings.Where(building => building.CanBegin).MaxBy(building => building.CanPay) is { } startable)
            return startable;
        var first = buildings.FirstOrDefault();
        // Buildings at their last level are at the end of the list.
        bool haveAllLastLevel = first is { canUpgrade: false };
        if (city.GetDistrict(CityDistrictBehaviour.NextDistrictId) is { } district && (district.CanOpen || haveAllLastLevel))
            return district;
        return first;
    }

    static async Task Tutorial(bool isProsperity)
    {
        if (FindTarget(isProsperity) is not { } target)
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
}
