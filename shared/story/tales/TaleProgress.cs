using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress in the running tale: its actions, and the reward items and chests that they have brought.</summary>
/// <remarks>
/// <para>There are three kinds of actions:</para>
/// <para>Paid ones (<see cref="DefaultTaleActionData"/>) have no time limit. The tale ends when the player has completed all of them.</para>
/// <para>Timed ones (<see cref="TimepressTaleActionData"/>) give additional reward items, and expire if the player doesn't complete them in time.</para>
/// <para>The last-chance action (<see cref="LastChanceTaleActionData"/>) is a timed one for players who would otherwise miss the last chest.</para>
/// <para>An action is finished if it was completed or has expired. Then the actions that depend on it, its children, can become available.</para>
/// </remarks>
[SharedSerializable]
public sealed partial class TaleProgress
{
    /// <summary>The running tale.</summary>
    public TaleData id { get; internal set; } = null!;

    /// <summary>The number of chests that the player has received for the tale's progress.</summary>
    public int rewards { get; internal set; }

    /// <summary>The deadline of the last-chance action, which the player can repeat until then.</summary>
    [Deadline] public Timestamp lastChanceFinishTime { get; internal set; }

    /// <summary>All actions that are available or finished, by their ids.</summary>
    public FileIdCollection<TaleActionProgress> actions { get; internal set; } = new();

    IEnumerable<DefaultTaleActionData> PaidActionsLeft => id.DefaultActions.Where(action => !IsFinished(action));

    /// <summary>Whether all paid actions are completed.</summary>
    public bool CanComplete => !PaidActionsLeft.Any();

    /// <summary>Whether exactly one paid action is left.</summary>
    public bool LastDefaultActionLeft => PaidActionsLeft.Count() == 1;

    /// <summary>The number of items that the player still lacks to pay for all remaining paid actions.</summary>
    public int MissingCostAmount =>
        Math.Max(0, PaidActionsLeft.Sum(action => action.costAmount) - Inventory.InstanceReadonly.Count(ItemStack.SpecialItem(id.costItem!, 1)));

    /// <summary>The number of finished actions of all kinds.</summary>
    public int CompletedCount => actions.Values.Count(action => action.Completed);

    /// <summary>Whether a timed action has expired, so that the player has missed its reward. The last-chance action doesn't count.</summary>
    public bool AnyMissedReward => actions.Values.Any(action => action.Expired && action.actionData is not LastChanceTaleActionData);

    /// <summary>Whether the player has completed an action that includes a yes-or-no question.</summary>
    public bool AnyChoiceCompleted => actions.Values.Any(action => action.Completed && action.actionData is DefaultTaleActionData { choiceEnabled: true });

    /// <summary>Returns whether an action was completed or has expired.</summary>
    public bool IsFinished(TaleActionData action) => actions[action.fileId] is { Completed: true };

    /// <summary>Returns whether all parent actions are finished.</summary>
    public bool IsUnlocked(TaleActionData action) => action.ParentActions.All(IsFinished);

    /// <summary>Makes an action available, or records it as already completed. Does nothing if the action was added before.</summary>
    /// <param name="action">The action.</param>
    /// <param name="completed">Whether to record it as completed. In that case, the caller must add the children that become available.</param>
    /// <returns>The new progress of the action, or null if the action already had one.</returns>
    internal TaleActionProgress? AddAction(TaleActionData action, bool completed)
    {
        if (actions.ContainsKey(action.fileId))
            return null;
        if (completed)
            return AddFinished(action);
        return IsOneTooMany(action) ? Skip(action) : AddAvailable(action);
    }

    /// <summary>Completes an action without its cost, and gives the player all its rewards. Used by developers.</summary>
    internal void ForceComplete(TaleActionData action, TransactionInfo info)
    {
        var flags = TaleActionProgress.Flags.CompletedAndRewarded;
        if (action is TimepressTaleActionData)
            flags |= TaleActionProgress.Flags.Started; // The player must accept timed actions before completing them.
        actions[action.fileId] = new() { actionData = action, flags = flags };
        Inventory.Instance.Award([action.Reward, .. action.extraReward], checkStorage: false, info);
        UnlockChildren(action);
    }

    /// <summary>Makes the children of a finished action available, except those with other unfinished parents.</summary>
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

    TaleActionProgress AddAvailable(TaleActionData action)
    {
        var record = TaleActionProgress.Create(action);
        record.i = actions.Count; // The tale's screen shows the newest actions first.
        actions[action.fileId] = record;
        return record;
    }

    /// <summary>Leaves out a timed action because the player already has the maximum number of them. Its children become available without it.</summary>
    TaleActionProgress Skip(TaleActionData action)
    {
        var record = AddFinished(action);
        UnlockChildren(action);
        return record;
    }

    /// <summary>Records an action as completed, although the player hasn't done it in this version of the game.</summary>
    /// <remarks>Gives the reward items of paid actions. Timed ones give nothing.</remarks>
    TaleActionProgress AddFinished(TaleActionData action)
    {
        if (action is not TimepressTaleActionData)
            Inventory.Instance.Award(action.Reward, new TransactionInfo(TransactionSource.Validation, id.itemId, action.fileId, LocationType.Tale));
        var record = new TaleActionProgress { actionData = action, flags = TaleActionProgress.Flags.CompletedAndRewarded };
        actions[action.fileId] = record;
        return record;
    }
}
