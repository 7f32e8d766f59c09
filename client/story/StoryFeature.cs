using Corvane.Gui.Shell;
using Corvane.Gui.Story;
using Corvane.Shell;
using Corvane.Town;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Registers the quests, the journal, scenarios, tips, and most tutorials that start automatically at home.</summary>
public sealed class StoryFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts =>
    [
        new HudPart(HudArea.Quests, 100, () => new QuestIcons()),
        new HudPart(HudArea.Quests, 200, () => new JournalButton()),
        new HudPart(HudArea.Top, 1400, () => new Letterbox()) { State = MainScreen.StateType.Letterbox },
        new HudPart(HudArea.Top, 1500, () => new QuestPopupView()),
        new LoginStep(600, QuestSystem.Init),
        new HomeComponent(() => new ScenarioPanel()),
        new HomeComponent(() => new GameSceneLanterns()),
        new HomeComponent(() => new GameSceneTips()),
        new AutoScreen(1100, TryCompleteQuests) { OverScreens = true },
        // CanWait and IsDemanding prevent one scenario from starting right after another, so that the player can play in between.
        new AutoScreen(1200, TryStartScenario) { CanWait = true, IsDemanding = true },
        new AutoTutorial(100, FirstStartTutorial.Start),
        new AutoTutorial(200, () => Inventory.InstanceReadonly.level > 3 ? PopulationAndFieldTutorial.Start() : Task.CompletedTask),
        new AutoTutorial(300, () => Inventory.InstanceReadonly.level > 4 ? CityBuildingUpgradeTutorial.Start() : Task.CompletedTask),
        new AutoTutorial(400, BuildDecorTutorial.TryStart),
        new AutoTutorial(450, BuyDistrictTutorial.TryStart),
        new AutoTutorial(500, HydroplaneTutorial.TryStart),
        new AutoTutorial(600, ArchitectureBureauTutorial.TryStart),
        new AutoTutorial(700, TreeTutorial.TryStartChop),
        new AutoTutorial(800, RecipesUpgradeTutorial.TryStart),
        new AutoTutorial(900, () => GameSceneSkins.Get()?.FirstSkinWithAutoTutorial is { } skin ? CitySlotSkinTutorial.Start(skin) : Task.CompletedTask),
    ];

    /// <summary>Whether the player is in the town or on the farm. Quests of the town don't continue during an expedition.</summary>
    static bool IsAtHome => WorldController.Instance is { IsAtHome: true };

    static Task? TryCompleteQuests() => IsAtHome && QuestSystem.CanAutoCompleteAny ? QuestSystem.AutoCompleteQuests() : null;
    static Task? TryStartScenario() => IsAtHome && QuestSystem.CanAutoStartAnyScenario(out var quest) ? quest.Start() : null;
}
