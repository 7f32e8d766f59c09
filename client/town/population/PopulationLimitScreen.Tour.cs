using Corvane.Story;
using Corvane.Town;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Gui.Town;

// The way to what brings the town on.
public sealed partial class PopulationLimitScreen
{
    /// <summary>Explains a missing level, and leads to whatever else is missing. While another tutorial runs, it leads nowhere.</summary>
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

    /// <summary>What helps soonest: a finished building that only waits for a click, then one that can be begun now, rather with what the player has, then the next district. If there is nothing to be done now, it is what comes next.</summary>
    /// <returns>A building or a district. Null when there is nothing of the kind.</returns>
    static EntityBehaviour? FindTarget(bool isProsperity)
    {
        if (GameScenePlayerCity.Get() is not { } city)
            return null;
        CityBuildingBehaviour[] buildings = [.. city.GetSlots<CityBuildingBehaviour>()
            .Where(building => building.Interactable && (isProsperity ? building.slotData.IsInfrastructure : building.slotData.IsLivingHouse))
            .OrderByDescending(building => building.canUpgrade)
            .ThenByDescending(building => building.CanUpgradeNow)
            .ThenByDescending(building => building.CanBuildNow)
            .ThenByDescending(building => building.CanUpgrade)
            .ThenBy(building => building.isBuilt)
            .ThenBy(building => building.sceneSlot.requiredLevel)];
        var district = city.GetDistrict(CityDistrictBehaviour.NextDistrictId);
        return Array.Find(buildings, building => building.CanFinishBuild)
            ?? buildings.Where(building => building.CanBegin).MaxBy(building => building.CanPay)
            ?? (district is { CanOpen: true } || buildings is [{ canUpgrade: false }, ..] ? district : null)
            ?? (EntityBehaviour?)buildings.FirstOrDefault();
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
