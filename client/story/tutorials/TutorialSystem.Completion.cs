using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Services;
using Corvane.Shell;

namespace Corvane.Story;

// What follows the last step of a tutorial that is stored in the profile: its completion and its rewards. Also completes tutorials without showing them.
public static partial class TutorialSystem
{
    /// <summary>The rewards that <see cref="CompleteTutorial"/> has brought, or null if the running tutorial isn't completed yet.</summary>
    /// <remarks>The counters leave them out until the player has seen them, at the latest until <see cref="TutorialWrapper"/> ends.</remarks>
    static FakeStack? s_rewards;

    /// <summary>Cancels <see cref="CompleteUnlessRestarted"/>. Null while no tutorial is being completed.</summary>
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

    /// <summary>Marks tutorials as completed without showing them. Then shows their rewards on one screen.</summary>
    /// <remarks>The rewards of a running tutorial aren't shown: it ends in the same way as with <see cref="Skip()"/>.</remarks>
    public static void Skip(params TutorialId[] ids) => CompleteWithoutSteps(ids).Forget();

    /// <summary>Makes the counters include the rewards of the running tutorial, if the player hasn't seen them yet.</summary>
    static void ReleaseRewards() => Utils.Take(ref s_rewards)?.Dispose();

    /// <summary>Completes a tutorial after its last step, and shows its rewards.</summary>
    /// <exception cref="ClearTutorialException">The game restarts, and the tutorial isn't completed.</exception>
    /// <exception cref="AbortTutorialException">The tutorial couldn't be completed.</exception>
    static async Task CompleteUnlessRestarted(TutorialId id)
    {
        using var source = new CancellationTokenSource();
        s_tokenSource = source;
        try
        {
            // A restart can't wait for the completion, which may be waiting for the player to close a screen.
            var completion = CompleteTutorialWrapper(id, source.Token);
            await Task.WhenAny(completion, WaitForCancel(source.Token));
            completion.Forget();
            // Once the profile has the completion, a failure to show the rewards doesn't matter.
            if (Module.IsFinished(id))
                return;
            throw source.IsCancellationRequested ? new ClearTutorialException() : new AbortTutorialException($"Tutorial {id} could not be completed");
        }
        finally
        {
            source.Cancel();
            s_tokenSource = null;
        }
    }

    /// <summary>Completes a tutorial, unless one of its steps has done so, then shows the screens that waited for its end, and its rewards.</summary>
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

    /// <summary>Shows the screens that open automatically after a tutorial, such as the one for a new level.</summary>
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

    static async Task WaitForCancel(CancellationToken token)
    {
        while (!token.IsCancellationRequested)
            await 0f;
    }

    static void TrackCompletion(TutorialId id)
    {
        if (FacebookPlatform.Service is not { IsInitialized: true } facebook)
            return;
        var details = new Dictionary<string, object> { [id.ToString()] = true, ["tutorial_type"] = id.ToString() };
        facebook.LogAppEvent("fb_mobile_tutorial_completion", 1, details);
    }

    static Task ShowRewards(FakeStack rewards, LString? words = null)
    {
        var opening = ScreenController.Screen<AwardsScreen>().Show(
            new AwardsScreen.Gift(rewards.items, AwardsScreen.DefaultPerson, held: rewards, description: words));
        return active ? opening.AllowInTutorial() : opening.WaitForClose();
    }

    static async Task CompleteWithoutSteps(TutorialId[] ids)
    {
        var rewards = new List<ItemStack>();
        foreach (var id in ids)
        {
            if (IsTutorialActive(id))
                // TutorialWrapper then completes it.
                Skip();
            else if (!Module.IsFinished(id))
            {
                await Begin(id);
                var response = await new Tutorial.Complete { id = id };
                rewards.AddRange(response.rewards ?? []);
            }
        }
        // Wait for the end of a running tutorial: it would close the screen with the rewards.
        while (IsAnyActiveOrPending(ids))
            await 0f;
        if (rewards.Count > 0)
            await ShowRewards(new FakeStack([.. rewards]).Fly());
    }
}
