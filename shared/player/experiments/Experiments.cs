using MongoDB.Bson;

namespace Corvane.Modules;

/// <summary>The A/B-test groups that the player belongs to, at most one an experiment.</summary>
[InitModule(Priority = 10)]
[ModuleVersion(1)]
public sealed partial class Experiments : Module<Experiments>, IModuleValidate, IServerAsyncEventObserver<Status.NewSessionEvent>
{
    /// <summary>The experiment whose groups old profiles stored under numbers of their own.</summary>
    const ItemId OldExperiment = (ItemId)681328987;

    const int OldControlGroup = 0x30000;

    string[]? _analyticsGroups;
    ulong _analyticsHash;

    public ExperimentId[] ids { get; internal set; } = [];

    /// <summary>The groups whose experiments run now.</summary>
    public IEnumerable<ExperimentId> active => ids.Where(IsActive);

    /// <summary>Players with the same active groups see the same configuration.</summary>
    /// <remarks>Asked for all the time, so it must not allocate.</remarks>
    public ulong CalculateHashCode()
    {
        ulong hash = 0;
        foreach (var id in ids)
            if (IsActive(id))
                hash ^= (ulong)id * 7;
        return hash;
    }

    /// <summary>The active groups as JSON. Every event carries them, so they are written only when they have changed.</summary>
    public string[] AnalyticsGroups
    {
        get
        {
            ulong groups = CalculateHashCode();
            if (_analyticsGroups == null || groups != _analyticsHash)
                (_analyticsHash, _analyticsGroups) = (groups, [.. active.Select(AnalyticsExperimentGroup.ToJsonString)]);
            return _analyticsGroups;
        }
    }

    /// <summary>Only the server assigns groups, at each login.</summary>
    public bool NeedValidate => false;

    /// <summary>
    /// Puts the player into a group of each experiment that takes new players. Who has a group keeps it as long as the
    /// experiment is on.
    /// </summary>
    public void Validate(bool reconnecting)
    {
        uint player = TextHash.Of(Profile.current!.id ?? "");
        var assigned = new List<ExperimentId>();
        foreach (var experiment in GameData.All<ExperimentData>())
        {
            if (!experiment.enabled)
                continue;
            var known = Array.Find(ids, id => id.ToItemId() == experiment.itemId);
            if (known != ExperimentId.None)
                assigned.Add(known);
            else if (experiment.active && experiment.groupNames.Length > 0)
                assigned.Add(experiment.ToExperimentId(ChooseGroup(experiment, player)));
        }
        ids = [.. assigned];
    }

    /// <summary>Puts the player into another group of an experiment.</summary>
    public void Change(ExperimentId id)
    {
        int index = Array.FindIndex(ids, known => known.ToItemId() == id.ToItemId());
        if (index < 0)
            ids = [.. ids, id];
        else
            ids[index] = id;
    }

    public override void ServerCreate() => Validate(reconnecting: false);

    public override void Deserialize(SerializeMode mode)
    {
        ids ??= [];
        if (mode == SerializeMode.Server)
            Validate(reconnecting: false);
    }

    Task<bool> IServerAsyncEventObserver<Status.NewSessionEvent>.Event(Status.NewSessionEvent data)
    {
        Validate(reconnecting: false);
        return Task.FromResult(true);
    }

    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        if (v > 0 || !source.TryGetValue("groups", out var groups) || !groups.IsBsonArray)
            return;
        var old = groups.AsBsonArray.Select(group => group.ToInt32()).ToHashSet();
        for (int group = 0; group < 2; group++)
            if (old.Contains(OldControlGroup + group))
                ids = [.. ids ?? [], (ExperimentId)(((ulong)(uint)OldExperiment << 32) | (uint)group)];
    }

    static bool IsActive(ExperimentId id) => id.ToData() is { enabled: true };

    /// <summary>The same for a player each time, and different from experiment to experiment.</summary>
    static uint ChooseGroup(ExperimentData experiment, uint player) =>
        RNG.InstanceReadonly.FixedVariation(player * (uint)experiment.itemId) % (uint)experiment.groupNames.Length;

    /// <summary>For the debug console.</summary>
    public sealed class ChangeGroup : Request
    {
        public ExperimentId id;

        protected override void Process(Experiments experiments)
        {
            if (id == ExperimentId.None)
                Fail("Invalid ExperimentId: 0");
            experiments.Change(id);
        }
    }
}
