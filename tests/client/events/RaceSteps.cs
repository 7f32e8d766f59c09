using Corvane.Gallery;
using Corvane.Gui.Events;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>What a player does in the sample race.</summary>
static class RaceSteps
{
    static UIScreen Top => ScreenController.Instance.Peek()!;

    /// <summary>A game that has the sample events beside its own.</summary>
    public static StartedGame Start(bool draws = false, float frameTime = 1 / 60f) =>
        new(draws, frameTime: frameTime, prepare: () => SampleContent.Use().GetAwaiter().GetResult()) { Ending = () => SampleContent.Leave().GetAwaiter().GetResult() };

    /// <summary>Wins a game and goes on.</summary>
    /// <returns>The score that was shown, and the event's screen.</returns>
    public static (string Score, MinigamesMainScreen Screen) Win(this TestApp app, SampleRaceBehaviour race, int score)
    {
        race.NextScore = score;
        var game = race.PlayMinigame();
        app.Until(() => Top is SampleRaceWinScreen);
        app.Advance(1);
        app.Until(() => !Top.Locked);
        var result = (SampleRaceWinScreen)Top;
        string shown = result.Score;
        app.Click(result.ContinueButton);
        app.Await(game);
        app.Frames(3);
        return (shown, (MinigamesMainScreen)Top);
    }

    /// <summary>Lets the boxes be shuffled, chooses one, and takes what is in it.</summary>
    public static void OpenBox(this TestApp app)
    {
        var boxes = (MiniGameAwardScreen)Top;
        app.Advance(1);
        app.Click(boxes.Rect.ScreenAt(.5f, .1f));
        app.Until(() => boxes.CanChoose);
        app.Click(boxes.AwardViews[1].Rect);
        app.Until(() => Top is AwardsScreen or ChestScreen);
        while (Top is AwardsScreen or ChestScreen)
        {
            app.Advance(1);
            if (Top is AwardsScreen or ChestScreen)
                app.Click(Top is AwardsScreen awards ? awards.CollectButton.Rect : Top.Rect);
        }
    }
}
