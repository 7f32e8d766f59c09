using Corvane.Gui.Shell;

namespace Corvane.Gui.Story;

/// <summary>Shows on the tale's screen what has changed since the player saw it last: completed actions bring letters, and expired ones disappear.</summary>
sealed class TaleNews(TaleScreen screen, TaleCardList cards)
{
    /// <summary>Shows the changes one after another, from the first card to the last.</summary>
    /// <exception cref="OperationCanceledException">The game has restarted in the meantime.</exception>
    public async Task Show(Tales.UpdateActions.TaleResponse changes)
    {
        var rewarded = changes.rewardedActions.OrderBy(cards.GetViewIndex).Select(action => (Action: action, Letters: HideLetters(action))).ToArray();
        // If the game restarts, some letters don't arrive. The others are disposed for the second time, which does nothing.
        using var end = new Finally(() => Array.ForEach(rewarded, reward => reward.Letters.Dispose()));
        screen.progressView.UpdateView(useEasing: false).Forget();
        foreach (var (action, letters) in rewarded)
            await PlayDropAnim(action, letters);
        foreach (var action in changes.expiredActions.OrderBy(cards.GetViewIndex))
            await PlayExpireAnim(action);
    }

    /// <summary>Keeps the inscription from showing an action's letters, which the inventory already contains, until the returned stacks are disposed.</summary>
    static FakeStack HideLetters(TaleActionData action) =>
        action is DefaultTaleActionData paid && Tales.InstanceReadonly.GetProgress(action) is { choiceResult: true }
            ? new FakeStack(action.Reward, paid.ChoiceReward).Fly()
            : new FakeStack(action.Reward).Fly();

    /// <summary>Moves the letters of a completed action from its card to the inscription. Then removes the card, or offers the action again.</summary>
    async Task PlayDropAnim(TaleActionData action, FakeStack letters)
    {
        if (screen.GetActionView(action) is { } card)
        {
            DropSystem.PlaySound(action.Reward, flyout: true);
            DropSystem.Fly(letters.items, card.State.Reward.ScreenAt(.5f, .5f), screen.progressView.GetFlyDestination(), screen);
            await Finish(Wait.RealSeconds(DropSystem.GetDropTime(letters.items.Length)).AsTask());
        }
        letters.Dispose();
        await ShowArrival(action, letters.items.Sum(stack => stack.amount));
        bool isOfferedAgain = action is LastChanceTaleActionData && Tales.InstanceReadonly.GetProgress(action) is { Completed: false };
        if (isOfferedAgain)
            screen.GetActionView(action)?.UpdateView();
        else
            await Finish(cards.Remove(action, isDone: true));
    }

    /// <summary>Lights up new letters in the inscription. If an action has brought more than usual, tells the player why.</summary>
    Task ShowArrival(TaleActionData action, int count)
    {
        DropSystem.PlaySound(action.Reward, flyout: false);
        var arrival = screen.progressView.EndFlyAsync(action.Reward.WithAmount(count));
        int bonus = count - action.RewardAmount;
        return Finish(bonus > 0 ? Task.WhenAll(arrival, screen.ShowPhotoTooltip(bonus)) : arrival);
    }

    Task PlayExpireAnim(TaleActionData action) => Finish(cards.Remove(action, isDone: false));

    /// <summary>Waits for an animation. If the game has restarted in the meantime, throws an exception, so that nothing else is shown.</summary>
    async Task Finish(Task animation)
    {
        await animation;
        if (screen.IsGone)
            throw new OperationCanceledException("The game has restarted, so the tale's screen no longer exists.");
    }
}
