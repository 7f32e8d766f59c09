using Corvane.Gui.Games;

namespace Corvane.Client.Tests;

/// <summary>Lessons get to their end also with a hand that isn't sure: no wrong click ends a step, or takes away what it is about.</summary>
public sealed class FumbleTests : GameTests
{
    static readonly Dictionary<TutorialId, Action<FumbleTests>> Lessons = new()
    {
        // A house and the button of its window, the shop and what is dragged out of it.
        [TutorialId.PopulationAndField] = test =>
        {
            test.Grow(level: 4);
            test.Learn(TutorialId.PopulationAndField);
        },
        // An offer over the land.
        [TutorialId.BuildDecor] = test =>
        {
            test.Grow(level: 7);
            test.Learn(TutorialId.BuildDecor);
        },
        // Crates and their bubble, and a sweep.
        [TutorialId.Cargoport] = test =>
        {
            test.Grow(level: 8, district: 1);
            test.Learn(TutorialId.Cargoport, () => GameScenePlayerCity.Get()!.GetSlot<PortEntityBehaviour>()!.Tap());
        },
        // Tabs, and a list that scrolls.
        [TutorialId.SeasonPassIntroTutorial] = test =>
        {
            test.Grow(level: 12);
            test.Learn(TutorialId.SeasonPassIntroTutorial, () => SeasonPassIntroTutorial.TryStart().Forget());
        },
        // Pages that turn.
        [TutorialId.ExpeditionQuest] = test =>
        {
            test.Grow(level: 16);
            test.App.Click(test.App.Center(MainScreen.Instance!.Object.GetBelow<JourneyButton>()!.Target.Rect));
            test.App.Until(() => WorldController.Instance is { CurrentScene: ExpeditionScene });
            test.Game.SkipScene();
            foreach (var lesson in new[] { TutorialId.ExpeditionClearObstacle1, TutorialId.ExpeditionClearObstacle2, TutorialId.ExpeditionCompleteBuild })
                test.Learn(lesson);
            test.App.Until(() => Top is AwardsScreen { Locked: false });
            test.App.Click(((AwardsScreen)Top).CollectButton.Rect);
            test.Learn(TutorialId.ExpeditionQuest);
        },
    };

    public static TheoryData<TutorialId> Cases => [.. Lessons.Keys];

    [Theory]
    [MemberData(nameof(Cases))]
    public void AWrongClickCostsNothing(TutorialId lesson) => Lessons[lesson](this);

    void Learn(TutorialId id, Action? begin = null) => new Pupil(App) { Fumbles = true }.Learn(id, begin ?? (() => AutoScreenSystem.TryShowScreens().Forget()));

    void Grow(int level, int district = 0) => Game.RestartLater(Duration.Zero, wallet =>
    {
        wallet.level = level;
        wallet.currency[CurrencyType.Money].Award(500, info: null);
    }, people: 100, build: city => city.lastDistrict = district);
}
