using MongoDB.Bson;

namespace Corvane.Modules;

/// <summary>The state of the farm's expansions: which are open, and which are being cleared.</summary>
[ModuleVersion(1)]
public sealed partial class Expansions : Module<Expansions>, IModuleValidate
{
    public ExpansionIdBitArray opened { get; internal set; } = new();

    public ExpansionInProgressCollection inProgress { get; internal set; } = new();

    /// <summary>The open expansions, in ascending order.</summary>
    public IEnumerable<ExpansionId> UnlockedExpansions =>
        Enumerable.Range(0, opened.Length).Select(id => (ExpansionId)id).Where(id => opened[id]);

    public bool NeedValidate => inProgress.Values.Any(progress => progress.endTime.IsNull);

    static ExpansionData[] Zones => GlobalConfigs.Instance!.homeScene!.expansions;

    public override void Deserialize(SerializeMode mode)
    {
        opened ??= new();
        inProgress ??= new();
        for (int i = 0; i < Zones.Length; i++)
            if (Zones[i].initial)
                opened[(ExpansionId)i] = true;
    }

    /// <summary>Removes the timers of expansions that are already open.</summary>
    public void Validate(bool reconnecting)
    {
        foreach (var (id, progress) in inProgress.ToArray())
            if (progress.endTime.IsNull)
                inProgress.Remove(id);
    }

    public UnlockState GetState(ExpansionId id) =>
        opened[id] ? UnlockState.Unlocked : inProgress.ContainsKey(id) ? UnlockState.InProgress : UnlockState.Locked;

    /// <summary>Returns the position of an expansion in the order of purchase, on which its price depends.</summary>
    /// <remarks>The first expansion has position 1. Open expansions and those with their own price have 0.</remarks>
    public int GetUnlockOrder(ExpansionId id) => GetState(id) switch
    {
        // At least 1, although old profiles store 0: for 0, GetRequirements returns null, but the client needs the duration of the clearing.
        UnlockState.InProgress when !IsSpecial(Zones[(int)id]) => Math.Max(inProgress[id]!.order, 1),
        UnlockState.Locked when !IsSpecial(Zones[(int)id]) => 1 + Zones.Where(IsStartedOrdinary).Count(),
        _ => 0,
    };

    /// <summary>Returns the price and conditions for unlocking an expansion. Can be null if it is already unlocked.</summary>
    public FarmExpansionRequirements? GetRequirements(ExpansionId id)
    {
        var zone = Zones[(int)id];
        if (IsSpecial(zone))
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
                opened[id] = true;
    }

    static bool IsSpecial(ExpansionData zone) => zone.customRequirements.Exists;

    bool IsStartedOrdinary(ExpansionData zone, int id) =>
        !zone.initial && !IsSpecial(zone) && GetState((ExpansionId)id) != UnlockState.Locked;

    void Open(ExpansionId id) => opened[id] = true;

    public sealed class ExpansionInProgressCollection : EnumIntCollection<ExpansionId, UnlockProgress>;

    [SharedSerializable]
    public sealed class UnlockProgress
    {
        /// <summary>The position of the expansion in the order of purchase, starting with 1. Set when its clearing begins.</summary>
        public int order { get; internal set; }

        /// <summary>The time at which the clearing ends, or null if the expansion is already open. <see cref="Validate"/> then removes this object.</summary>
        public Timestamp endTime { get; internal set; }
    }

    public enum UnlockState
    {
        Locked = 0,
        InProgress = 1,
        Unlocked = 2,
    }
}
