using Corvane.Events;
using Corvane.Modules;
using Corvane.Story;
using Corvane.Town;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Shell;

// When nothing else wants to be shown, the player learns something new.
public static partial class AutoScreenSystem
{
    /// <summary>Each tutorial knows itself whether its moment has come.</summary>
    static void TryStartTutorial()
    {
        // The loading screen may still cover it all, or the connection be gone.
        if (!Initialization.Initialized || Profile.current == null || Locked || TutorialSystem.locked || !IsMainScreen || WorldController.Instance is not { IsAtHome: true })
            return;
        if (!FirstStartTutorial.Completed)
        {
            FirstStartTutorial.Start().Forget();
            return;
        }
        if (Inventory.InstanceReadonly.level > 3)
            PopulationAndFieldTutorial.Start().Forget();
        if (Inventory.InstanceReadonly.level > 4)
            CityBuildingUpgradeTutorial.Start().Forget();
        BuildDecorTutorial.TryStart().Forget();
        HydroplaneTutorial.TryStart().Forget();
        ArchitectureBureauTutorial.TryStart().Forget();
        TreeTutorial.TryStartChop().Forget();
        RecipesUpgradeTutorial.TryStart().Forget();
        if (GameSceneSkins.Get()?.FirstSkinWithAutoTutorial is { } skin)
            CitySlotSkinTutorial.Start(skin).Forget();
        PromoSystem.TryStartIntroTutorial();
    }
}
