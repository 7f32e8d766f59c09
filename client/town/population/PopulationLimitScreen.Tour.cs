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
    static EntityBehaviour? FindTarget(bool isProsperity)
    {
        if (GameScenePlayerCity.Get() is not { } city)
            return null;
        CityBuildingBehaviour[] buildings = [.. GetBuildings(city, isProsperity)];
        // A building that only waits for a click comes first, then one that can be started, if possible one that the player can pay.
        var best = Array.Find(buildings, building => building.CanFinishBuild)
            ?? buildings.Where(building => building.CanBegin).MaxBy(building => building.CanPay);
        if (best != null)
            return best;
        bool haveAllLastLevel = buildings.Length > 0 && buildings.All(building => !building.canUpgrade);
        if (city.GetDistrict(CityDistrictBehaviour.NextDistrictId) is { } district && (district.CanOpen || haveAllLastLevel))
            return district;
        return buildings.FirstOrDefault();
    }

    /// <summary>Returns the buildings that give prosperity or population. Those that the player can improve soonest come first.</summary>
    static IEnumerable<CityBuildingBehaviour> GetBuildings(GameScenePlayerCity city, bool isProsperity) => city.GetSlots<CityBuildingBehaviour>()
        .Where(building => building.Interactable && (isProsperity ? building.slotData.IsInfrastructure : building.slotData.IsLivingHouse))
        .OrderByDescending(building => building.canUpgrade)
        // All requirements are met. Upgrades come before new buildings.
        .ThenByDescending(building => building.CanUpgradeNow)
        .ThenByDescending(building => building.CanBuildNow)
        // At least the player's level is high enough. New buildings come before upgrades.
        .ThenByDescending(building => building.CanUpgrade)
        .ThenBy(building => building.isBuilt)
        .ThenBy(building => building.sceneSlot.requiredLevel);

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
