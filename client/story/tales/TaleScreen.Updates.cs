using Corvane.Shell;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Story;

// Updates the tale's actions whenever the screen opens: completed ones bring letters, and timed ones expire if their time is over. These already look expired
// while the screen is opening. Timed actions also expire when it closes, unless the player leaves it for an action.
public sealed partial class TaleScreen
{
    ExpireState _expireState;

    /// <summary>When timed actions whose time is over expire. Until then, the player can complete them.</summary>
    enum ExpireState
    {
        // When the screen closes and when it opens. The usual state, to which each update returns.
        Always,
        // Neither. The player has chosen a timed action, which mustn't expire before it is completed.
        DontExpire,
        // Only when the screen opens again. The player leaves it for an action without a deadline.
        OnOpen
    }

    /// <summary>Whether actions that are about to expire already look expired. Only true while the screen is opening.</summary>
    public bool ShowReadyToExpireState { get; private set; }

    /// <summary>A task that completes when the screen has shown all changes. Clicks and tutorials wait for it.</summary>
    public Task OpenAnimationsDone { get; private set; } = Task.CompletedTask;

    /// <summary>Whether tutorials can start after an update. False if a click is waiting for its end, because the click may close the screen.</summary>
    internal bool CanExplain => !IsGone && active && !Locked;

    bool ExpiresOnOpen => _expireState != ExpireState.DontExpire;
    bool ExpiresOnClose => _expireState == ExpireState.Always;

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

    /// <summary>Shows the cards of all current actions, and the letters that the player has.</summary>
    /// <param name="setup">True while the screen opens: letters then light up at once, and actions that are about to expire already look expired.</param>
    internal async Task UpdateView(bool setup)
    {
        // Must be set before the cards are shown, because they read it.
        ShowReadyToExpireState = setup && ExpiresOnOpen;
        _cards.Show(RunningTale?.Actions ?? []);
        await progressView.UpdateView(useEasing: !setup);
    }

    /// <summary>Keeps timed actions from expiring when the screen closes, because the player has chosen an action.</summary>
    void KeepTimedActions(TaleActionData chosen) => _expireState = chosen is TimepressTaleActionData ? ExpireState.DontExpire : ExpireState.OnOpen;

    /// <summary>Updates the actions, and then starts the tutorials that are due. Called when the screen has opened, and after repeatable actions.</summary>
    async Task TryUpdateActions()
    {
        ShowReadyToExpireState = false;
        // The screen was closed and opened again while it was showing changes. The earlier call is still doing that, and actions expire next time.
        if (!OpenAnimationsDone.IsCompleted)
            return;
        bool expires = ExpiresOnOpen;
        _expireState = ExpireState.Always;
        Task<bool> tutorial;
        var done = new TaskCompletionSource();
        OpenAnimationsDone = done.Task;
        using (new Finally(done.SetResult))
        {
            await UpdateActions(expires);
            tutorial = TryStartTimepressTutorial();
        }
        // The tutorial needs clicks, and clicks wait for OpenAnimationsDone. So it can only be awaited now.
        bool needsUpdate = await tutorial;
        if (needsUpdate)
            await TryUpdateActions();
    }

    /// <summary>Brings letters for completed actions, and sets the deadlines of new timed ones. Then shows all changes, if there are any.</summary>
    /// <param name="expires">Whether timed actions expire whose time is over.</param>
    async Task UpdateActions(bool expires)
    {
        if (!Module.CanUpdateActions)
        {
            // The player may have missed letters when the screen last closed, because timed actions expire then, too.
            TalesFailPhotoTutorial.Start(this).Forget();
            return;
        }
        Tales.UpdateActions.TaleResponse changes;
        using (ScreenController.LockScreen())
            changes = await new Tales.UpdateActions { expireActions = expires };
        await new TaleNews(this, _cards).Show(changes);
        if (IsGone)
            return;
        // New letters can bring a chest, which opens automatically.
        await AutoScreenSystem.TryShowScreens();
        if (!IsGone)
            GameSceneTales.Get()?.UpdateActionTimers();
    }

    /// <summary>Introduces timed actions if the tale has one and the player doesn't know them yet.</summary>
    /// <returns>Whether another update must set the deadlines of the actions, because the player hasn't finished the tutorial.</returns>
    async Task<bool> TryStartTimepressTutorial()
    {
        if (!CanExplain || TalesTimepressTutorial.Completed || !Module.HasActiveTimepressActions)
            return false;
        // The player finishes the tutorial by accepting a timed action, which sets all deadlines. If it was skipped, it counts as completed, too.
        var result = await TalesTimepressTutorial.Start();
        return result != TutorialSystem.Result.Finished && !IsGone && active && TalesTimepressTutorial.Completed;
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
