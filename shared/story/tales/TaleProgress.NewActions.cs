using Corvane.Modules;

namespace Corvane;

// Adds actions to the progress as soon as the player can do them. Some count as completed from the start:
// - A timed action is skipped if the player already has the maximum number of timed ones.
// - If an update of the game inserts actions into a tale, players needn't go back to those that they have already passed.
public sealed partial class TaleProgress
{
    /// <summary>Makes an action available. Skips a timed one if the player already has the maximum. Does nothing if the action was added before.</summary>
    /// <param name="action">The action.</param>
    /// <param name="completed">
    /// Whether to record the action as completed instead, to adapt a profile to an update of the game. The caller must then add the children.
    /// </param>
    /// <returns>The new progress of the action, or null if the action already had one.</returns>
    internal TaleActionProgress? AddAction(TaleActionData action, bool completed)
    {
        if (actions.ContainsKey(action.fileId))
            return null;
        if (completed)
            return AddCompleted(action);
        return IsOneTooMany(action) ? Skip(action) : AddAvailable(action);
    }

    /// <summary>Makes the children of a finished action available, except those with other unfinished parents.</summary>
    internal void UnlockChildren(TaleActionData action)
    {
        foreach (var child in action.ChildActions.Where(IsUnlocked))
            AddAction(child, completed: false);
    }

    /// <summary>Completes an action without its cost, and gives the player all its rewards. Used by developers.</summary>
    /// <remarks>Replaces the progress of the action, if it has any.</remarks>
    internal void ForceComplete(TaleActionData action, TransactionInfo info)
    {
        var record = CreateCompleted(action);
        if (record.IsTimepressing)
            record.flags |= TaleActionProgress.Flags.Started; // The player must accept timed actions before completing them.
        actions[action.fileId] = record;
        Inventory.Instance.Award([action.Reward, .. action.extraReward], checkStorage: false, info);
        UnlockChildren(action);
    }

    TaleActionProgress AddAvailable(TaleActionData action)
    {
        var record = TaleActionProgress.Create(action);
        record.i = actions.Count; // The tale's screen shows the newest actions first.
        actions[action.fileId] = record;
        return record;
    }

    /// <summary>Records a timed action as completed, and makes its children available.</summary>
    TaleActionProgress Skip(TaleActionData timedAction)
    {
        var record = AddCompleted(timedAction);
        UnlockChildren(timedAction);
        return record;
    }

    /// <summary>Records an action as completed without its cost. Gives its reward items, unless it is a timed action.</summary>
    TaleActionProgress AddCompleted(TaleActionData action)
    {
        if (action is not TimepressTaleActionData)
            Inventory.Instance.Award(action.Reward, new TransactionInfo(TransactionSource.Validation, id.itemId, action.fileId, LocationType.Tale));
        var record = CreateCompleted(action);
        actions[action.fileId] = record;
        return record;
    }

    static TaleActionProgress CreateCompleted(TaleActionData action) =>
        new() { actionData = action, flags = TaleActionProgress.Flags.CompletedAndRewarded };
}
