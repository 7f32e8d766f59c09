using MongoDB.Bson;

namespace Corvane.Modules;

/// <summary>The player's groups in A/B tests, at most one per experiment.</summary>
/// <remarks>An enabled experiment is running, and its players keep their groups. Only if it is also active, further players can join.</remarks>
[InitModule(Priority = 10)]
[ModuleVersion(1)]
public sealed partial class Experiments : Module<Experiments>, IModuleValidate, IServerAsyncEventObserver<Status.NewSessionEvent>
{
    /// <summary>The only experiment whose groups are migrated from version 0 of this module.</summary>
    const ItemId OldExperiment = (ItemId)681328987;

    /// <summary>The number of the control group of <see cref="OldExperiment"/> in version 0. The test group has the next number.</summary>
    const int OldControlGroup = 0x30000;

    /// <summary>The cached <see cref="AnalyticsGroups"/>, and the hash of the groups to which they belong.</summary>
    string[]? _analyticsGroups;
    ulong _analyticsHash;

    public ExperimentId[] ids { get; internal set; } = [];

    /// <summary>The player's groups in the experiments that are running now.</summary>
    public IEnumerable<ExperimentId> active => ids.Where(IsActive);

    /// <summary>Returns a hash of the active groups. Players with the same groups get the same configuration.</summary>
    /// <remarks>Called very often, so this must not allocate memory. The order of the groups doesn't matter.</remarks>
    public ulong CalculateHashCode()
    {
        ulong hash = 0;
        foreach (var id in ids)
            if (IsActive(id))
                hash ^= (ulong)id * 7;
        return hash;
    }

    /// <summary>The active groups for analytics events, each as a JSON object. Cached until the groups change.</summary>
    public string[] AnalyticsGroups
    {
        get
        {
            ulong groups = CalculateHashCode();
            if (_analyticsGroups == null || groups != _analyticsHash)
            {
                _analyticsGroups = [.. active.Select(AnalyticsExperimentGroup.ToJsonString)];
                _analyticsHash = groups;
            }
            return _analyticsGroups;
        }
    }

    /// <summary>Always false: the client needn't request <see cref="Validate"/>, because the server calls it at each login.</summary>
    public bool NeedValidate => false;

    /// <summary>Assigns the player to a group of each experiment that accepts players. Existing groups stay until their experiment ends.</summary>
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

    /// <summary>Moves the player to the given group of an experiment.</summary>
    /// <param name="id">The experiment together with the group.</param>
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

    /// <summary>Updates the groups at each login, because experiments can start and end while a server keeps the profile in memory.</summary>
    Task<bool> IServerAsyncEventObserver<Status.NewSessionEvent>.Event(Status.NewSessionEvent data)
    {
        Validate(reconnecting: false);
        return Task.FromResult(true);
    }

    /// <summary>Keeps the player's group in <see cref="OldExperiment"/>, which version 0 stored as a number in another list.</summary>
    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        int storedVersion = v;
        if (storedVersion > 0 || !source.TryGetValue("groups", out var groups) || !groups.IsBsonArray)
            return;
        var old = groups.AsBsonArray.Select(group => group.ToInt32()).ToHashSet();
        for (int group = 0; group < 2; group++)
            if (old.Contains(OldControlGroup + group))
                ids = [.. ids ?? [], OldExperiment.ToExperimentId((uint)group)];
    }

    static bool IsActive(ExperimentId id) => id.ToData() is { enabled: true };

    /// <summary>Chooses the player's group in an experiment. The result depends only on the player and the experiment, so it never changes.</summary>
    static uint ChooseGroup(ExperimentData experiment, uint player) =>
        RNG.InstanceReadonly.FixedVariation(player * (uint)experiment.itemId) % (uint)experiment.groupNames.Length;

    /// <summary>Moves the player to another group of an experiment. For the developers' console.</summary>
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
