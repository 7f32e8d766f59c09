namespace Corvane.Modules;

/// <summary>The player's groups in A/B tests, at most one per experiment. The server chooses them.</summary>
/// <remarks>
/// <para>While an experiment is <see cref="ExperimentData.enabled"/>, it is running, and its players keep their groups. Further players join it only while it
/// is also <see cref="ExperimentData.active"/>.</para>
/// <para>The groups change the configuration that other modules read, so this module is loaded before nearly all of them.</para>
/// </remarks>
[InitModule(Priority = 10)]
[ModuleVersion(1)]
public sealed partial class Experiments : Module<Experiments>, IModuleValidate, IServerAsyncEventObserver<Status.NewSessionEvent>
{
    /// <summary>The last result of <see cref="AnalyticsGroups"/>, and the hash of the groups that it describes. Null before the first one.</summary>
    (ulong hash, string[] groups)? _analytics;

    public ExperimentId[] ids { get; internal set; } = [];

    /// <summary>The player's groups in running experiments, whether or not further players can join these.</summary>
    public IEnumerable<ExperimentId> active => ids.Where(IsRunning);

    /// <summary>The player's groups in running experiments, for analytics events. Each is a JSON object.</summary>
    /// <remarks>
    /// Nearly every analytics event contains the groups, so they are created again only if <see cref="CalculateHashCode"/> returns another hash, for example
    /// after the end of an experiment.
    /// </remarks>
    public string[] AnalyticsGroups
    {
        get
        {
            ulong hash = CalculateHashCode();
            if (_analytics is { } known && known.hash == hash)
                return known.groups;
            string[] groups = [.. active.Select(AnalyticsExperimentGroup.ToJsonString)];
            _analytics = (hash, groups);
            return groups;
        }
    }

    /// <summary>Always false: the client needn't request <see cref="Validate"/>, because the server calls it at each login.</summary>
    public bool NeedValidate => false;

    /// <summary>Returns a hash of the player's groups in running experiments. Caches use it as their key, and no other process ever sees it.</summary>
    /// <remarks>
    /// <para>Called very often, so this must not allocate memory. The order of the groups doesn't matter.</para>
    /// <para>With two experiments, players who are in group 0 of both have the same hash as those in group 1 of both, and would share an
    /// <see cref="ItemsMap"/>. So an experiment that changes where items come from, or at which level, must run alone.</para>
    /// </remarks>
    public ulong CalculateHashCode()
    {
        const ulong factor = 7; // Without it, groups 1 and 2 would also have the same hash as 0 and 3.
        ulong hash = 0;
        foreach (var id in ids)
            if (IsRunning(id))
                hash ^= (ulong)id * factor;
        return hash;
    }

    /// <summary>Assigns the player to a group of each experiment that accepts players. Existing groups stay until their experiment ends.</summary>
    /// <remarks>
    /// The server calls this method when it creates or loads a profile, and again at each login, because it may have kept the profile in memory while
    /// experiments started or ended.
    /// </remarks>
    /// <param name="reconnecting">Not used. The groups are the same after a lost connection.</param>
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

    Task<bool> IServerAsyncEventObserver<Status.NewSessionEvent>.Event(Status.NewSessionEvent data)
    {
        Validate(reconnecting: false);
        return Task.FromResult(true);
    }

    static bool IsRunning(ExperimentId id) => id.ToData() is { enabled: true };

    /// <summary>Chooses the player's group in an experiment. The result depends only on the player and the experiment, so it never changes.</summary>
    /// <param name="player">The hash of the profile's id.</param>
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
