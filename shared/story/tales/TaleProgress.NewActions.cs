using Corvane.Modules;

namespace Corvane;

// Adds actions to the progress: usually as available, sometimes as already completed.
public sealed partial class TaleProgress
{
    /// <summary>Makes an action available. Does nothing if it was added before.</summary>
    /// <remarks>If the player already has the maximum number of timed actions, another one is skipped: its children become available without it.</remarks>
    /// <param name="action">The action.</param>
    /// <param name="completed">
    /// Set this to record the action as completed instead. Used to adapt profiles to newer versions of the game. The caller must then add the children.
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

    TaleActionProgress AddAvailable(TaleActionData action)
    {
        var record = TaleActionProgress.Create(action);
        record.i = actions.Count; // The tale's screen shows the newest actions first.
        actions[action.fileId] = record;
        return record;
    }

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
        var record = new TaleActionProgress { actionData = action, flags = TaleActionProgress.Flags.CompletedAndRewarded };
        actions[action.fileId] = record;
        return record;
    }

    /// <summary>Completes an action without its cost, and gives the player all its rewards. Used by developers.</summary>
    /// <remarks>Replaces the progress of the action, if it has any.</remarks>
    internal void ForceComplete(TaleActionData action, TransactionInfo info)
    {
        var flags = TaleActionProgress.Flags.CompletedAndRewarded;
        if (action is TimepressTaleActionData)
            flags |= TaleActionProgress.Flags.Started; // The player must accept timed actions before completing them.
        actions[action.fileId] = new() { actionData = action, flags = flags };
        Inventory.Instance.Award([action.Reward, .. action.extraReward], checkStorage: false, info);
        UnlockChildren(action);
    }
}
