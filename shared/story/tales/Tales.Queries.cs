namespace Corvane.Modules;

// What screens and other rules ask about tales. Tales.Actions.cs answers questions about single actions. Neither changes the profile.
// The last-chance action is offered near the end of a tale, to players who would otherwise miss its last chest.
public sealed partial class Tales
{
    public bool HasCompletedAnyTale => completed.Count > 0;

    /// <summary>Whether the running tale ends with the next paid action.</summary>
    public bool LastDefaultActionLeft => progress is { LastDefaultActionLeft: true };

    /// <summary>Whether the last-chance action is due, but hasn't been offered yet. <see cref="UpdateActions"/> then offers it.</summary>
    public bool CanStartLastChance => progress is { CanStartLastChance: true };

    /// <summary>Whether the last-chance action is available, and can't expire yet.</summary>
    public bool LastChanceActive => progress?.LastChanceActionProgress is { Completed: false, CanExpireNow: false };

    /// <summary>Whether <see cref="UpdateActions"/> would give the player a chest, or the reward of an action.</summary>
    public bool CanClaimAnyReward => progress is { } tale
        && (tale.GetProgressReward() is not null || tale.actions.Values.Any(action => action.CanClaimReward));

    /// <summary>Whether <see cref="UpdateActions"/> may change something: rewards, the last chance, or the deadlines of timed actions.</summary>
    public bool CanUpdateActions => CanClaimAnyReward
        || CanStartLastChance
        || ActiveTimepressActions.Any(action => action.CanSetExpiration || action.CanSetIgnoreExtraTime || action.CanExpireNow);

    public TaleState GetState(TaleData tale)
    {
        if (completed.Contains(tale))
            return TaleState.Completed;
        return tale.Equals(progress?.id) ? TaleState.Active : TaleState.NotStarted;
    }

    public bool IsActive(TaleData tale) => GetState(tale) == TaleState.Active;

    public bool IsComplete(TaleData tale) => GetState(tale) == TaleState.Completed;

    /// <summary>Returns the items that an order gives for the running tale, in addition to its own reward. Empty if there are none.</summary>
    public ItemStack GetReward(Order order)
    {
        // Orders contribute to tales only after this tutorial has explained it.
        if (progress is null || !Tutorial.InstanceReadonly.IsFinished(TutorialId.TalesOpenTutorial))
            return ItemStack.None;
        int experience = order.award.FirstOrDefault(stack => stack.stackType == StackType.Experience).amount;
        return progress.GetOrderReward(experience);
    }
}
