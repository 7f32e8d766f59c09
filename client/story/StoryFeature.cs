using Corvane.Gui.Shell;
using Corvane.Gui.Story;
using Corvane.Modules;
using Corvane.Shell;
using Corvane.Town;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Registers the quests, the journal, scenarios, tips, and the tutorials that start automatically at home.</summary>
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
        new AutoScreen(1100, () => IsAtHome && QuestSystem.CanAutoCompleteAny ? QuestSystem.AutoCompleteQuests() : null) { OverScreens = true },
        // After one scenario, the player should play for a while before the next one starts.
        new AutoScreen(1200, () => IsAtHome && QuestSystem.CanAutoStartAnyScenario(out var quest) ? quest.Start() : null) { CanWait = true, IsDemanding = true },
        new Lesson(100, FirstStartTutorial.Start),
        new Lesson(200, () => Inventory.InstanceReadonly.level > 3 ? PopulationAndFieldTutorial.Start() : Task.CompletedTask),
        new Lesson(300, () => Inventory.InstanceReadonly.level > 4 ? CityBuildingUpgradeTutorial.Start() : Task.CompletedTask),
        new Lesson(400, BuildDecorTutorial.TryStart),
        new Lesson(450, BuyDistrictTutorial.TryStart),
        new Lesson(500, HydroplaneTutorial.TryStart),
        new Lesson(600, ArchitectureBureauTutorial.TryStart),
        new Lesson(700, TreeTutorial.TryStartChop),
        new Lesson(800, RecipesUpgradeTutorial.TryStart),
        new Lesson(900, () => GameSceneSkins.Get()?.FirstSkinWithAutoTutorial is { } skin ? CitySlotSkinTutorial.Start(skin) : Task.CompletedTask),
    ];

    /// <summary>Whether the player is in the town or on the farm. Quests of the town don't continue during an expedition.</summary>
    static bool IsAtHome => WorldController.Instance is { IsAtHome: true };
}
