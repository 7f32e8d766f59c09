using Corvane.Shell;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Story;

// When the screen opens, the player receives what completed actions have brought, and new timed actions get their deadlines. A timed action whose time is over
// doesn't expire at once, but when this screen opens or closes. While it is open, the player can still complete the action.
public sealed partial class TaleScreen
{
    /// <summary>Set by clicks on cards before they close the screen (TaleScreen.Clicks.cs), and reset when it has opened again.</summary>
    ExpireState _expireState = ExpireState.Always;

    /// <summary>When timed actions expire whose time is over.</summary>
    enum ExpireState
    {
        /// <summary>Both when the screen closes and when it opens. This is the usual state.</summary>
        Always = 0,

        /// <summary>Neither when the screen closes nor when it opens again, because the player has just accepted or completed a timed action.</summary>
        DontExpire = 1,

        /// <summary>Only when the screen opens again, because the player has left it just to complete another action or to do what that requires.</summary>
        OnOpen = 2,
    }

    /// <summary>Whether actions that are about to expire already look expired. Only true while the screen is opening.</summary>
    public bool ShowReadyToExpireState { get; private set; }

    /// <summary>A task that completes when the screen has shown all changes of the tale's actions. Clicks on cards wait for it.</summary>
    public Task OpenAnimationsDone { get; private set; } = Task.CompletedTask;

    /// <summary>Whether the player has logged out or the game has restarted, so that code must not continue after an await.</summary>
    internal bool IsGone => IsDestroyed || Profile.current == null;

    bool IsShowingChanges => !OpenAnimationsDone.IsCompleted;

    bool ExpiresOnOpen => _expireState != ExpireState.DontExpire;

    /// <summary>Whether tutorials can start. If the player has already clicked something, they start when the screen opens the next time.</summary>
    bool CanExplain => !IsGone && active && !Locked;

    public override void Close()
    {
        // Don't interrupt the animation of letters that the player has just earned.
        if (IsShowingChanges)
            DoOnceLanded(base.Close).Forget();
        else
            base.Close();
    }

    protected internal override async Task OnActivate(bool push)
    {
        await base.OnActivate(push);
        if (push)
            TryUpdateActions().Forget();
    }

    protected internal override async Task OnClose()
    {
        if (_expireState == ExpireState.Always && !IsShowingChanges && !IsGone)
            await CompleteExpiredActions();
        await base.OnClose();
    }

    /// <summary>Shows the cards of all current actions, and the letters that the player has.</summary>
    /// <param name="setup">Whether the screen is opening. Otherwise, the inscription shows new letters with an animation.</param>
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
        if (IsShowingChanges)
            return;
        bool canExplain = true;
        if (Module.CanUpdateActions)
            canExplain = await UpdateActions(expires);
        else
            TalesFailPhotoTutorial.Start(this).Forget();
        if (canExplain)
            TryStartTimepressTutorial().Forget();
    }

    /// <summary>Collects all rewards that are due, sets the deadlines of new timed actions, and shows what has changed.</summary>
    /// <param name="expires">Whether timed actions whose time is over expire now.</param>
    /// <returns>Whether tutorials can start, because no click has waited for the animations.</returns>
    async Task<bool> UpdateActions(bool expires)
    {
        var done = new TaskCompletionSource();
        OpenAnimationsDone = done.Task;
        // At the end of this method, the clicks and tutorials continue that have waited for the animations.
        using var end = new Finally(done.SetResult);
        Tales.UpdateActions.TaleResponse changes;
        using (ScreenController.LockScreen())
            changes = await new Tales.UpdateActions { expireActions = expires };
        using (AutoScreenSystem.Lock())
        {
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
        // Read before a waiting click continues, which may leave the screen.
        return CanExplain;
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

    /// <summary>Ends the timed actions whose time is over, and removes their cards.</summary>
    async Task CompleteExpiredActions()
    {
        if (!Module.ActiveTimepressActions.Any(action => action.CanExpireNow))
            return;
        using var busy = ScreenController.LockScreen();
        var expired = await new Tales.CompleteExpiredActions();
        foreach (var action in expired.actions)
            await _cards.Remove(action, isDone: false);
    }
}
