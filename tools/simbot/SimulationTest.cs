namespace Source.Bot;

/// <summary>A run of the bot: sessions with breaks between them, until the time is over.</summary>
public abstract class SimulationTest(SimulationTestConfig config, SimulationTestProfile profile)
{
    readonly Timestamp _profileCreationTime = profile.time;

    public SimulationTestConfig config { get; } = config;

    public SimulationTestProfile profile { get; } = profile;

    public int sessionCount { get; protected set; }

    /// <summary>What has worked in the last session.</summary>
    public int actionsPerSession { get; protected set; }

    public Duration ProfileDuration => profile.time - _profileCreationTime;

    public bool Timeout => ProfileDuration > config.maxDuration;

    /// <summary>What the rules refused, by its name and reason.</summary>
    public Dictionary<string, int> Refusals { get; } = [];

    /// <summary>The player comes back and plays until there is nothing left to do, or no time.</summary>
    public abstract void NewSession();

    /// <summary>Of the last session.</summary>
    public IEnumerable<T> EventsOfType<T>() where T : IServerEvent => profile.EventsOfType<T>();

    /// <summary>Stores the farm as the developers' console puts one aside.</summary>
    /// <returns>The file.</returns>
    public string Save(string folder)
    {
        string path = Path.Combine(folder, $"bot@{GameTime.realtime.value}@{ProfileDuration.ToTimeSpan.Days} days{ProfileFile.Extension}");
        new ProfileFile(path).Write(profile.DumpProfile());
        return path;
    }
}

/// <summary>Tries what the bot can do, the most urgent first. What has worked is tried again at once.</summary>
/// <typeparam name="T">What its decisions are made with.</typeparam>
public sealed class SimulationTest<T> : SimulationTest where T : ISimulationTestContext
{
    /// <summary>A wait costs as much of a session as so many attempts.</summary>
    const int WaitCost = 20;

    readonly Action[] _possibleRequests;
    readonly Predicate<ISimulationTestRequestBase>? _requestFilter;

    /// <param name="config">How often and how long the bot plays.</param>
    /// <param name="contextFactory">Each request has a context of its own.</param>
    /// <param name="profile">Who plays.</param>
    /// <param name="requestFilter">What the bot may do; everything when there is none.</param>
    public SimulationTest(SimulationTestConfig config, Func<ISimulationTestRequest<T>, T> contextFactory, SimulationTestProfile profile,
        Predicate<ISimulationTestRequestBase>? requestFilter = null) : base(config, profile)
    {
        _requestFilter = requestFilter;
        _possibleRequests = [.. FindRequests().Select(SharedUtils.New).Cast<ISimulationTestRequest<T>>()
            .OrderByDescending(request => request.simulationPriority)
            .Select(request => new Action(request, contextFactory(request)))];
    }

    /// <summary>In the order in which they are tried.</summary>
    public IEnumerable<ISimulationTestRequest<T>> PossibleRequests => _possibleRequests.Select(action => action.Request);

    public override void NewSession()
    {
        profile.ClearEvents();
        profile.NewSession(config.GetNewSessionAdvanceTime());
        Profile.current = profile;
        sessionCount++;
        Log($"New session #{sessionCount} start (Player level {Inventory.InstanceReadonly.level})");
        PerformSession();
    }

    /// <summary>By module, and within it as they are written: that decides between equally urgent ones.</summary>
    static IEnumerable<Type> FindRequests() => typeof(SimulationTest<>).Assembly.GetTypes()
        .Where(type => !type.IsAbstract && !type.ContainsGenericParameters && type.IsAssignableTo(typeof(ISimulationTestRequest<T>)))
        .OrderBy(type => type.DeclaringType?.Name, StringComparer.Ordinal).ThenBy(type => type.MetadataToken);

    void PerformSession()
    {
        actionsPerSession = 0;
        foreach (var action in _possibleRequests)
            (action.Request as ISimulationTestRequestWithInit<T>)?.InitSimulationTest(action.Context);

        bool progressed = false;
        int index = 0;
        for (int budget = config.GetSessionActionLimit(); budget >= 0; budget--)
        {
            var action = _possibleRequests[index];
            action.Context.BeginBatch();
            if (TryPerformAction(action))
            {
                actionsPerSession++;
                progressed = true;
                continue;
            }
            action.Context.EndBatch();
            if (++index < _possibleRequests.Length)
                continue;
            if (!progressed && !TryWait(ref budget))
                return;
            (index, progressed) = (0, false);
        }
    }

    /// <returns>False when the player goes away instead.</returns>
    bool TryWait(ref int budget)
    {
        var wait = config.GetWaitingIdleTime();
        budget -= WaitCost;
        if (budget < 1 || wait.IsZero)
        {
            Log("Can't do anything, session ends");
            return false;
        }
        Log($"Can't do anything but waiting for {wait}");
        profile.AdvanceTime(wait);
        return true;
    }

    bool TryPerformAction(Action action)
    {
        try
        {
            if (!action.Request.SetupSimulationTest(action.Context) || _requestFilter?.Invoke(action.Request) == false)
                return false;
            if (config.logsEnabled)
                Log($"Trying {action.Request}");
            if (profile.ExecuteRequest(action.Request) is { } refusal)
            {
                Note(action, refusal, "execution");
                // What it lacks now counts for this attempt.
                action.Request.SetupSimulationTest(action.Context);
                action.Renew();
                return false;
            }
            action.Renew();
            return true;
        }
        catch (Exception failure)
        {
            Note(action, failure, "evaluation");
            action.Renew();
            return false;
        }
    }

    void Note(Action action, Exception failure, string when)
    {
        string reason = $"{action.Request.GetType().DeclaringType?.Name}.{action.Request.GetType().Name} on {when}: {failure.GetType().Name}: {failure.Message}";
        Refusals[reason] = Refusals.GetValueOrDefault(reason) + 1;
        Logger.Current.LogWarning($"Action {action.Request} threw on {when}");
        Logger.Current.LogException(failure);
    }

    void Log(string text)
    {
        if (config.logsEnabled)
            Logger.Current.Log($"{ProfileDuration}: {text}");
    }

    /// <summary>Something to do, with what is decided about it.</summary>
    sealed class Action(ISimulationTestRequest<T> request, T context)
    {
        public T Context { get; } = context;

        public ISimulationTestRequest<T> Request { get; private set; } = request;

        /// <summary>No decision outlives what it led to.</summary>
        public void Renew() => Request = (ISimulationTestRequest<T>)SharedUtils.New(Request.GetType());
    }
}
