using MongoDB.Bson;

namespace Corvane.Modules;

// Adapts the running tale to changes of the content, and to the time during which the player was away.
public sealed partial class Tales
{
    /// <summary>Whether <see cref="Validate"/> would change something.</summary>
    public bool NeedValidate => progress is { } tale
        && (tale.CanSetExtraTime || tale.CanComplete || GetObsolete(tale).Any() || FindNew(tale) is not null);

    public void Validate(bool reconnecting)
    {
        ActualizeActions(migration: false);
        CompleteIfDone();
    }

    /// <summary>Removes actions that are no longer available, and adds the missing ones that are available now.</summary>
    /// <param name="migration">Whether the profile comes from a version without timed actions. In that case, they are recorded as completed.</param>
    public void ActualizeActions(bool migration)
    {
        if (progress is not { } tale)
            return;
        foreach (var action in GetObsolete(tale).ToArray())
            tale.actions.Remove(action);
        // Ends because each round adds at least the action that FindNew has returned.
        while (FindNew(tale) is { } added)
            if (migration && added is TimepressTaleActionData)
                tale.AddAction(added, completed: true);
            else
                AddMissing(tale, added);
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

    /// <summary>Converts the list of completed actions, which profiles contained in version 0, into the progress of each action.</summary>
    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        int storedVersion = v; // The parameter "version" is the new one.
        if (storedVersion > 0 || progress is not { } tale)
            return;
        var old = Serialization.Deserialize<TalesV0>(source.Slice)?.progress;
        if (old == null)
            return;
        tale.actions = new();
        foreach (var action in old.completed.OfType<TaleActionData>())
            tale.AddAction(action, completed: true);
        ActualizeActions(migration: true);
        tale.ClaimRewards(new(TransactionSource.Validation, tale.id.itemId), openChest: true);
        CompleteIfDone();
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

    /// <summary>The data of this module in version 0, which only listed the completed actions.</summary>
    [SharedSerializable(SharedSerializableMode.Internal)]
    internal sealed class TalesV0
    {
        public TaleProgress? progress { get; internal set; }

        [SharedSerializable(SharedSerializableMode.Internal)]
        internal sealed class TaleProgress
        {
            public List<TaleActionData> completed { get; internal set; } = [];
        }
    }
}
