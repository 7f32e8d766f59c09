using Corvane.Gui;
using Corvane.Gui.Shell;

namespace Corvane.Story;

// Ends tutorials before their last step. A skipped tutorial counts as completed. A cancelled one can start again later.
public static partial class TutorialSystem
{
    /// <summary>Skips the running tutorial. If it is between two steps, waits for the next one first.</summary>
    public static void Skip() => SkipWhenPossible().Forget();

    public static void SkipCurrentStep() => currentStep?.Abort(new SkipTutorialException());

    /// <summary>Marks tutorials as completed without showing them. Then shows their rewards on one screen.</summary>
    /// <remarks>The rewards of a running tutorial aren't shown: it ends in the same way as with <see cref="Skip()"/>.</remarks>
    public static void Skip(params TutorialId[] ids) => CompleteWithoutSteps(ids).Forget();

    /// <summary>Ends the running tutorial because its subject no longer exists. Does nothing between two steps.</summary>
    public static void Cancel() => currentStep?.Abort(new ClearTutorialException());

    /// <summary>Ends a tutorial because its subject no longer exists, and waits until it has ended. Does nothing if it isn't running.</summary>
    public static async Task Cancel(TutorialId id)
    {
        while (IsTutorialActive(id))
        {
            Cancel();
            await 0f;
        }
    }

    /// <summary>Ends the running tutorial and all waiting ones. Called before the game restarts.</summary>
    public static async Task Clear()
    {
        Locks.Clear();
        while (PendingQueue.TryDequeue(out var pending))
            pending.Fail();
        // A tutorial whose steps are over may be showing its rewards.
        s_tokenSource?.Cancel();
        if (!active)
            return;
        // The tutorial may be waiting for a screen to close.
        ScreenController.Instance.CloseAllScreens().Forget();
        while (active)
        {
            Cancel();
            await 0f;
        }
    }

    static async Task SkipWhenPossible()
    {
        while (active && currentStep == null)
            await 0f;
        SkipCurrentStep();
    }

    static async Task CompleteWithoutSteps(TutorialId[] ids)
    {
        var rewards = new List<ItemStack>();
        foreach (var id in ids)
        {
            if (IsTutorialActive(id))
                // RunSteps then completes it.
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
