using Corvane.Gui;
using Corvane.Gui.Shell;

namespace Corvane.Story;

// Ends tutorials with an exception in their current step. Skipped ones count as completed. Cancelled ones can start again, usually only until the next login.
// Between two steps, nothing can throw the exception: SkipCurrentStep and Cancel() then do nothing, while Skip, Cancel(id) and Clear wait for the next step.
public static partial class TutorialSystem
{
    /// <summary>Skips the running tutorial, even if <see cref="TutorialBehaviour.CanSkip"/> is false.</summary>
    public static void Skip() => SkipWhenPossible().Forget();

    /// <summary>Skips the running tutorial, not only its current step. Does nothing between two steps.</summary>
    public static void SkipCurrentStep() => currentStep?.Abort(new SkipTutorialException());

    /// <summary>Skips certain tutorials, even if they haven't started. Then shows the rewards of those that hadn't.</summary>
    public static void Skip(params TutorialId[] ids) => SkipAll(ids).Forget();

    /// <summary>Cancels the running tutorial, for example because its subject no longer exists. Does nothing between two steps.</summary>
    public static void Cancel() => currentStep?.Abort(new ClearTutorialException());

    /// <summary>Cancels a tutorial if it is running, and waits until it has ended.</summary>
    public static Task Cancel(TutorialId id) => CancelWhile(() => IsTutorialActive(id));

    /// <summary>Cancels the running tutorial and all waiting ones. Called before the game restarts.</summary>
    public static async Task Clear()
    {
        Locks.Clear();
        while (PendingQueue.TryDequeue(out var pending))
            pending.Fail();
        // Ends a tutorial whose steps are over, but which may still be showing its rewards.
        s_tokenSource?.Cancel();
        if (!active)
            return;
        // The tutorial may be waiting for a screen to close.
        ScreenController.Instance.CloseAllScreens().Forget();
        await CancelWhile(() => active);
    }

    /// <summary>Tries to cancel the running tutorial in each frame until it has ended, because it may be between two steps at first.</summary>
    static async Task CancelWhile(Func<bool> isRunning)
    {
        while (isRunning())
        {
            Cancel();
            await 0f; // the next frame
        }
    }

    static async Task SkipWhenPossible()
    {
        // If there is no next step, the end of the tutorial ends the wait. The next tutorial usually starts at least a frame later, so it isn't skipped.
        await Await.While(() => active && currentStep == null);
        SkipCurrentStep();
    }

    static async Task SkipAll(TutorialId[] ids)
    {
        var rewards = new List<ItemStack>();
        foreach (var id in ids)
            if (IsTutorialActive(id))
                Skip();
            else if (!Module.IsFinished(id))
                await CompleteUnseen(id, rewards);
        // Wait for the end of a running tutorial: it would close the screen with the rewards.
        await Await.While(() => IsAnyActiveOrPending(ids));
        if (rewards.Count > 0)
            await ShowRewards(new FakeStack([.. rewards]).Fly());
    }

    /// <summary>Completes a tutorial in the profile without showing it, and adds its rewards to the list.</summary>
    static async Task CompleteUnseen(TutorialId id, List<ItemStack> rewards)
    {
        await Begin(id);
        var response = await new Tutorial.Complete { id = id };
        rewards.AddRange(response.rewards ?? []);
    }
}
