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
        s_tokenSource = restart;
        var completion = CompleteTutorialWrapper(id, restart.Token);
        // The completion may be waiting for the player to close a screen. A restart doesn't wait for that.
        await WaitForCancel(completion, restart.Token);
        s_tokenSource = null;
        completion.Forget();
        // Once the profile has the completion, a failure to show the rewards doesn't matter.
        if (!Module.IsFinished(id))
            throw restart.IsCancellationRequested ? new ClearTutorialException() : new AbortTutorialException($"Tutorial {id} could not be completed");
    }

    /// <summary>Waits until a task has ended or the token is cancelled, without an exception in either case.</summary>
    /// <remarks>Checks the token once per frame. WaitAsync would end the tutorial earlier, before <see cref="Clear"/> closes all screens.</remarks>
    static Task WaitForCancel(Task task, CancellationToken token) =>
        Task.WhenAny(task, Await.While(() => !task.IsCompleted && !token.IsCancellationRequested));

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

    /// <summary>Shows rewards, and waits until the player has taken them.</summary>
    /// <param name="words">What the character says when handing them over, or null for the default text.</param>
    static Task ShowRewards(FakeStack rewards, LString? words = null)
    {
        var opening = ScreenController.Screen<AwardsScreen>().Show(
            new AwardsScreen.Gift(rewards.items, AwardsScreen.DefaultPerson, held: rewards, description: words));
        // During a tutorial, the player can use a screen only if a step allows it.
        return active ? opening.AllowInTutorial() : opening.WaitForClose();
    }
}
