using MongoDB.Bson;

namespace Corvane.Modules;

/// <summary>Which zones of the farm are open, and which are being cleared.</summary>
[ModuleVersion(1)]
public sealed partial class Expansions : Module<Expansions>, IModuleValidate
{
    public ExpansionIdBitArray opened { get; internal set; } = new();

    public ExpansionInProgressCollection inProgress { get; internal set; } = new();

    /// <summary>In ascending order.</summary>
    public IEnumerable<ExpansionId> UnlockedExpansions =>
        Enumerable.Range(0, opened.Length).Select(id => (ExpansionId)id).Where(id => opened[id]);

    public bool NeedValidate => inProgress.Values.Any(zone => zone.endTime.IsNull);

    static ExpansionData[] Zones => GlobalConfigs.Instance!.homeScene!.expansions;

    public override void Deserialize(SerializeMode mode)
    {
        opened ??= new();
        inProgress ??= new();
        for (int i = 0; i < Zones.Length; i++)
            if (Zones[i].initial)
                opened[(ExpansionId)i] = true;
    }

    /// <summary>Forgets the clearing of zones that are open by now.</summary>
    public void Validate(bool reconnecting)
    {
        foreach (var (id, zone) in inProgress.ToArray())
            if (zone.endTime.IsNull)
                inProgress.Remove(id);
    }

    public UnlockState GetState(ExpansionId id) =>
        opened[id] ? UnlockState.Unlocked : inProgress.ContainsKey(id) ? UnlockState.InProgress : UnlockState.Locked;

    /// <summary>
    /// The n-th ordinary zone that the player starts to clear has the order n, whichever zone it is; zones with a price of
    /// their own have none.
    /// </summary>
    public int GetUnlockOrder(ExpansionId id) => GetState(id) switch
    {
        // Old profiles lack it, and the wait has to be shown all the same.
        UnlockState.InProgress when !IsSpecial(Zones[(int)id]) => Math.Max(inProgress[id]!.order, 1),
        UnlockState.Locked when !IsSpecial(Zones[(int)id]) => 1 + Zones.Where(IsStartedOrdinary).Count(),
        _ => 0,
    };

    /// <summary>None for an ordinary zone that is open.</summary>
    public FarmExpansionRequirements? GetRequirements(ExpansionId id)
    {
        var zone = Zones[(int)id];
        if (IsSpecial(zone))
            return zone.customRequirements;
        int order = GetUnlockOrder(id);
        return order < 1 ? null : ExpansionsConfig.Instance!.farm.GetClamped(order - 1);
    }

    /// <summary>Null when the zone isn't being cleared.</summary>
    public Timestamp GetUnlockTimer(ExpansionId id) => inProgress[id]?.endTime ?? Timestamp.Null;

    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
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
        /// <summary>The zone's place in the order of opening, fixed when its clearing began.</summary>
        public int order { get; internal set; }

        /// <summary>When the clearing is done; null once the zone is open.</summary>
        public Timestamp endTime { get; internal set; }
    }

    public enum UnlockState
    {
        Locked = 0,
        InProgress = 1,
        Unlocked = 2,
    }
}
