using Corvane.Gui.Games;

namespace Corvane.Client.Tests;

/// <summary>Tests tutorials with a player whose first clicks in each step go wrong. These clicks must not end the step or hide its target.</summary>
/// <remarks>Each of these tutorials asks for other kinds of clicks and drags.</remarks>
public sealed class TutorialMistakeTests : PlayedTutorialTests
{
    /// <summary>The tutorial asks for clicks on a house, a button in its window and the shop, and for a drag out of the shop.</summary>
    [Fact]
    public void WrongClicksDontEndTheTutorialAboutAHouseAndAField()
    {
        RestartWithCoins(level: 4);
        PlayWithMistakes(TutorialId.PopulationAndField);
    }

    /// <summary>The tutorial asks for clicks on a decoration in the town, and on the button that buys it.</summary>
    [Fact]
    public void WrongClicksDontEndTheTutorialAboutDecorations()
    {
        RestartWithCoins(level: 7);
        PlayWithMistakes(TutorialId.BuildDecor);
    }

    /// <summary>The tutorial asks for clicks on crates and their tooltip, and for a sweep that collects rewards.</summary>
    [Fact]
    public void WrongClicksDontEndTheTutorialAboutThePort()
    {
        RestartWithCoins(level: 8, district: 1);
        PlayWithMistakes(TutorialId.Cargoport, () => City.GetSlot<PortEntityBehaviour>()!.Tap());
    }

    /// <summary>The tutorial asks for clicks on a tab, and on an element of a list that scrolls.</summary>
    [Fact]
    public void WrongClicksDontEndTheTutorialAboutTheSeason()
    {
        RestartWithCoins(level: 12);
        PlayWithMistakes(TutorialId.SeasonPassIntroTutorial, () => SeasonPassIntroTutorial.TryStart().Forget());
    }

    /// <summary>The tutorial asks for a click on a page of the logbook, which a drag must not turn. It follows the first quest of the expedition.</summary>
    [Fact]
    public void WrongClicksDontEndTheTutorialAboutTheLogbook()
    {
        RestartWithCoins(level: 16);
        StartExpedition();
        CompleteFirstQuest();
        PlayWithMistakes(TutorialId.ExpeditionQuest);
    }

    void StartExpedition()
    {
        App.Click(App.Center(MainScreen.Instance!.Object.GetBelow<JourneyButton>()!.Target.Rect));
        App.Until(() => WorldController.Instance is { CurrentScene: ExpeditionScene });
        Game.SkipScene();
    }

    /// <summary>Completes the tasks of the expedition's first quest, each during its own tutorial, and collects the reward.</summary>
    void CompleteFirstQuest()
    {
        PlayWithMistakes(TutorialId.ExpeditionClearObstacle1);
        PlayWithMistakes(TutorialId.ExpeditionClearObstacle2);
        PlayWithMistakes(TutorialId.ExpeditionCompleteBuild);
        App.Until(() => Top is AwardsScreen { Locked: false });
        App.Click(((AwardsScreen)Top).CollectButton.Rect);
    }

    /// <summary>Plays a tutorial to its end, and checks that the game has stored its completion.</summary>
    /// <param name="id">The tutorial to play.</param>
    /// <param name="begin">An action that makes the tutorial start. Null if it starts automatically.</param>
    void PlayWithMistakes(TutorialId id, Action? begin = null) =>
        new TutorialPlayer(App) { MakesMistakes = true }.PlayTutorial(id, begin ?? StartDueTutorials);

    /// <summary>Restarts the game for a player who can afford what the tutorials ask for.</summary>
    /// <param name="level">The player's level.</param>
    /// <param name="district">The id of the last unlocked district.</param>
    void RestartWithCoins(int level, int district = 0) => Game.RestartLater(Duration.Zero, wallet =>
    {
        wallet.level = level;
        wallet.AddCoins(500);
    }, people: 100, build: city => city.lastDistrict = district);
}
