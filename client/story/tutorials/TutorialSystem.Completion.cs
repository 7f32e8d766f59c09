using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Services;
using Corvane.Shell;

namespace Corvane.Story;

// What follows the last step of a stored tutorial. It is completed in the profile, then the screens that have waited for its end open, and then its rewards.
public static partial class TutorialSystem
{
    /// <summary>The rewards that <see cref="CompleteTutorial"/> has brought, or null if the running tutorial isn't completed yet.</summary>
    /// <remarks>The counters leave them out until the player has seen them, at the latest until <see cref="TutorialWrapper"/> ends.</remarks>
    static FakeStack? s_rewards;

    /// <summary>Ends <see cref="CompleteUnlessRestarted"/> when the game restarts. Null while no tutorial is being completed.</summary>
    static CancellationTokenSource? s_tokenSource;

    /// <summary>Whether this device has completed the running tutorial. Its last texts may still follow.</summary>
    static bool IsCompletedHere => s_rewards != null;

    /// <summary>Marks the running tutorial as completed. To keep it completed if the player quits during its last texts, call this before them.</summary>
    public static async Task CompleteTutorial(TutorialId id)
    {
        if (id != currentId)
            throw new AbortTutorialException($"Can't complete tutorial {id}. Current is {currentId}");
        if (Module.IsFinished(id))
            throw new AbortTutorialException($"Tutorial {id} already complete");
        var response = await new Tutorial.Complete { id = id };
        s_rewards = new FakeStack([.. response.rewards ?? []]).Fly();
    }

    /// <summary>Makes the counters include the rewards of the running tutorial, if the player hasn't seen them yet.</summary>
    static void ReleaseRewards() => Utils.Take(ref s_rewards)?.Dispose();

    /// <summary>Runs <see cref="CompleteTutorialWrapper"/> until it ends or the game restarts.</summary>
    /// <exception cref="ClearTutorialException">The game restarts, and the tutorial isn't completed.</exception>
    /// <exception cref="AbortTutorialException">The tutorial couldn't be completed.</exception>
    static async Task CompleteUnlessRestarted(TutorialId id)
    {
        using var source = new CancellationTokenSource();
        s_tokenSource = source;
        var completion = CompleteTutorialWrapper(id, source.Token);
        // A restart can't wait for the completion, which may be waiting for the player to close a screen. It then ends at its next check of the token.
        await Task.WhenAny(completion, WaitForCancel(source.Token));
        completion.Forget();
        bool isRestarting = source.IsCancellationRequested;
        s_tokenSource = null;
        // Also ends WaitForCancel after a normal completion.
        source.Cancel();
        // Once the profile has the completion, a failure to show the rewards doesn't matter.
        if (!Module.IsFinished(id))
            throw isRestarting ? new ClearTutorialException() : new AbortTutorialException($"Tutorial {id} could not be completed");
    }

    /// <summary>Completes a tutorial, unless one of its steps has done so, then shows the screens that waited for its end, and its rewards.</summary>
    /// <param name="token">Cancelled when the game restarts. Nothing more may be shown then, so it is checked after each wait.</param>
    static async Task CompleteTutorialWrapper(TutorialId id, CancellationToken token)
    {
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
            // If the tutorial has ended in the meantime, the screen must not be locked again.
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

    static void TrackCompletion(TutorialId id)
    {
        if (FacebookPlatform.Service is { IsInitialized: true } facebook)
            facebook.LogAppEvent("fb_mobile_tutorial_completion", 1, new Dictionary<string, object> { [$"{id}"] = true, ["tutorial_type"] = $"{id}" });
    }
}
