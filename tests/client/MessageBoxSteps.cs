namespace Corvane.Client.Tests;

/// <summary>Answers the message boxes that the game shows when it can't continue.</summary>
static class MessageBoxSteps
{
    /// <summary>Waits for a message box and returns its first button. Errors that are logged in the meantime don't fail the test.</summary>
    public static UIRect WaitForQuestion(this StartedGame game)
    {
        NativeDialog? question = null;
        game.App.ExpectErrors(() => game.App.Until(() =>
        {
            question = App.Scenes.Persistent.Get<NativeDialog>();
            return question != null;
        }));
        return question!.Buttons[0].Rect;
    }

    /// <summary>Clicks "Try again" in the message box after a failure, and waits until the game has restarted. Client and server may log errors.</summary>
    /// <param name="game">The game that has failed.</param>
    /// <param name="repair">A callback that runs before the click, for example to remove the cause of the failure. Null for none.</param>
    public static void TryAgain(this StartedGame game, Action? repair = null) => game.App.ExpectErrors(() =>
    {
        var button = game.WaitForQuestion();
        repair?.Invoke();
        game.App.Click(button);
        game.App.Until(() => Initialization.Initialized);
    });
}
