using MongoDB.Bson;

namespace Corvane.Modules;

// Fits the running tale to content that has changed, and to a player who was away.
public sealed partial class Tales
{
    public bool NeedValidate => progress is { } tale
        && (tale.CanSetExtraTime || tale.CanComplete || GetObsolete(tale).Any() || FindNew(tale) is not null);

    public void Validate(bool reconnecting)
    {
        ActualizeActions(migration: false);
        CompleteIfDone();
    }

    /// <summary>Closes actions that no longer follow from what is done, and opens those that do.</summary>
    /// <param name="migration">The player comes from a build without timed actions, and has missed none.</param>
    public void ActualizeActions(bool migration)
    {
        if (progress is not { } tale)
            return;
        foreach (var action in GetObsolete(tale).ToArray())
            tale.actions.Remove(action);
        while (FindNew(tale) is { } added)
        {
            // Whoever has done something beyond it needn't go back.
            var skipped = tale.id.TraverseNodes(added).TakeWhile(action => GetState(action) == TaleState.NotStarted).ToArray();
            bool isPassed = skipped.Length < tale.id.TraverseNodes(added).Count();
            if (migration && added is TimepressTaleActionData)
                tale.AddAction(added, completed: true);
            else if (!isPassed)
                tale.AddAction(added, completed: false);
            else
                foreach (var action in skipped)
                    tale.AddAction(action, completed: true);
        }
        tale.SetExtraTime();
    }

    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        if (v > 0 || progress is not { } tale || Serialization.Deserialize<TalesV0>(source.Slice)?.progress is not { } old)
            return;
        tale.actions = new();
        foreach (var action in old.completed.OfType<TaleActionData>())
            tale.AddAction(action, completed: true);
        ActualizeActions(migration: true);
        tale.ClaimRewards(new(TransactionSource.Validation, tale.id.itemId), openChest: true);
        CompleteIfDone();
    }

    /// <summary>Open actions whose parents are open again.</summary>
    static IEnumerable<FileId> GetObsolete(TaleProgress tale) =>
        from pair in tale.actions
        where tale.id[pair.Key] is not TaleActionData action || !pair.Value.Completed && !tale.IsUnlocked(action)
        select pair.Key;

    /// <summary>The first action that should be open. The last chance comes by itself.</summary>
    static TaleActionData? FindNew(TaleProgress tale) => tale.id.Actions.FirstOrDefault(action =>
        action is not LastChanceTaleActionData && !tale.actions.ContainsKey(action.fileId) && tale.IsUnlocked(action));

    /// <summary>The content may have lost the last action, and no player could do another.</summary>
    void CompleteIfDone()
    {
        if (progress is { CanComplete: true } tale)
            CompleteTale(new(TransactionSource.Validation, tale.id.itemId));
    }

    /// <summary>The first form of this module: one list of what is done.</summary>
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
