using Corvane.Story;
using Corvane.Town;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Gui.Town;

// Leads the player to buildings and districts that increase population or prosperity.
public sealed partial class PopulationLimitScreen
{
    /// <summary>Opens this screen if the player's level is too low. Otherwise leads to a building or district that raises prosperity or population.</summary>
    /// <param name="chain">The unmet requirements.</param>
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

    /// <summary>Finds the building or district that increases prosperity or population soonest.</summary>
    /// <remarks>
    /// Prefers a building that only waits for a click, then one that can be started now (an affordable one first), then the next
    /// district. If nothing can be done now, the result is the building that comes next.
    /// </remarks>
    /// <param name="isProsperity">True for prosperity, false for population.</param>
    /// <returns>Null if there is no such building or district.</returns>
    static EntityBehaviour? FindTarget(bool isProsperity)
    {
        if (GameScenePlayerCity.Get() is not { } city)
            return null;
        // The most useful building comes first: one with a further level, which the player can begin soon and which needs a low level.
        CityBuildingBehaviour[] buildings = [.. city.GetSlots<CityBuildingBehaviour>()
            .Where(building => building.Interactable && (isProsperity ? building.slotData.IsInfrastructure : building.slotData.IsLivingHouse))
            .OrderByDescending(building => building.canUpgrade)
            .ThenByDescending(building => building.CanUpgradeNow)
            .ThenByDescending(building => building.CanBuildNow)
            .ThenByDescending(building => building.CanUpgrade)
            .ThenBy(building => building.isBuilt)
            .ThenBy(building => building.sceneSlot.requiredLevel)];
        if (Array.Find(buildings, building => building.CanFinishBuild) is { } finished)
            return finished;
        if (buildings.Where(building => building.CanBegin).MaxBy(building => building.CanPay) is { } startable)
            return startable;
        var first = buildings.FirstOrDefault();
        var district = city.GetDistrict(CityDistrictBehaviour.NextDistrictId);
        bool haveAllLastLevel = first is { canUpgrade: false };
        return district is { CanOpen: true } || district != null && haveAllLastLevel ? district : first;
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
