using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress in the running tale: its actions, and the reward items and chests that they have brought.</summary>
[SharedSerializable]
public sealed partial class TaleProgress
{
    /// <summary>The running tale.</summary>
    public TaleData id { get; internal set; } = null!;

    /// <summary>The number of chests that the player has received for the tale's progress.</summary>
    public int rewards { get; internal set; }

    /// <summary>The deadline of the tale's <see cref="LastChanceTaleActionData"/>, which the player can repeat until then.</summary>
    [Deadline] public Timestamp lastChanceFinishTime { get; internal set; }

    /// <summary>All actions that are or were available, by their ids.</summary>
    public FileIdCollection<TaleActionProgress> actions { get; internal set; } = new();

    // The paid actions, which have no time limit, and which the player must complete to finish the tale:

    IEnumerable<DefaultTaleActionData> PaidActionsLeft => id.DefaultActions.Where(action => !IsFinished(action));

    /// <summary>Whether all paid actions are completed.</summary>
    public bool CanComplete => !PaidActionsLeft.Any();

    public bool LastDefaultActionLeft => PaidActionsLeft.Count() == 1;

    /// <summary>The number of items that the player still lacks to pay for all remaining actions.</summary>
    public int MissingCostAmount =>
        Math.Max(0, PaidActionsLeft.Sum(action => action.costAmount) - Inventory.InstanceReadonly.Count(ItemStack.SpecialItem(id.costItem!, 1)));

    // All actions that have ended:

    /// <summary>The number of actions that were completed or have expired.</summary>
    public int CompletedCount => actions.Values.Count(action => action.Completed);

    /// <summary>Whether a timed action has expired, so that the player has missed its reward. The last-chance action doesn't count.</summary>
    public bool AnyMissedReward => actions.Values.Any(action => action.Expired && action.actionData is not LastChanceTaleActionData);

    /// <summary>Whether the player has completed an action that includes a yes-or-no question.</summary>
    public bool AnyChoiceCompleted => actions.Values.Any(action => action.Completed && action.actionData is DefaultTaleActionData { choiceEnabled: true });

    /// <summary>Returns whether an action was completed or has expired.</summary>
    public bool IsFinished(TaleActionData action) => actions[action.fileId] is { Completed: true };

    /// <summary>Returns whether all parent actions are completed or have expired.</summary>
    public bool IsUnlocked(TaleActionData action) => action.ParentActions.All(IsFinished);

    /// <summary>Adds an action to the tale's progress, as available or completed.</summary>
    /// <remarks>
    /// Completed actions give their reward items at once. If too many timed actions are available, a new one also counts as completed and unlocks its
    /// children.
    /// </remarks>
    /// <returns>The new progress of the action, or null if the action already had one.</returns>
    internal TaleActionProgress? AddAction(TaleActionData action, bool completed)
    {
        if (actions.ContainsKey(action.fileId))
            return null;
        if (completed)
            return AddFinished(action);
        if (IsOneTooMany(action)) // See TaleProgress.TimedActions.cs.
        {
            // The player never sees this action, so the next ones must become available without it.
            var skipped = AddFinished(action);
            UnlockChildren(action);
            return skipped;
        }
        var record = TaleActionProgress.Create(action);
        record.i = actions.Count;
        actions[action.fileId] = record;
        return record;
    }

    /// <summary>Completes an action without its cost, and gives the player all its rewards. Used by developers.</summary>
    internal void ForceComplete(TaleActionData action, TransactionInfo info)
    {
        var flags = TaleActionProgress.Flags.CompletedAndRewarded;
        if (action is TimepressTaleActionData)
            flags |= TaleActionProgress.Flags.Started;
        actions[action.fileId] = new() { actionData = action, flags = flags };
        Inventory.Instance.Award([action.Reward, .. action.extraReward], checkStorage: false, info);
        UnlockChildren(action);
    }

    /// <summary>Makes child actions available if all their parents are completed or have expired.</summary>
    internal void UnlockChildren(TaleActionData action)
    {
        foreach (var child in action.ChildActions.Where(IsUnlocked))
            AddAction(child, completed: false);
    }

    /// <summary>Replaces data that is missing in a stored profile, and removes actions that no longer exist.</summary>
    internal void Repair()
    {
        actions ??= new();
        rewards = Math.Max(rewards, 0);
        foreach (var (key, record) in actions.ToArray())
            if (IsObsolete(key, record))
                actions.Remove(key);
    }

    /// <summary>Returns whether an action no longer exists, or is a timed one that costs items that no longer exist.</summary>
    static bool IsObsolete(FileId key, TaleActionProgress? record)
    {
        if (record?.actionData?.fileId != key)
            return true;
        bool mustBePaid = record is { IsTimepressing: true, Completed: false };
        return mustBePaid && DroppedContent.IsInCost(record.cost);
    }

    /// <summary>Records an action as completed. Gives its reward items, unless it is a timed action.</summary>
    /// <remarks>Used for actions that are skipped, or that were completed in an older version of the game.</remarks>
    TaleActionProgress AddFinished(TaleActionData action)
    {
        if (action is not TimepressTaleActionData)
            Inventory.Instance.Award(action.Reward, new TransactionInfo(TransactionSource.Validation, id.itemId, action.fileId, LocationType.Tale));
        var record = new TaleActionProgress { actionData = action, flags = TaleActionProgress.Flags.CompletedAndRewarded };
        actions[action.fileId] = record;
        return record;
    }
}
