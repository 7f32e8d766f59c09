using Corvane.Shell;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Story;

// Updates the tale's actions whenever the screen opens:
// 1. While it opens, timed actions whose time is over already look expired (ShowReadyToExpireState).
// 2. TryUpdateActions lets them expire, brings the letters for completed actions, and shows all changes.
// 3. The tutorials that are due start. If the player doesn't finish the one about timed actions, step 2 follows once more.
// Timed actions also expire when the screen closes, unless the player leaves it for an action.
public sealed partial class TaleScreen
{
    ExpireState _expireState = ExpireState.Always;

    /// <summary>When timed actions whose time is over expire. Until then, the player can complete them.</summary>
    enum ExpireState
    {
        // When the screen closes, and in the next update. Each update returns to this state.
        Always,
        // Neither when the screen closes nor in the next update, because the player has chosen a timed action.
        DontExpire,
        // Only in the next update, because the player leaves the screen for an action without a deadline.
        OnOpen
    }

    /// <summary>Whether actions that are about to expire already look expired. Only true while the screen is opening.</summary>
    public bool ShowReadyToExpireState { get; private set; }

    /// <summary>A task that completes when the screen has shown all changes. Clicks and tutorials wait for it.</summary>
    public Task OpenAnimationsDone { get; private set; } = Task.CompletedTask;

    /// <summary>Whether tutorials can start after an update. False if a click is waiting for its end, because the click may close the screen.</summary>
    internal bool CanExplain => !IsGone && active && !Locked;
    bool ExpiresOnClose => _expireState == ExpireState.Always;
    bool ExpiresOnOpen => _expireState != ExpireState.DontExpire;

    public bool LooksExpired(TaleActionProgress action) => action.Expired || ShowReadyToExpireState && action.CanExpireNow;

    protected internal override async Task OnActivate(bool push)
    {
        await base.OnActivate(push);
        if (push)
            TryUpdateActions().Forget();
    }

    protected internal override async Task OnClose()
    {
        // If the screen is still showing changes, it has only just updated the actions. After a logout, there are none.
        if (ExpiresOnClose && OpenAnimationsDone.IsCompleted && !IsGone)
            await CompleteExpiredActions();
        await base.OnClose();
    }

    /// <summary>Keeps timed actions from expiring when the screen closes, because the player has chosen an action.</summary>
    void KeepTimedActions(TaleActionData chosen) => _expireState = chosen is TimepressTaleActionData ? ExpireState.DontExpire : ExpireState.OnOpen;

    /// <summary>Updates the actions if that may change anything, and starts the tutorials that are due. Also called after repeatable actions.</summary>
    async Task TryUpdateActions()
    {
        bool expires = ExpiresOnOpen;
        _expireState = ExpireState.Always;
        ShowReadyToExpireState = false;
        // The screen was closed and opened again while it was showing changes. The earlier call is still doing that, and actions expire next time.
        if (!OpenAnimationsDone.IsCompleted)
            return;
        if (Module.CanUpdateActions)
            await UpdateActions(expires);
        else
        {
            // The player may have missed letters when the screen last closed, because timed actions expire then, too.
            TalesFailPhotoTutorial.Start(this).Forget();
            TryStartTimepressTutorial().Forget();
        }
    }

    /// <summary>Brings letters for completed actions, and sets the deadlines of new timed ones. Then shows all changes.</summary>
    /// <param name="expires">Whether timed actions expire whose time is over.</param>
    async Task UpdateActions(bool expires)
    {
        var done = new TaskCompletionSource();
        OpenAnimationsDone = done.Task;
        using var end = new Finally(done.SetResult);
        Tales.UpdateActions.TaleResponse changes;
        using (ScreenController.LockScreen())
            changes = await new Tales.UpdateActions { expireActions = expires };
        await new TaleNews(this, _cards).Show(changes);
        if (IsGone)
            return;
        // New letters can bring a chest, which opens automatically.
        await AutoScreenSystem.TryShowScreens();
        if (IsGone)
            return;
        GameSceneTales.Get()?.UpdateActionTimers();
        // Don't await the tutorial: it needs clicks, and clicks wait for the end of this method.
        if (CanExplain)
            TryStartTimepressTutorial().Forget();
    }

    /// <summary>Explains timed actions if that is due. If the player doesn't finish the tutorial, updates the actions once more.</summary>
    async Task TryStartTimepressTutorial()
    {
        if (TalesTimepressTutorial.Completed || !Module.HasActiveTimepressActions)
            return;
        var result = await TalesTimepressTutorial.Start();
        // The player finishes the tutorial by accepting a timed action, which sets all deadlines. If it was skipped or failed, another update must set them.
        bool lacksDeadlines = result != TutorialSystem.Result.Finished;
        // That update doesn't start the tutorial again, because it counts as completed now.
        if (lacksDeadlines && !IsGone && active && TalesTimepressTutorial.Completed)
            await TryUpdateActions();
    }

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
