using Corvane.Shell;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Story;

// Updates the actions when the screen has opened: the player receives the letters of completed ones, and new timed ones get their deadlines.
public sealed partial class TaleScreen
{
    /// <summary>A task that completes when the screen has shown all changes of the actions. Clicks and tutorials wait for it.</summary>
    public Task OpenAnimationsDone { get; private set; } = Task.CompletedTask;

    /// <summary>Whether tutorials can start. If the player has already clicked something, they start when the screen opens the next time.</summary>
    bool CanExplain => !IsGone && active && !Locked;

    protected internal override async Task OnActivate(bool push)
    {
        await base.OnActivate(push);
        if (push)
            TryUpdateActions().Forget();
    }

    /// <summary>Shows the cards of all current actions, and the letters that the player has.</summary>
    /// <param name="setup">Whether the screen is opening. Otherwise, new letters light up one after another.</param>
    async Task UpdateView(bool setup)
    {
        ShowReadyToExpireState = setup && ExpiresOnOpen;
        _cards.Show(GameSceneTales.Get()?.ActiveTale?.Actions ?? []);
        await progressView.UpdateView(useEasing: !setup);
    }

    /// <summary>Updates the actions if something has changed, and starts the tutorials that are due.</summary>
    async Task TryUpdateActions()
    {
        bool expires = ExpiresOnOpen;
        _expireState = ExpireState.Always;
        ShowReadyToExpireState = false;
        // The screen has closed and opened again before it had shown all changes.
        if (!OpenAnimationsDone.IsCompleted)
            return;
        bool canExplain = true;
        if (Module.CanUpdateActions)
            canExplain = await UpdateActions(expires);
        else
            TalesFailPhotoTutorial.Start(this).Forget();
        if (canExplain)
            TryStartTimepressTutorial().Forget();
    }

    /// <summary>Updates the actions and shows what has changed. In the meantime, clicks and running tutorials wait.</summary>
    /// <returns>Whether another tutorial can start, because no click was waiting.</returns>
    async Task<bool> UpdateActions(bool expires)
    {
        var done = new TaskCompletionSource();
        OpenAnimationsDone = done.Task;
        using var end = new Finally(done.SetResult);
        await ShowChanges(expires);
        if (!IsGone)
            await AutoScreenSystem.TryShowScreens();
        if (!IsGone)
            GameSceneTales.Get()?.UpdateActionTimers();
        // Checked before a waiting click continues, which can close the screen.
        return CanExplain;
    }

    async Task ShowChanges(bool expires)
    {
        Tales.UpdateActions.TaleResponse changes;
        using (ScreenController.LockScreen())
            changes = await new Tales.UpdateActions { expireActions = expires };
        using var quiet = AutoScreenSystem.Lock();
        TalesTipTutorial.Start().Forget();
        await new TaleNews(this, _cards).Show(changes);
        await UpdateView(setup: false);
        if (CanExplain)
            TalesFailPhotoTutorial.Start(this).Forget();
    }

    /// <summary>Starts the tutorial about timed actions if it is due. Their deadlines start only after this tutorial, even if it was skipped.</summary>
    async Task TryStartTimepressTutorial()
    {
        if (TalesTimepressTutorial.Completed || !Module.HasActiveTimepressActions)
            return;
        var result = await TalesTimepressTutorial.Start();
        // The tutorial ends with a click on the action's start button, which closes this screen. When it opens again, it updates the actions.
        if (result == TutorialSystem.Result.Finished)
            return;
        // Skipping the tutorial completes it, too, but leaves the screen open.
        if (!IsGone && active && TalesTimepressTutorial.Completed)
            TryUpdateActions().Forget();
    }
}
