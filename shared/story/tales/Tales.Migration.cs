using MongoDB.Bson;

namespace Corvane.Modules;

// Converts profiles of version 0, which had no timed actions.
public sealed partial class Tales
{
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
