namespace Corvane.Modules;

// Adapts the running tale after a login, because an update of the game may have changed its actions, and deadlines may have passed in the meantime.
// An action can depend on others, its parents. It is unlocked when all of them are finished.
public sealed partial class Tales
{
    /// <summary>Whether <see cref="Validate"/> would change something. Contains one condition for each of its steps, in the same order.</summary>
    public bool NeedValidate => progress is { } tale
        && (GetObsolete(tale).Any() || FindNew(tale) is not null || tale.CanSetExtraTime || tale.CanComplete);

    /// <param name="reconnecting">Required by the interface, but not used: a lost connection needs the same steps as a login.</param>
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

    /// <summary>Adds an action that should be available: as completed if the player has already passed it, otherwise as available.</summary>
    /// <remarks>
    /// Example: the player has completed the actions A and C. An update inserts B between them, so that C now depends on B. The player mustn't go back, so B
    /// counts as completed. For a player who has only completed A, B becomes available.
    /// </remarks>
    void AddMissing(TaleProgress tale, TaleActionData added)
    {
        var addedAndLater = tale.id.TraverseNodes(added).ToArray(); // B, C and everything after C, the nearest first.
        var notStarted = addedAndLater.TakeWhile(action => GetState(action) == TaleState.NotStarted).ToArray(); // B, if C is completed.
        bool hasPassed = notStarted.Length < addedAndLater.Length;
        if (!hasPassed)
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
