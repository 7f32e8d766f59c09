using Corvane.Kit;

namespace Corvane.Client.Tests;

/// <summary>Tests the game's clock during a restart, and restarts because of a wrong clock.</summary>
public sealed class RestartClockTests
{
    /// <summary>The device's clock was a day ahead and is corrected during the game. Without a restart, all timers of the farm would end a day late.</summary>
    [Fact]
    public void GameRestartsWhenTheClockGoesBack()
    {
        using var game = new StartedGame(prepare: () => GameTime.Clock = new TestCalendar(TestCalendar.ToFirstDay + TimeSpan.FromDays(1)))
        {
            Ending = () => GameTime.Clock = new TestCalendar(TestCalendar.ToFirstDay)
        };
        var (run, ahead) = (GameRun.Current, Timestamp.Now);
        GameTime.Clock = new TestCalendar(TestCalendar.ToFirstDay);
        // The game checks the device's clock in each frame, so it restarts immediately.
        game.App.Frames();
        Assert.True(run.IsOver);
        game.App.Until(() => Initialization.Initialized);
        Assert.True(Timestamp.Now < ahead);
    }

    /// <summary>Between the old connection and the next login, the game knows only the device's time. Here, the device's clock is a day ahead.</summary>
    [Fact]
    public void TimersDontEndDuringARestart()
    {
        using var game = new StartedGame();
        game.GoTo(GameTime.realtime - Duration.Days(1));
        int ends = 0;
        // Each timer checks the time once per second. They start in different frames, so that at least one check is due during the restart.
        for (int i = 0; i < 60; i++)
        {
            MainScreen.Instance!.Object.AddChild(new DisplayTimer
            {
                progressBar = new(new Bar(Tone.Honey)),
                onTimer = () => ends++,
                range = TimeRange.FromNow(Duration.Hours(1))
            });
            game.App.Frames();
        }
        game.App.Await(Initialization.RestartGame());
        Assert.Equal(0, ends);
    }

    /// <summary>The message "Playing elsewhere" stops the game's clock. If the player then opens a link to the game, the game must still restart.</summary>
    [Fact]
    public void GameCanRestartWhileItsClockIsStopped()
    {
        using var game = new StartedGame();
        TutorialSystem.Start(async () => await TutorialSteps.AnyTap()).Forget();
        game.App.ExpectErrors(() =>
        {
            ScreenController.Instance.ShowConcurrentConnectionPopup().Forget();
            game.App.Frames(30);
        });
        game.App.Await(Initialization.RestartGame());
        Assert.Equal(1, App.Clock.Scale);
    }
}
