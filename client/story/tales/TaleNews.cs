using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Story;

/// <summary>Shows on the tale's screen what has changed since the player saw it last: completed actions bring letters, and expired ones disappear.</summary>
sealed class TaleNews(TaleScreen screen, TaleCardList cards)
{
    /// <summary>Shows the changes one after another, from the first card to the last. Until the end, no screens open automatically.</summary>
    public async Task Show(Tales.UpdateActions.TaleResponse changes)
    {
        using var quiet = AutoScreenSystem.Lock();
        // This tutorial comes before the others, and waits itself until all changes have been shown.
        TalesTipTutorial.Start().Forget();
        await ShowLetters(changes.rewardedActions);
        foreach (var action in changes.expiredActions.OrderBy(cards.GetViewIndex))
            await PlayExpireAnim(action);
        await screen.UpdateView(setup: false);
        if (screen.CanExplain)
            TalesFailPhotoTutorial.Start(screen).Forget();
    }

    async Task ShowLetters(IEnumerable<TaleActionData> rewardedActions)
    {
        // The inventory already contains all new letters. The inscription leaves them out until they have arrived there, or until an animation has failed.
        var rewards = new List<(TaleActionData Action, FakeStack Letters)>();
        using var end = new Finally(() => rewards.ForEach(reward => reward.Letters.Dispose()));
        foreach (var action in rewardedActions.OrderBy(cards.GetViewIndex))
            rewards.Add((action, new FakeStack(GetLetters(action)).Fly()));
        screen.progressView.UpdateView(useEasing: false).Forget();
        foreach (var (action, letters) in rewards)
            await PlayDropAnim(action, letters);
    }

    /// <summary>Returns the letters that an action has brought: the usual ones, and more if the player has answered yes to its question.</summary>
    static ItemStack[] GetLetters(TaleActionData action) =>
        action is DefaultTaleActionData asked && Tales.InstanceReadonly.GetProgress(action) is { choiceResult: true }
            ? [action.Reward, asked.ChoiceReward]
            : [action.Reward];

    /// <summary>Moves the letters of a completed action from its card to the inscription. Then removes the card, or offers the action again.</summary>
    async Task PlayDropAnim(TaleActionData action, FakeStack letters)
    {
        if (screen.GetActionView(action) is { } card)
        {
            DropSystem.PlaySound(action.Reward, flyout: true);
            DropSystem.Fly(letters.items, card.State.Reward.ScreenAt(.5f, .5f), screen.progressView.GetFlyDestination(), screen);
            await WaitFor(Wait.RealSeconds(DropSystem.GetDropTime(letters.items.Length)).AsTask());
        }
        letters.Dispose();
        await ShowArrival(action, letters.items.Sum(stack => stack.amount));
        bool isOfferedAgain = action is LastChanceTaleActionData && Tales.InstanceReadonly.GetProgress(action) is { Completed: false };
        if (isOfferedAgain)
            screen.GetActionView(action)?.UpdateView();
        else
            await WaitFor(cards.Remove(action, isDone: true));
    }

    /// <summary>Lights up new letters in the inscription. If there are more than usual, tells the player why.</summary>
    Task ShowArrival(TaleActionData action, int count)
    {
        DropSystem.PlaySound(action.Reward, flyout: false);
        var arrival = screen.progressView.EndFlyAsync(action.Reward.WithAmount(count));
        int bonus = count - action.RewardAmount;
        return WaitFor(bonus > 0 ? Task.WhenAll(arrival, screen.ShowPhotoTooltip(bonus)) : arrival);
    }

    Task PlayExpireAnim(TaleActionData action) => WaitFor(cards.Remove(action, isDone: false));

    /// <summary>Waits for an animation. Throws an exception if the game has restarted in the meantime, because the screen no longer exists then.</summary>
    async Task WaitFor(Task animation)
    {
        await animation;
        if (screen.IsGone)
            throw new OperationCanceledException("The game has restarted, so the tale's screen no longer exists.");
    }
}
