using Corvane.Shell;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Story;

// Brings the actions up to date when the screen has opened, and after an action that the player can repeat:
// 1. If anything is due, a request gives the letters of completed actions, ends timed ones whose time is over, and sets the deadlines of new ones.
// 2. The screen shows these changes one after another. Clicks wait for that.
// 3. Tutorials explain what is new. They are started without await, because they need clicks.
public sealed partial class TaleScreen
{
    /// <summary>A task that completes when the screen has shown all changes. Clicks and tutorials wait for it.</summary>
    public Task OpenAnimationsDone { get; private set; } = Task.CompletedTask;

    /// <summary>Whether tutorials can start after an update. False if a click is waiting for its end, because the click may close the screen.</summary>
    bool CanExplain => IsOpen && !Locked;
    bool IsOpen => !IsGone && active;

    protected internal override async Task OnActivate(bool push)
    {
        await base.OnActivate(push);
        if (push)
            TryUpdateActions().Forget();
    }

    /// <summary>Updates the actions if that changes anything. In any case, starts the tutorials that are due.</summary>
    async Task TryUpdateActions()
    {
        // The last click may have kept timed actions from expiring. That only counts this time, even if the actions aren't updated now.
        bool expires = ExpiresOnOpen;
        ResetExpiry();
        // The screen was closed and opened again while it was showing changes. The earlier call continues with that.
        if (!OpenAnimationsDone.IsCompleted)
            return;
        if (Module.CanUpdateActions)
        {
            await UpdateActions(expires);
            return;
        }
        TalesFailPhotoTutorial.Start(this).Forget();
        TryStartTimepressTutorial().Forget();
    }

    /// <summary>Updates the actions, shows the changes and explains them. Timed actions can only expire if <paramref name="expires"/> is true.</summary>
    async Task UpdateActions(bool expires)
    {
        var done = new TaskCompletionSource();
        OpenAnimationsDone = done.Task;
        using var end = new Finally(done.SetResult);
        Tales.UpdateActions.TaleResponse changes;
        using (ScreenController.LockScreen())
            changes = await new Tales.UpdateActions { expireActions = expires };
        using (AutoScreenSystem.Lock())
        {
            // This tutorial comes before the others, and waits itself until all changes have been shown.
            TalesTipTutorial.Start().Forget();
            await new TaleNews(this, _cards).Show(changes);
            await UpdateView(setup: false);
            if (CanExplain)
                TalesFailPhotoTutorial.Start(this).Forget();
        }
        if (!IsGone)
            await AutoScreenSystem.TryShowScreens();
        if (!IsGone)
            GameSceneTales.Get()?.UpdateActionTimers();
        if (CanExplain)
            TryStartTimepressTutorial().Forget();
    }

    /// <summary>Shows the cards of all current actions, and the letters that the player has.</summary>
    /// <param name="setup">True while the screen opens: letters then light up at once, and actions that are about to expire already look expired.</param>
    async Task UpdateView(bool setup)
    {
        ShowReadyToExpireState = setup && ExpiresOnOpen;
        _cards.Show(GameSceneTales.Get()?.ActiveTale?.Actions ?? []);
        await progressView.UpdateView(useEasing: !setup);
    }

    /// <summary>Introduces timed actions if the tale has one and the player doesn't know them yet.</summary>
    async Task TryStartTimepressTutorial()
    {
        if (TalesTimepressTutorial.Completed || !Module.HasActiveTimepressActions)
            return;
        var result = await TalesTimepressTutorial.Start();
        // The tutorial finishes when the player accepts a timed action, which closes this screen. If it was skipped or has failed, the screen stays open.
        bool hasEndedEarly = result != TutorialSystem.Result.Finished;
        // Timed actions get their deadlines in the first update after the tutorial.
        if (hasEndedEarly && IsOpen && TalesTimepressTutorial.Completed)
            await TryUpdateActions();
    }
}
