namespace Corvane.Modules;

// What screens and other rules ask about the actions of tales. An action can depend on others, its parents. Timed actions have a deadline.
public sealed partial class Tales
{
    /// <summary>Returns the progress of an action, or null if the action was never available or its tale isn't running.</summary>
    public TaleActionProgress? GetProgress(TaleActionData action) => IsActive(action.owner) ? progress!.actions[action.fileId] : null;

    /// <summary>Returns the state of an action. Expired actions count as completed.</summary>
    public TaleState GetState(TaleActionData action)
    {
        if (IsComplete(action.owner))
            return TaleState.Completed;
        return GetProgress(action) switch
        {
            null => TaleState.NotStarted,
            { Completed: true } => TaleState.Completed,
            _ => TaleState.Active,
        };
    }

    public bool IsActive(TaleActionData action) => GetState(action) == TaleState.Active;

    public bool IsComplete(TaleActionData action) => GetState(action) == TaleState.Completed;

    /// <summary>Returns whether the running tale ends with this paid action, because it is the only one left.</summary>
    public bool IsLastDefault(DefaultTaleActionData action) => LastDefaultActionLeft && GetProgress(action) is { Completed: false };

    /// <summary>Returns whether an action is available, and the player has received the rewards of all its parents. Expired parents give none.</summary>
    public bool IsActiveAndParentsRewarded(TaleActionData action) =>
        IsActive(action) && action.ParentActions.All(parent => GetProgress(parent) is { Rewarded: true } or { Expired: true });

    /// <summary>Returns whether the player can complete an action now, and has enough items for it.</summary>
    /// <param name="action">The action.</param>
    /// <param name="checkRewarded">
    /// Whether the player must already have received the rewards of the parents, as <see cref="CompleteTaleAction"/> demands. The button that opens the
    /// tale's screen doesn't check this, because the screen gives these rewards first.
    /// </param>
    public bool CanCompleteAction(TaleActionData action, bool checkRewarded)
    {
        bool isAvailable = checkRewarded ? IsActiveAndParentsRewarded(action) : IsActive(action);
        if (!isAvailable || !action.GetRequirement().Satisfied())
            return false;
        var current = GetProgress(action)!;
        if (current.IsTimepressing && !IsInTime(current))
            return false;
        return current.Cost is { } cost && Inventory.InstanceReadonly.Enough(cost);
    }

    public bool CanClaimReward(TaleActionData action) => GetProgress(action) is { CanClaimReward: true };

    /// <inheritdoc cref="TaleProgress.ActiveTimepressActions"/>
    public IEnumerable<TaleActionProgress> ActiveTimepressActions => progress?.ActiveTimepressActions ?? [];

    public bool HasActiveTimepressActions => ActiveTimepressActions.Any();

    /// <summary>The timed action that the player should do first: one in its extra time, otherwise the one with the next deadline. May be null.</summary>
    /// <remarks>Leaves out actions that the player has already seen in their extra time. They can expire as soon as the tale's screen closes.</remarks>
    public TaleActionProgress? MostUrgentAction => ActiveTimepressActions
        .Where(action => action is { finishTime.IsActive: true, IgnoreExtraTime: false } && IsActiveAndParentsRewarded(action.actionData))
        .OrderByDescending(action => action.ExtraTime)
        .ThenBy(action => action.finishTime.value)
        .FirstOrDefault();

    /// <summary>Returns the lowest amount of an item that an available timed action costs, or an empty stack if none costs it.</summary>
    public ItemStack GetMinCostWithItem(ItemId itemId) => ActiveTimepressActions
        .Select(action => action.cost?.FirstOrDefault(stack => stack.itemId == itemId) ?? ItemStack.None)
        .Where(stack => stack.exists)
        .OrderBy(stack => stack.amount)
        .FirstOrDefault();

    /// <summary>Returns whether the player has accepted a timed action, and its time isn't over.</summary>
    static bool IsInTime(TaleActionProgress timed)
    {
        // Each timed action gets extra time after its deadline, so only the end of the extra time counts.
        bool isTimeUp = timed.ExtraTime && timed.finishTime.Passed;
        return timed.Started && !isTimeUp;
    }
}
