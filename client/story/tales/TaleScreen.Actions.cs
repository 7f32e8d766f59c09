using Corvane.Shell;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Story;

// Updates the actions when the screen has opened, and after an action that the player can repeat: completed ones bring letters, expired ones disappear,
// and new ones appear. Then tutorials explain what is new.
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

    /// <summary>Updates the actions if that changes anything, and starts the tutorials that are due.</summary>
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
        await TryStartTimepressTutorial();
    }

    /// <param name="expires">Whether timed actions expire if their time is over.</param>
    async Task UpdateActions(bool expires)
    {
        var done = new TaskCompletionSource();
        OpenAnimationsDone = done.Task;
        using var end = new Finally(done.SetResult);
        Tales.UpdateActions.TaleResponse changes;
        using (ScreenController.LockScreen())
            changes = await new Tales.UpdateActions { expireActions = expires };
        await ShowChanges(changes);
        if (!IsGone)
            await AutoScreenSystem.TryShowScreens();
        if (!IsGone)
            GameSceneTales.Get()?.UpdateActionTimers();
        // Don't await this: the tutorial needs clicks, and clicks wait for the end of this method.
        if (CanExplain)
            TryStartTimepressTutorial().Forget();
    }

    async Task ShowChanges(Tales.UpdateActions.TaleResponse changes)
    {
        using var quiet = AutoScreenSystem.Lock();
        // This tutorial first waits until all changes have been shown.
        TalesTipTutorial.Start().Forget();
        await new TaleNews(this, _cards).Show(changes);
        await UpdateView(setup: false);
        if (CanExplain)
            TalesFailPhotoTutorial.Start(this).Forget();
    }

    /// <summary>Shows the cards of all current actions, and the letters that the player has.</summary>
    /// <param name="setup">Whether the screen is opening. Otherwise, new letters light up one after another.</param>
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
