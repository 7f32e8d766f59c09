using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Shell;

namespace Corvane.Story;

// What follows the last step of a stored tutorial: the profile completes it, the screens that have waited for its end open, and the player gets its rewards.
public static partial class TutorialSystem
{
    /// <summary>Cancelled by <see cref="Clear"/> before the game restarts. Null while no tutorial is being completed.</summary>
    static CancellationTokenSource? s_tokenSource;

    /// <summary>Runs <see cref="CompleteTutorialWrapper"/> until it ends or the game restarts. Throws if the tutorial isn't completed by then.</summary>
    static async Task CompleteUnlessRestarted(TutorialId id)
    {
        using var restart = new CancellationTokenSource();
        // Without a restart, this ends WaitForCancel.
        using var end = new Finally(restart.Cancel);
        s_tokenSource = restart;
        var completion = CompleteTutorialWrapper(id, restart.Token);
        // The completion may be waiting for the player to close a screen. A restart doesn't wait for that.
        await Task.WhenAny(completion, WaitForCancel(restart.Token));
        completion.Forget();
        s_tokenSource = null;
        // Once the profile has the completion, a failure to show the rewards doesn't matter.
        if (!Module.IsFinished(id))
            throw restart.IsCancellationRequested ? new ClearTutorialException() : new AbortTutorialException($"Tutorial {id} could not be completed");
    }

    /// <summary>Completes a tutorial in the profile. Then shows the screens that have waited for its end, and its rewards.</summary>
    /// <param name="token">Cancelled when the game restarts. Nothing more may be shown then, so it is checked after each wait.</param>
    static async Task CompleteTutorialWrapper(TutorialId id, CancellationToken token)
    {
        // CompleteTutorial also sets s_rewards. One of the tutorial's own steps may have called it already.
        if (!Module.IsFinished(id))
            await CompleteTutorial(id);
        token.ThrowIfCancellationRequested();
        await TutorialSteps.WaitForAllServerRequests();
        token.ThrowIfCancellationRequested();
        await TutorialShowAutoScreens(token);
        if (s_rewards is not { items.Length: > 0 } rewards)
            return;
        // Other rewards, such as those for a new level, may still be flying to the counters.
        await TutorialSteps.Condition(() => !DropSystem.Active);
        token.ThrowIfCancellationRequested();
        await ShowRewards(rewards, AwardsScreen.Learned);
    }

    /// <summary>Lets the player see and use the screens that open automatically after a tutorial, such as the one for a new level.</summary>
    static async Task TutorialShowAutoScreens(CancellationToken token)
    {
        while (AutoScreenSystem.TryShowScreen() is { IsCompleted: false } shown)
        {
            TutorialBehaviour.Instance.LockScreen(false);
            await shown;
            token.ThrowIfCancellationRequested();
            TutorialBehaviour.Instance.LockScreen(true);
        }
    }

    static Task WaitForCancel(CancellationToken token) => Await.While(() => !token.IsCancellationRequested);

    /// <summary>Shows rewards, and waits until the player has taken them.</summary>
    /// <param name="words">What the character says when handing them over, or null for the default text.</param>
    static Task ShowRewards(FakeStack rewards, LString? words = null)
    {
        var opening = ScreenController.Screen<AwardsScreen>().Show(
            new AwardsScreen.Gift(rewards.items, AwardsScreen.DefaultPerson, held: rewards, description: words));
        return active ? opening.AllowInTutorial() : opening.WaitForClose();
    }
}
