using Corvane.Gallery;
using Corvane.Gui.Events;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Does what a player does in the sample race, an event with mini-games that exists only for tests and the gallery.</summary>
static class RaceSteps
{
    static UIScreen Top => ScreenController.Instance.Peek()!;

    /// <summary>Starts the game with additional sample events, such as the sample race.</summary>
    public static StartedGame Start(bool draws = false, float frameTime = 1 / 60f) =>
        new(draws, frameTime: frameTime, prepare: () => SampleContent.Use().GetAwaiter().GetResult())
        {
            Ending = () => SampleContent.Leave().GetAwaiter().GetResult()
        };

    /// <summary>Wins a game of the race and continues to the event's main screen.</summary>
    /// <returns>The score on the screen that announces the win, and the event's main screen.</returns>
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

    /// <summary>Waits until the award boxes have been shuffled, chooses one, and collects its award.</summary>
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
