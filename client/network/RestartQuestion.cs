using Corvane.Gui.Network;

namespace Corvane.Network;

/// <summary>Restarts the game after its connection has ended, usually after a message that tells the player why.</summary>
static class RestartQuestion
{
    public static Task AskAfterLoss()
    {
        // If the built-in server can't read or save the farm, a message about the internet connection would be wrong.
        return LocalServerControllerBinding.Failure is { } cause && StorageFailure.Is(cause)
            ? RestartAfter(() => StorageFailure.Explain(cause), resetProfile: true)
            : Ask(GlobalKeys.DisconnectTitle, GlobalKeys.DisconnectMessage, resetProfile: true);
    }

    /// <summary>Shows a message until the player chooses to try again, then restarts the game.</summary>
    /// <param name="resetProfile">Whether the next start chooses the server and the player again.</param>
    public static Task Ask(LString title, LString message, bool resetProfile) => RestartAfter(async () =>
    {
        // The player can also ask for help. Afterwards, the message appears again.
        bool tryAgain = false;
        while (!tryAgain)
            await Alert.AlertWithSupport(title, message, GlobalKeys.Tryagain, () => tryAgain = true);
    }, resetProfile);

    /// <summary>Restarts the game. Returns false if that fails, and logs why.</summary>
    public static Task<bool> TryRestart(bool resetProfile) => Guard.RunAsync(() => GameRun.Restart(resetProfile, true));

    /// <summary>Shows a message with <paramref name="explain"/>, then restarts the game. If the restart fails, both are repeated.</summary>
    static async Task RestartAfter(Func<Task> explain, bool resetProfile)
    {
        bool hasRestarted = false;
        while (!hasRestarted)
        {
            await explain();
            hasRestarted = await TryRestart(resetProfile);
        }
    }
}
