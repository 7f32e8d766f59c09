using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests what remains of a river race when the game restarts during or after it.</summary>
public sealed class RiverRaceRestartTests : RiverRaceEventTests
{
    [Fact]
    public void RestartLosesARunningRace()
    {
        RestartDuringRace();
        Assert.Null(Engine.App.Scenes.Find("Race"));
        Assert.Equal(Lives - 1, Event.Life.amount);
        Assert.Equal(0, Event.Progress!.Score);
    }

    [Fact]
    public void RestartKeepsTheScoreOfAWonRace()
    {
        // This race costs a life. The victory in the next one must only return the life of that race.
        RestartDuringRace();
        var race = StartRace();
        // The first track has no obstacles, so the plane reaches the finish without being steered.
        App.Until(() => Top is PlaneMiniGameWinScreen, limit: 60);
        int score = race.Game.RaceData.score;
        Restart();
        Assert.Null(Engine.App.Scenes.Find("Race"));
        Assert.Equal(Lives - 1, Event.Life.amount);
        Assert.Equal(score, Event.Progress!.Score);
    }

    /// <summary>The stored seed is 0, from which no course can be created. The next start of the game replaces this seed.</summary>
    [Fact]
    public void RaceWithoutACourseCostsNothingAndWorksAfterARestart()
    {
        App.Await(new ResetSeed().WaitForServerApprove());
        App.Await(Event.ShowMainScreen(Event.CreateScreenData(false)));
        var playButton = WaitFor<MinigamesMainScreen>().PlayButton.Button;
        App.ExpectErrors(() =>
        {
            App.Click(playButton.Rect);
            App.Until(() => Top is MessageBoxPopup { Locked: false });
        });
        Assert.Equal(Lives, Event.Life.amount);

        Restart();
        OpenRace();
    }

    /// <summary>The game restarts before the server has received the score. The score must then be added exactly once.</summary>
    [Fact]
    public void WonRaceThatTheServerDoesntReceiveCountsLater()
    {
        WinRaceWithoutServer(score: 20, expectedTotal: 20);
        // This score counts double, because the race before it was won, too.
        WinRaceWithoutServer(score: 10, expectedTotal: 20 + 2 * 10);
    }

    /// <summary>The game was closed after the server had added the score, but before the device knew that.</summary>
    [Fact]
    public void ScoreThatTheServerHasAlreadyAddedIsntAddedAgain()
    {
        WinRaceWithoutServer(score: 20, expectedTotal: 20);
        // Makes the device believe that the result must still be sent.
        LocalStorage.LocalStorageData<PlaneMiniGameScreen, WonRace>.Player().run = Event.Progress!.guid;
        // The server only accepts a result if a race was started.
        OpenRace();
        Restart();
        Assert.Equal(20, Event.Progress!.Score);
    }

    /// <summary>Wins a race whose result doesn't reach the server. Checks that the next start of the game adds its score once.</summary>
    /// <param name="score">The points of the race.</param>
    /// <param name="expectedTotal">The player's points in the event afterwards.</param>
    void WinRaceWithoutServer(int score, int expectedTotal)
    {
        int before = Event.Progress!.Score, level = Event.Progress.CurrentLevelIndex;
        var race = StartRace();
        Connection.Current!.Filter = request => request is not Promotions.CompleteMinigame;
        race.CompleteLevel(score);
        App.Until(() => Top is PlaneMiniGameWinScreen { Locked: false });
        Assert.Equal(before, Event.Progress!.Score);
        Assert.Equal(Lives - 1, Event.Life.amount);

        Restart();
        App.Until(() => Event.Progress!.Score == expectedTotal && Top is MinigamesMainScreen);
        Assert.Equal(Lives, Event.Life.amount);
        Assert.Equal(level + 1, Event.Progress!.CurrentLevelIndex);

        Restart();
        Assert.Equal(expectedTotal, Event.Progress!.Score);
    }

    /// <summary>Opens a race, and begins to fly it with the first press.</summary>
    PlaneMiniGameScreen StartRace()
    {
        var race = OpenRace();
        App.Click(App.Center(race.Rect));
        return race;
    }

    void RestartDuringRace()
    {
        StartRace();
        App.Advance(1);
        Restart();
    }

    /// <summary>Restarts the game, and waits until the event is running again.</summary>
    void Restart()
    {
        App.Await(Initialization.RestartGame());
        PromoSystem.Init();
        App.Until(() => PromoSystem.GameEvents.Any());
        App.Advance(2);
    }

    sealed class ResetSeed : Module<Promotions>.Request
    {
        protected override void Process(Promotions promotions) => promotions.progress.Values.OfType<PlaneEventPromoProgress>().Single().Seed = 0;
    }
}
