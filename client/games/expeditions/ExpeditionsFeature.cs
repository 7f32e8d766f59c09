/*
 * Plugs expeditions into the game through one list of parts. The scenes, HUD elements, looks and
 * event behaviours are built inside lambdas, so creating the list constructs none of them; each
 * waits until its part is invoked.
 */
using Corvane.Events;
using Corvane.Gui;
using Corvane.Gui.Games;
using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.World;

namespace Corvane.Games;

/// <summary>Registers the expeditions: their maps, HUD, tutorials and event.</summary>
public sealed class ExpeditionsFeature : Feature
{
    /// <summary>
    /// Each read builds a new list. The scene factory returns null for a name that no
    /// ExpeditionSceneData has, and the automatic screen returns null when no quest can show one.
    /// </summary>
    public override IEnumerable<IFeaturePart> Parts =>
    [
        new SceneFactory(name => GameData.All<ExpeditionSceneData>().FirstOrDefault(map => map.sceneName == name) is { } map ? new ExpeditionScene(map) : null),
        new HudPart(HudArea.Expedition, 1750, () => new ExpeditionUIRoot()),
        new HudPart(HudArea.Events, 350, () => new JourneyButton()),
        new LaunchStep(() => StackLooks.Add(StackType.ExpeditionItem, new ExpeditionItemLook())),
        new LaunchStep(() => StackLooks.Add(StackType.EventScore, new ExpeditionScoreLook())),
        new LoginStep(800, ExpeditionSystem.Init),
        new AutoScreen(1300, () => ExpeditionSystem.CanShowAnyQuestAutoScreen(out var quest) ? quest.ShowAutoScreen() : null),
        new AutoTutorial(1100, ExpeditionSystem.TryStartAnyTutorial) { IsAway = true },
        new PromoKind<ExpeditionEventData>(data => new ExpeditionEventPromoBehaviour(data)),
        new ExpeditionOrigin(),
    ];
}
