namespace Corvane.Modules;

// Adapts the running tale to changes of the content, and to the time during which the player was away.
public sealed partial class Tales
{
    /// <summary>Whether <see cref="Validate"/> would change something. Contains one condition for each of its steps, in the same order.</summary>
    public bool NeedValidate => progress is { } tale
        && (GetObsolete(tale).Any() || FindNew(tale) is not null || tale.CanSetExtraTime || tale.CanComplete);

    public void Validate(bool reconnecting)
    {
        ActualizeActions(migration: false);
        CompleteIfDone();
    }

    /// <summary>Removes actions that are no longer available, adds the missing ones, and gives extra time to those whose deadline has passed.</summary>
    /// <param name="migration">Whether the profile comes from a version without timed actions. In that case, they are recorded as completed.</param>
    public void ActualizeActions(bool migration)
    {
        if (progress is not { } tale)
            return;
        foreach (var action in GetObsolete(tale).ToArray())
            tale.actions.Remove(action);
        // One after another, because an action that is added as completed can make others available. Each round adds at least the action it has found.
        while (FindNew(tale) is { } added)
        {
            bool isTooNewForProfile = migration && added is TimepressTaleActionData;
            if (isTooNewForProfile)
                tale.AddAction(added, completed: true);
            else
                AddMissing(tale, added);
        }
        tale.SetExtraTime();
    }

    /// <summary>Adds an action that should be available: as completed if the player has already reached later ones, otherwise as available.</summary>
    /// <remarks>
    /// A new version of the game may have inserted actions before those that the player has reached. The player mustn't go back then, so all of these new
    /// actions count as completed.
    /// </remarks>
    void AddMissing(TaleProgress tale, TaleActionData added)
    {
        // The path contains first the action itself, then those that depend on it.
        var path = tale.id.TraverseNodes(added).ToArray();
        var notStarted = path.TakeWhile(action => GetState(action) == TaleState.NotStarted).ToArray();
        bool hasStartedLaterAction = notStarted.Length < path.Length;
        if (!hasStartedLaterAction)
        {
            tale.AddAction(added, completed: false);
            return;
        }
        foreach (var action in notStarted)
            tale.AddAction(action, completed: true);
    }

    /// <summary>Returns the actions to remove: those that no longer exist, and uncompleted ones whose parents are no longer completed.</summary>
    static IEnumerable<FileId> GetObsolete(TaleProgress tale) =>
        from pair in tale.actions
        where tale.id[pair.Key] is not TaleActionData action || !pair.Value.Completed && !tale.IsUnlocked(action)
        select pair.Key;

    /// <summary>Returns the first action that should be available but isn't, or null. Leaves out the last-chance action, which has its own rules.</summary>
    static TaleActionData? FindNew(TaleProgress tale) => tale.id.Actions.FirstOrDefault(action =>
        action is not LastChanceTaleActionData && !tale.actions.ContainsKey(action.fileId) && tale.IsUnlocked(action));

    /// <summary>Completes the tale if no actions except timed ones are left. This can happen if the content has changed.</summary>
    void CompleteIfDone()
    {
        if (progress is { CanComplete: true } tale)
            CompleteTale(new(TransactionSource.Validation, tale.id.itemId));
    }
}
