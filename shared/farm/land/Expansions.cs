using MongoDB.Bson;

namespace Corvane.Modules;

/// <summary>The state of the farm's expansions: which are open, and which are being cleared.</summary>
[ModuleVersion(1)]
public sealed partial class Expansions : Module<Expansions>, IModuleValidate
{
    public ExpansionIdBitArray opened { get; internal set; } = new();

    /// <summary>The expansions that are being cleared. Those that have been opened since also stay here until <see cref="Validate"/> removes them.</summary>
    public ExpansionInProgressCollection inProgress { get; internal set; } = new();

    /// <summary>The open expansions, in ascending order.</summary>
    public IEnumerable<ExpansionId> UnlockedExpansions =>
        Enumerable.Range(0, opened.Length).Select(id => (ExpansionId)id).Where(id => opened[id]);

    public bool NeedValidate => inProgress.Values.Any(progress => progress.IsDone);

    static ExpansionData[] Zones => GlobalConfigs.Instance!.homeScene!.expansions;

    public override void Deserialize(SerializeMode mode)
    {
        opened ??= new();
        inProgress ??= new();
        for (int i = 0; i < Zones.Length; i++)
            if (Zones[i].initial)
                Open((ExpansionId)i);
    }

    /// <summary>Removes expansions that are already open from <see cref="inProgress"/>.</summary>
    /// <param name="reconnecting">Not used.</param>
    public void Validate(bool reconnecting)
    {
        foreach (var (id, progress) in inProgress.ToArray())
            if (progress.IsDone)
                inProgress.Remove(id);
    }

    public UnlockState GetState(ExpansionId id) =>
        opened[id] ? UnlockState.Unlocked : inProgress.ContainsKey(id) ? UnlockState.InProgress : UnlockState.Locked;

    /// <summary>Returns the position of an expansion in the order of purchase, on which its price depends.</summary>
    /// <remarks>The first expansion that the player buys has position 1. Open expansions and those with their own price have 0.</remarks>
    public int GetUnlockOrder(ExpansionId id)
    {
        var state = GetState(id);
        if (state == UnlockState.Unlocked || HasOwnPrice(Zones[(int)id]))
            return 0;
        if (state == UnlockState.Locked)
            return CountPurchases() + 1;
        // Old profiles don't contain the position. With 0, GetRequirements would return null, but the client needs the duration of the clearing.
        return Math.Max(inProgress[id]!.order, 1);
    }

    /// <summary>Returns the price and conditions for unlocking an expansion. Can be null if it is already unlocked.</summary>
    public FarmExpansionRequirements? GetRequirements(ExpansionId id)
    {
        var zone = Zones[(int)id];
        if (HasOwnPrice(zone))
            return zone.customRequirements;
        int order = GetUnlockOrder(id);
        return order < 1 ? null : ExpansionsConfig.Instance!.farm.GetClamped(order - 1);
    }

    /// <summary>Returns the time at which the clearing of the expansion ends, or null if the expansion isn't being cleared.</summary>
    public Timestamp GetUnlockTimer(ExpansionId id) => inProgress[id]?.endTime ?? Timestamp.Null;

    /// <summary>Opens the expansions that newer versions of the game give to everybody who played before.</summary>
    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        // The property v is the version of the stored profile.
        for (int i = v; i < version; i++)
            foreach (var id in ExpansionsConfig.Instance!.GetFarmMigration(i)?.opened ?? [])
                Open(id);
    }

    static bool HasOwnPrice(ExpansionData zone) => zone.customRequirements.Exists;

    /// <summary>Returns the number of expansions that already have a position in the order of purchase, whether open or being cleared.</summary>
    int CountPurchases() =>
        Zones.Where((zone, id) => !zone.initial && !HasOwnPrice(zone) && GetState((ExpansionId)id) != UnlockState.Locked).Count();

    void Open(ExpansionId id) => opened[id] = true;

    public sealed class ExpansionInProgressCollection : EnumIntCollection<ExpansionId, UnlockProgress>;

    /// <summary>The clearing of an expansion.</summary>
    [SharedSerializable]
    public sealed class UnlockProgress
    {
        /// <summary>The position of the expansion in the order of purchase, starting with 1. Set when its clearing begins.</summary>
        public int order { get; internal set; }

        /// <summary>The time at which the clearing ends, or null if the expansion is already open.</summary>
        public Timestamp endTime { get; internal set; }

        /// <summary>Whether the player has opened the expansion after its clearing.</summary>
        public bool IsDone => endTime.IsNull;
    }

    public enum UnlockState
    {
        Locked = 0,
        InProgress = 1,
        Unlocked = 2,
    }
}
