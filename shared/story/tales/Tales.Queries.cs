namespace Corvane.Modules;

// What screens and other rules ask about tales and their actions. Nothing here changes the profile.
public sealed partial class Tales
{
    public bool HasCompletedAnyTale => completed.Count > 0;

    public bool LastDefaultActionLeft => progress is { LastDefaultActionLeft: true };

    public bool CanStartLastChance => progress is { CanStartLastChance: true };

    public bool LastChanceActive => progress?.LastChanceActionProgress is { Completed: false, CanExpireNow: false };

    public bool HasActiveTimepressActions => ActiveTimepressActions.Any();

    /// <inheritdoc cref="TaleProgress.ActiveTimepressActions"/>
    public IEnumerable<TaleActionProgress> ActiveTimepressActions => progress?.ActiveTimepressActions ?? [];

    /// <summary>The timed action that the player should do first: one in its extra time, otherwise the one with the next deadline. May be null.</summary>
    public TaleActionProgress? MostUrgentAction => ActiveTimepressActions
        .Where(record => record is { finishTime.IsActive: true, IgnoreExtraTime: false } && IsActiveAndParentsRewarded(record.actionData))
        .OrderByDescending(record => record.ExtraTime)
        .ThenBy(record => record.finishTime.value)
        .FirstOrDefault();

    public bool CanClaimAnyReward => progress is { } tale
        && (tale.GetProgressReward() is not null || tale.actions.Values.Any(record => record.CanClaimReward));

    /// <summary>Whether <see cref="UpdateActions"/> may change something.</summary>
    public bool CanUpdateActions => CanClaimAnyReward || CanStartLastChance || progress is { } tale
        && tale.actions.Values.Any(record => record.CanSetExpiration || record.CanSetIgnoreExtraTime || record.CanExpireNow);

    public TaleState GetState(TaleData tale) =>
        completed.Contains(tale) ? TaleState.Completed
        : tale.Equals(progress?.id) ? TaleState.Active
        : TaleState.NotStarted;

    public TaleState GetState(TaleActionData action)
    {
        if (completed.Contains(action.owner))
            return TaleState.Completed;
        return GetProgress(action) switch
        {
            null => TaleState.NotStarted,
            { Completed: true } => TaleState.Completed,
            _ => TaleState.Active,
        };
    }

    public bool IsActive(TaleData tale) => GetState(tale) == TaleState.Active;

    public bool IsActive(TaleActionData action) => GetState(action) == TaleState.Active;

    public bool IsComplete(TaleData tale) => GetState(tale) == TaleState.Completed;

    public bool IsComplete(TaleActionData action) => GetState(action) == TaleState.Completed;

    /// <summary>Returns the progress of an action, or null if the action was never available or its tale isn't running.</summary>
    public TaleActionProgress? GetProgress(TaleActionData action) => IsActive(action.owner) ? progress!.actions[action.fileId] : null;

    /// <summary>Returns whether an action is available and the player has collected the rewards of all its completed parents.</summary>
    public bool IsActiveAndParentsRewarded(TaleActionData action) =>
        IsActive(action) && action.ParentActions.All(parent => GetProgress(parent) is { Rewarded: true } or { Expired: true });

    /// <summary>Returns whether the player can complete an action now, and has enough items for it.</summary>
    /// <param name="action">The action.</param>
    /// <param name="checkRewarded">Whether the rewards of the parent actions must be collected first.</param>
    public bool CanCompleteAction(TaleActionData action, bool checkRewarded)
    {
        bool isAvailable = checkRewarded ? IsActiveAndParentsRewarded(action) : IsActive(action);
        if (!isAvailable || !action.GetRequirement().Satisfied())
            return false;
        var record = GetProgress(action)!;
        // Each timed action gets extra time after its deadline, so only the end of the extra time counts.
        bool isTimeUp = record.ExtraTime && record.finishTime.Passed;
        if (record.IsTimepressing && (!record.Started || isTimeUp))
            return false;
        return record.Cost is { } cost && Inventory.InstanceReadonly.Enough(cost);
    }

    public bool CanClaimReward(TaleActionData action) => GetProgress(action) is { CanClaimReward: true };

    /// <summary>Returns the lowest amount of an item that an available timed action costs, or an empty stack if none costs it.</summary>
    public ItemStack GetMinCostWithItem(ItemId itemId) => ActiveTimepressActions
        .Select(action => action.cost?.FirstOrDefault(stack => stack.itemId == itemId) ?? ItemStack.None)
        .Where(stack => stack.exists)
        .OrderBy(stack => stack.amount)
        .FirstOrDefault();

    /// <summary>Returns the items that an order gives for the running tale, in addition to its own reward.</summary>
    public ItemStack GetReward(Order order) => progress is not null && Tutorial.InstanceReadonly.IsFinished(TutorialId.TalesOpenTutorial)
        ? progress.GetOrderReward(order.award.FirstOrDefault(stack => stack.stackType == StackType.Experience).amount)
        : ItemStack.None;
}
