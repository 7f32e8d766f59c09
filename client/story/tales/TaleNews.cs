using Corvane.Gui.Shell;

namespace Corvane.Gui.Story;

/// <summary>Shows on the tale's screen what has changed since the player saw it last: completed actions bring letters, and expired ones disappear.</summary>
sealed class TaleNews(TaleScreen screen, TaleCardList cards)
{
    /// <summary>Shows the changes one after another, from the first card to the last.</summary>
    /// <exception cref="OperationCanceledException">The game has restarted in the meantime.</exception>
    public async Task Show(Tales.UpdateActions.TaleResponse changes)
    {
        // The inventory already contains all letters. The inscription shows them only when they have arrived.
        var rewarded = changes.rewardedActions
            .OrderBy(cards.GetViewIndex)
            .Select(action => (Action: action, Letters: new FakeStack(GetLetters(action)).Fly()))
            .ToArray();
        using var end = new Finally(() => Array.ForEach(rewarded, reward => reward.Letters.Dispose()));
        screen.progressView.UpdateView(useEasing: false).Forget();
        foreach (var (action, letters) in rewarded)
            await PlayDropAnim(action, letters);
        foreach (var action in changes.expiredActions.OrderBy(cards.GetViewIndex))
            await PlayExpireAnim(action);
    }

    /// <summary>Returns the letters that an action gives. If the player has answered its question with yes, a second stack follows for the answer.</summary>
    static ItemStack[] GetLetters(TaleActionData action) =>
        action is DefaultTaleActionData paid && Tales.InstanceReadonly.GetProgress(action) is { choiceResult: true }
            ? [action.Reward, paid.ChoiceReward]
            : [action.Reward];

    /// <summary>Moves the letters that an action has earned from its card to the inscription, and then removes the card.</summary>
    async Task PlayDropAnim(TaleActionData action, FakeStack letters)
    {
        if (screen.GetActionView(action) is { } card)
        {
            DropSystem.PlaySound(action.Reward, flyout: true);
            DropSystem.Fly(letters.items, card.State.Reward.ScreenAt(.5f, .5f), screen.progressView.GetFlyDestination(), screen);
            await Finish(Wait.RealSeconds(DropSystem.GetDropTime(letters.items.Length)).AsTask());
        }
        // The letters have arrived, so the inscription may show them.
        letters.Dispose();
        DropSystem.PlaySound(action.Reward, flyout: false);
        var arrival = screen.progressView.EndFlyAsync(action.Reward.WithAmount(letters.items.Sum(stack => stack.amount)));
        await Finish(letters.items is [_, var bonus] ? Task.WhenAll(arrival, screen.ShowPhotoTooltip(bonus.amount)) : arrival);

        bool isOfferedAgain = action is LastChanceTaleActionData && Tales.InstanceReadonly.GetProgress(action) is { Completed: false };
        if (isOfferedAgain)
            screen.GetActionView(action)?.UpdateView();
        else
            await Finish(cards.Remove(action, isDone: true));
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
