using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Story;

// When the screen opens, collects the rewards of completed actions, ends expired ones, and shows one after another what has changed.
public sealed partial class TaleScreen
{
    /// <summary>Set by clicks on cards (TaleScreen.Clicks.cs) before they close the screen. Reset when the screen has opened again and is up to date.</summary>
    ExpireState _expireState = ExpireState.Always;

    /// <summary>When the screen ends timed actions whose extra time is over.</summary>
    enum ExpireState
    {
        /// <summary>Both when it opens and when it closes. This is the usual state.</summary>
        Always = 0,

        /// <summary>Neither when it closes nor when it opens again, because the player has just started or completed a timed action.</summary>
        DontExpire = 1,

        /// <summary>Only when it opens again, because the player has closed it just to do something that an action requires.</summary>
        OnOpen = 2,
    }

    /// <summary>Whether actions that are about to expire already look expired. Only true between the opening and <see cref="TryUpdateActions"/>.</summary>
    public bool ShowReadyToExpireState { get; private set; }

    /// <summary>A task that completes when the screen has shown all changes of the tale's actions.</summary>
    public Task OpenAnimationsDone { get; private set; } = Task.CompletedTask;

    bool IsShowingChanges => !OpenAnimationsDone.IsCompleted;

    bool ExpiresOnOpen => _expireState != ExpireState.DontExpire;

    bool IsGone => IsDestroyed || Profile.current == null;

    /// <summary>Whether tutorials can start. If the player has already clicked something, they start when the screen opens the next time.</summary>
    bool CanExplain => active && !Locked;

    /// <summary>Opens the screen again after the player has started a timed action, and explains that action the first time.</summary>
    public static async Task ShowAfterTimepress(TimepressTaleActionData action)
    {
        var screen = await ScreenController.Screen<TaleScreen>().Show();
        if (screen.GetActionView(action) is { } card && Module.GetProgress(action) is { Started: true })
            TalesTimepressAwardTutorial.Start(card).Forget();
        screen._expireState = ExpireState.Always;
    }

    /// <param name="setup">Whether the screen is opening. Otherwise, the inscription shows new letters with an animation.</param>
    async Task UpdateView(bool setup)
    {
        _cards.Show(GameSceneTales.Get()?.ActiveTale?.Actions ?? []);
        await progressView.UpdateView(useEasing: !setup);
    }

    /// <summary>Updates the actions if something has changed, and starts the tutorials that are due.</summary>
    async Task TryUpdateActions()
    {
        ShowReadyToExpireState = false;
        if (IsShowingChanges)
            return;
        if (Module.CanUpdateActions)
        {
            await UpdateActions();
            return;
        }
        TalesFailPhotoTutorial.Start(this).Forget();
        TryStartTimepressTutorial().Forget();
        _expireState = ExpireState.Always;
    }

    /// <summary>Collects all rewards that are due, sets the deadlines of new timed actions, ends expired ones, and shows what has changed.</summary>
    /// <remarks>Clicks on cards wait for <see cref="OpenAnimationsDone"/>.</remarks>
    async Task UpdateActions()
    {
        var done = new TaskCompletionSource();
        OpenAnimationsDone = done.Task;
        bool canExplain;
        try
        {
            Tales.UpdateActions.TaleResponse changes;
            using (ScreenController.LockScreen())
                changes = await new Tales.UpdateActions { expireActions = ExpiresOnOpen };
            await ShowChanges(changes);
            if (!IsGone)
                await AutoScreenSystem.TryShowScreens();
            _expireState = ExpireState.Always;
            // Read this before SetResult, which continues with a click that has waited for the animations. The click can close the screen.
            canExplain = CanExplain;
        }
        finally
        {
            done.SetResult();
        }
        if (IsGone)
            return;
        GameSceneTales.Get()?.UpdateActionTimers();
        if (canExplain)
            TryStartTimepressTutorial().Forget();
    }

    /// <summary>Moves the letters of completed actions to the inscription, removes the cards of expired ones, and then shows the cards of new ones.</summary>
    async Task ShowChanges(Tales.UpdateActions.TaleResponse changes)
    {
        using var quiet = AutoScreenSystem.Lock();
        TalesTipTutorial.Start().Forget();
        // The inventory already contains all letters. The inscription shows them only when they have arrived.
        var rewarded = changes.rewardedActions
            .OrderBy(_cards.GetViewIndex)
            .Select(action => (Action: action, Flying: new FakeStack(GetLetters(action)).Fly()))
            .ToArray();
        try
        {
            progressView.UpdateView(useEasing: false).Forget();
            foreach (var (action, flying) in rewarded)
                await PlayDropAnim(action, flying);
        }
        finally
        {
            // Usually, PlayDropAnim has already done this. Not if an exception has ended the animations.
            foreach (var (_, flying) in rewarded)
                flying.Dispose();
        }
        foreach (var action in changes.expiredActions.OrderBy(_cards.GetViewIndex))
            await PlayExpireAnim(action);
        if (IsGone)
            return;
        await UpdateView(setup: false);
        if (CanExplain)
            TalesFailPhotoTutorial.Start(this).Forget();
    }

    /// <summary>Returns the letters that an action gives. If the player has answered its question with yes, a second stack follows for the answer.</summary>
    static ItemStack[] GetLetters(TaleActionData action) =>
        action is DefaultTaleActionData paid && Module.GetProgress(action) is { choiceResult: true } ? [action.Reward, paid.ChoiceReward] : [action.Reward];

    /// <summary>Moves the letters that an action has earned from its card to the tale's inscription, and then removes the card.</summary>
    async Task PlayDropAnim(TaleActionData action, FakeStack flying)
    {
        if (IsGone)
            return;
        if (GetActionView(action) is { } card)
        {
            DropSystem.PlaySound(action.Reward, flyout: true);
            DropSystem.Fly(flying.items, card.State.Reward.ScreenAt(.5f, .5f), progressView.GetFlyDestination(), this);
            await Wait.RealSeconds(DropSystem.GetDropTime(flying.items.Length));
        }
        flying.Dispose();
        if (IsGone)
            return;
        DropSystem.PlaySound(action.Reward, flyout: false);
        if (flying.items is [var letters, var bonus])
            await Task.WhenAll(progressView.EndFlyAsync(letters.WithAmount(letters.amount + bonus.amount)), ShowPhotoTooltip(bonus.amount));
        else
            await progressView.EndFlyAsync(flying.items[0]);
        // The last-chance action can be repeated, so its card stays.
        if (action is LastChanceTaleActionData && Module.GetProgress(action) is { Completed: false })
            GetActionView(action)?.UpdateView();
        else
            await Remove(action, isDone: true);
    }

    Task PlayExpireAnim(TaleActionData action) => Remove(action, isDone: false);

    async Task Remove(TaleActionData action, bool isDone)
    {
        if (IsGone)
            return;
        if (GetActionView(action) is { } card)
            await card.Leave(isDone);
        if (IsGone)
            return;
        // The other cards may become larger, so fade to their new state.
        ScreenController.LastView.Fade(.2f);
        _cards.Remove(action);
    }

    /// <summary>Explains why an action has brought more letters of the inscription than usual.</summary>
    /// <param name="bonus">The number of letters for the player's answer.</param>
    async Task ShowPhotoTooltip(int bonus)
    {
        const float Seconds = 1.6f;
        _photoTooltip.autoClose = false;
        _photoTooltip.Show(progressView.Rect, TooltipAwardDescription[bonus]);
        await Wait.RealSeconds(Seconds);
        _photoTooltip.Close();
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

    /// <summary>Ends the timed actions whose time is over, and removes their cards. Called when the screen closes.</summary>
    async Task CompleteExpiredActions()
    {
        if (_expireState != ExpireState.Always || IsShowingChanges || IsGone || !Module.ActiveTimepressActions.Any(action => action.CanExpireNow))
            return;
        using (ScreenController.LockScreen())
        {
            var expired = await new Tales.CompleteExpiredActions();
            foreach (var action in expired.actions)
                await PlayExpireAnim(action);
        }
    }
}
