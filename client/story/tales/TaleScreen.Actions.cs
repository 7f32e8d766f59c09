using Corvane.Shell;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Story;

// Updates the actions when the screen has opened, and again after an action that the player can repeat. TryUpdateActions shows the sequence.
public sealed partial class TaleScreen
{
    /// <summary>A task that completes when the screen has shown all changes of the actions. Clicks and tutorials wait for it.</summary>
    public Task OpenAnimationsDone { get; private set; } = Task.CompletedTask;

    /// <summary>Whether the screen is on top and no click is waiting. Otherwise, tutorials start when the screen opens the next time.</summary>
    bool CanExplain => active && !Locked;

    protected internal override async Task OnActivate(bool push)
    {
        await base.OnActivate(push);
        if (push)
            TryUpdateActions().Forget();
    }

    /// <summary>Updates the actions if that changes anything, shows the changes, and starts the tutorials that are due.</summary>
    async Task TryUpdateActions()
    {
        // After some clicks, timed actions don't expire in the next update. This is that update, so the exception ends here.
        bool expires = ExpiresOnOpen;
        ResetExpiry();
        bool isStillUpdating = !OpenAnimationsDone.IsCompleted;
        if (isStillUpdating)
            return;
        // Without changes, clicks don't have to wait, and tutorials can start immediately.
        if (!Module.CanUpdateActions)
            TalesFailPhotoTutorial.Start(this).Forget();
        else
        {
            var done = new TaskCompletionSource();
            OpenAnimationsDone = done.Task;
            using var end = new Finally(done.SetResult);
            await RequestAndShowChanges(expires);
            if (IsGone)
                return;
            await AutoScreenSystem.TryShowScreens();
            if (IsGone)
                return;
            GameSceneTales.Get()?.UpdateActionTimers();
            // Check this before the task completes: a waiting click then continues, and may close the screen.
            if (!CanExplain)
                return;
        }
        // Timed actions get their deadlines in the first update after their tutorial. If it has ended early, the screen is still open and needs one now.
        bool endedEarly = await TryStartTimepressTutorial();
        if (endedEarly)
            await TryUpdateActions();
    }

    /// <param name="expires">Whether timed actions expire if their time is over.</param>
    async Task RequestAndShowChanges(bool expires)
    {
        Tales.UpdateActions.TaleResponse changes;
        using (ScreenController.LockScreen())
            changes = await new Tales.UpdateActions { expireActions = expires };
        using var quiet = AutoScreenSystem.Lock();
        // This tutorial first waits until all changes have been shown.
        TalesTipTutorial.Start().Forget();
        await new TaleNews(this, _cards).Show(changes);
        await UpdateView(setup: false);
        if (!IsGone && CanExplain)
            TalesFailPhotoTutorial.Start(this).Forget();
    }

    /// <summary>Starts the tutorial about timed actions if it is due, and waits for its end.</summary>
    /// <returns>Whether it was skipped or has failed, and this screen is still open.</returns>
    async Task<bool> TryStartTimepressTutorial()
    {
        if (TalesTimepressTutorial.Completed || !Module.HasActiveTimepressActions)
            return false;
        var result = await TalesTimepressTutorial.Start();
        bool hasStayedOpen = result != TutorialSystem.Result.Finished && !IsGone && active;
        return hasStayedOpen && TalesTimepressTutorial.Completed;
    }

    /// <summary>Shows the cards of all current actions, and the letters that the player has.</summary>
    /// <param name="setup">Whether the screen is opening. Otherwise, new letters light up one after another.</param>
    async Task UpdateView(bool setup)
    {
        ShowReadyToExpireState = setup && ExpiresOnOpen;
        _cards.Show(GameSceneTales.Get()?.ActiveTale?.Actions ?? []);
        await progressView.UpdateView(useEasing: !setup);
    }
}
