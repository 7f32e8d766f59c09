using Corvane.Gui.Shell;
using Corvane.Modules;
using Corvane.Shell;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Story;

// What has become of the actions since the player last looked: it is shown one after the other.
public sealed partial class TaleScreen
{
    ExpireState _expireState = ExpireState.Always;

    /// <summary>While that is shown.</summary>
    TaskCompletionSource? _openAnimationsDone;

    /// <summary>All has been shown, or there is nothing to show.</summary>
    public Task OpenAnimationsDone => _openAnimationsDone?.Task ?? Task.CompletedTask;

    /// <summary>The player has left, or is about to come back.</summary>
    bool IsGone => IsDestroyed || Profile.current == null;

    async Task UpdateView(bool setup)
    {
        _currentActions = [.. GetActionsToShow(GameSceneTales.Get()?.ActiveTale?.Actions ?? [])];
        ShowCards();
        _scrollRect.Value = Vector2.One;
        await progressView.UpdateView(useEasing: !setup);
    }

    /// <summary>A single one stands in the middle.</summary>
    void ShowCards()
    {
        float above = _currentActions.Count == 1 ? (CardsHeight - CardLayout.Height) / 2 : Headroom;
        _cards.Padding = new(20, above, 20, 30);
        _actionList.SetData(_currentActions);
    }

    /// <summary>First what is done, then what is urgent, then what came last.</summary>
    IEnumerable<TaleActionData> GetActionsToShow(IEnumerable<TaleActionData> actions) =>
        from action in actions
        where Module.IsActiveAndParentsRewarded(action) || Module.CanClaimReward(action)
        let progress = Module.GetProgress(action)!
        orderby progress.CanClaimReward descending,
            progress.IsTimepressing descending,
            progress.Expired || ShowReadyToExpireState && progress.CanExpireNow descending,
            action is LastChanceTaleActionData descending,
            progress.ExtraTime descending,
            progress.finishTime.value,
            progress.i descending
        select action;

    /// <summary>Tells the server that the player looks, and shows what that has changed.</summary>
    async Task TryUpdateActions()
    {
        ShowReadyToExpireState = false;
        if (_openAnimationsDone != null)
            return;
        if (!Module.CanUpdateActions)
        {
            TalesFailPhotoTutorial.Start(this).Forget();
            TryStartTimepressTutorial().Forget();
            _expireState = ExpireState.Always;
            return;
        }
        var done = _openAnimationsDone = new();
        bool isAsked = false;
        try
        {
            await ShowChanges(await RequestChanges());
            if (!IsGone)
                await AutoScreenSystem.TryShowScreens();
            _expireState = ExpireState.Always;
            isAsked = Locked;
        }
        finally
        {
            _openAnimationsDone = null;
            done.SetResult();
        }
        if (IsGone)
            return;
        GameSceneTales.Get()?.UpdateActionTimers();
        if (!isAsked)
            TryStartTimepressTutorial().Forget();
    }

    async Task<Tales.UpdateActions.TaleResponse> RequestChanges()
    {
        using (ScreenController.LockScreen())
            return await new Tales.UpdateActions { expireActions = _expireState != ExpireState.DontExpire };
    }

    /// <summary>What the player clicks while letters and gifts fly is done once, as soon as these have landed, and before anything opens by itself.</summary>
    async Task DoOnceLanded(Func<Task> action)
    {
        if (Locked)
            return;
        using var quiet = AutoScreenSystem.Lock();
        using var busy = Lock();
        await OpenAnimationsDone;
        if (!IsGone)
            await action();
    }

    /// <inheritdoc cref="DoOnceLanded(Func{Task})"/>
    Task DoOnceLanded(Action action) => DoOnceLanded(() =>
    {
        action();
        return Task.CompletedTask;
    });

    async Task ShowChanges(Tales.UpdateActions.TaleResponse changes)
    {
        using var quiet = AutoScreenSystem.Lock();
        TalesTipTutorial.Start().Forget();
        // The wallet has all of it. The words fill as each arrives.
        var rewarded = changes.rewardedActions.OrderBy(GetViewIndex).Select(action => (Action: action, Flying: new FakeStack(GetLetters(action)).Fly())).ToArray();
        try
        {
            progressView.PrepareFly(default);
            foreach (var (action, flying) in rewarded)
                await PlayDropAnim(action, flying);
        }
        finally
        {
            foreach (var (_, flying) in rewarded)
                flying.Dispose();
        }
        foreach (var action in changes.expiredActions.OrderBy(GetViewIndex))
            await PlayExpireAnim(action);
        if (IsGone)
            return;
        await UpdateView(setup: false);
        // Whoever goes on already hears of it when they are back.
        if (active && !Locked)
            TalesFailPhotoTutorial.Start(this).Forget();
    }

    /// <summary>Of the action, and of the choice that the player has made.</summary>
    static ItemStack[] GetLetters(TaleActionData action) =>
        action is DefaultTaleActionData paid && Module.GetProgress(action) is { choiceResult: true } ? [action.Reward, paid.ChoiceReward] : [action.Reward];

    int GetViewIndex(TaleActionData action) => _actionList.FindIndex(card => card.Data == action);

    /// <summary>Letters fly from the card to the stone, and the card goes.</summary>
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
        await Task.WhenAll(progressView.EndFlyAsync(flying.items[0].WithAmount(flying.items.Sum(stack => stack.amount))), flying.items is [_, var bonus] ? ShowPhotoTooltip(bonus.amount) : Task.CompletedTask);
        // The last chance comes again and again.
        if (action is LastChanceTaleActionData && Module.GetProgress(action) is { Completed: false })
            GetActionView(action)?.UpdateView();
        else
            await Remove(action, isDone: true);
    }

    async Task PlayExpireAnim(TaleActionData action)
    {
        if (!IsGone)
            await Remove(action, isDone: false);
    }

    async Task Remove(TaleActionData action, bool isDone)
    {
        if (GetActionView(action) is { } card)
            await card.Leave(isDone);
        _currentActions.Remove(action);
        if (IsGone)
            return;
        // The others move up, and may grow.
        ScreenController.LastView.Fade(.2f);
        _currentActions = [.. _currentActions.Where(shown => Module.GetProgress(shown) != null)];
        ShowCards();
    }

    /// <summary>Tells why there were more than usual.</summary>
    /// <param name="bonus">So many came for the player's answer.</param>
    async Task ShowPhotoTooltip(int bonus)
    {
        const float Seconds = 1.6f;
        _photoTooltip.autoClose = false;
        _photoTooltip.Show(progressView.Rect, TooltipAwardDescription[bonus]);
        await Wait.RealSeconds(Seconds);
        _photoTooltip.Close();
    }

    /// <summary>While the player isn't taught about deadlines, none begins to run. They do as soon as the lesson was skipped.</summary>
    async Task TryStartTimepressTutorial()
    {
        if (TalesTimepressTutorial.Completed || !Module.HasActiveTimepressActions || await TalesTimepressTutorial.Start() == TutorialSystem.Result.Finished)
            return;
        // A lesson that still waits would be asked for again and again.
        if (!IsGone && active && TalesTimepressTutorial.Completed)
            TryUpdateActions().Forget();
    }

    /// <summary>The player leaves: tasks whose time is up go before their eyes. What there is to say about it waits until they look again.</summary>
    async Task CompleteExpiredActions()
    {
        if (_openAnimationsDone != null || IsGone || Module.progress == null || !Module.ActiveTimepressActions.Any(action => action.CanExpireNow))
            return;
        using (ScreenController.LockScreen())
            foreach (var action in (await new Tales.CompleteExpiredActions()).actions)
                await PlayExpireAnim(action);
    }
}
