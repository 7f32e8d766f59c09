using Corvane.Story;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Gui.Town;

// The way to the building that brings the town on.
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

    /// <summary>The building that helps most: one that can be begun now, and rather a new one.</summary>
    /// <returns>Null when there is none of the kind.</returns>
    static CityBuildingBehaviour? FindTarget(bool isProsperity) => GameScenePlayerCity.Get()?.GetSlots<CityBuildingBehaviour>()
        .Where(building => building.Interactable && (isProsperity ? building.slotData.IsInfrastructure : building.slotData.IsLivingHouse))
        .OrderByDescending(building => building.canUpgrade)
        .ThenByDescending(building => building.CanUpgradeNow)
        .ThenByDescending(building => building.CanBuildNow)
        .ThenByDescending(building => building.CanUpgrade)
        .ThenBy(building => building.isBuilt)
        .ThenBy(building => building.sceneSlot.requiredLevel)
        .FirstOrDefault();

    static async Task Tutorial(bool isProsperity)
    {
        if (FindTarget(isProsperity) is not { } target)
            return;
        await ScreenController.Instance.CloseAllScreens();
        SoundConfig.C.moveCamera.PlayOnceInUI();
        var next = GameScenePlayerCity.Get()?.GetDistrict(CityDistrictBehaviour.NextDistrictId);
        await WorldController.Instance!.CameraController.MoveCameraTo(target.canUpgrade || next == null ? target.Object.WorldPosition : next.Center);
        if (target.canUpgrade || next == null)
            await TutorialSteps.AnyTap().AddArrow(target.View!.Object);
    }
}
