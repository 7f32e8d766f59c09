using Corvane.Gui.Games;

namespace Corvane.Client.Tests;

/// <summary>Tests tutorials with a player whose first clicks in each step go wrong. These clicks must not end the step or hide its target.</summary>
public sealed class TutorialMistakeTests : GameTests
{
    static readonly Dictionary<TutorialId, Action<TutorialMistakeTests>> Tutorials = new()
    {
        // This tutorial is tested because it asks for clicks on a house, a button in its window and the shop, and for a drag out of the shop.
        [TutorialId.PopulationAndField] = test =>
        {
            test.RestartAtLevel(level: 4);
            test.PlayTutorial(TutorialId.PopulationAndField);
        },
        // This tutorial is tested because it asks for clicks on a decoration in the town, and on the button that buys it.
        [TutorialId.BuildDecor] = test =>
        {
            test.RestartAtLevel(level: 7);
            test.PlayTutorial(TutorialId.BuildDecor);
        },
        // This tutorial is tested because it asks for clicks on crates and their tooltip, and for a sweep that collects rewards.
        [TutorialId.Cargoport] = test =>
        {
            test.RestartAtLevel(level: 8, district: 1);
            test.PlayTutorial(TutorialId.Cargoport, () => GameScenePlayerCity.Get()!.GetSlot<PortEntityBehaviour>()!.Tap());
        },
        // This tutorial is tested because it asks for clicks on a tab, and on an element of a list that scrolls.
        [TutorialId.SeasonPassIntroTutorial] = test =>
        {
            test.RestartAtLevel(level: 12);
            test.PlayTutorial(TutorialId.SeasonPassIntroTutorial, () => SeasonPassIntroTutorial.TryStart().Forget());
        },
        // This tutorial is tested because it asks for a click on a page of the logbook, which a drag must not turn.
        [TutorialId.ExpeditionQuest] = test =>
        {
            test.RestartAtLevel(level: 16);
            test.App.Click(test.App.Center(MainScreen.Instance!.Object.GetBelow<JourneyButton>()!.Target.Rect));
            test.App.Until(() => WorldController.Instance is { CurrentScene: ExpeditionScene });
            test.Game.SkipScene();
            foreach (var id in new[] { TutorialId.ExpeditionClearObstacle1, TutorialId.ExpeditionClearObstacle2, TutorialId.ExpeditionCompleteBuild })
                test.PlayTutorial(id);
            test.App.Until(() => Top is AwardsScreen { Locked: false });
            test.App.Click(((AwardsScreen)Top).CollectButton.Rect);
            test.PlayTutorial(TutorialId.ExpeditionQuest);
        },
    };

    public static TheoryData<TutorialId> Cases => [.. Tutorials.Keys];

    [Theory]
    [MemberData(nameof(Cases))]
    public void TutorialCompletesDespiteWrongClicks(TutorialId id) => Tutorials[id](this);

    void PlayTutorial(TutorialId id, Action? begin = null) =>
        new TutorialPlayer(App) { MakesMistakes = true }.PlayTutorial(id, begin ?? (() => AutoScreenSystem.TryShowScreens().Forget()));

    void RestartAtLevel(int level, int district = 0) => Game.RestartLater(Duration.Zero, wallet =>
    {
        wallet.level = level;
        wallet.currency[CurrencyType.Money].Award(500, info: null);
    }, people: 100, build: city => city.lastDistrict = district);
}
