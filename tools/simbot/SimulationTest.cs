namespace Source.Bot;

/// <summary>The simulation of one player: sessions with breaks in between, until the simulated time is over.</summary>
public abstract class SimulationTest(SimulationTestConfig config, SimulationTestProfile profile)
{
    readonly Timestamp _profileCreationTime = profile.time;

    public SimulationTestConfig config { get; } = config;

    public SimulationTestProfile profile { get; } = profile;

    public int sessionCount { get; protected set; }

    /// <summary>The number of successful actions in the last session.</summary>
    public int actionsPerSession { get; protected set; }

    public Duration ProfileDuration => profile.time - _profileCreationTime;

    public bool Timeout => ProfileDuration > config.maxDuration;

    /// <summary>The number of requests that were refused or couldn't be prepared, by their type and the reason.</summary>
    public Dictionary<string, int> Refusals { get; } = [];

    /// <summary>Simulates a session. It ends when the player has nothing left to do, or no time.</summary>
    public abstract void NewSession();

    /// <summary>Returns the server events of the last session that have a certain type.</summary>
    public IEnumerable<T> EventsOfType<T>() where T : IServerEvent => profile.EventsOfType<T>();

    /// <summary>Saves the farm in the format in which the developers' console saves snapshots.</summary>
    /// <returns>The path of the new file.</returns>
    public string Save(string folder)
    {
        string path = Path.Combine(folder, $"bot@{GameTime.realtime.value}@{ProfileDuration.ToTimeSpan.Days} days{ProfileFile.Extension}");
        new ProfileFile(path).Write(profile.DumpProfile());
        return path;
    }
}

/// <summary>A simulation that tries the actions of the bot in the order of their priority. A successful action is immediately tried again.</summary>
/// <typeparam name="T">The type of the context that the actions use for their decisions.</typeparam>
public sealed class SimulationTest<T> : SimulationTest where T : ISimulationTestContext
{
    /// <summary>The number of attempted actions that a wait counts as. Each session allows only a limited number of attempts.</summary>
    const int WaitCost = 20;

    readonly Action[] _possibleRequests;
    readonly Predicate<ISimulationTestRequestBase>? _requestFilter;

    /// <param name="config">The configuration of the simulation.</param>
    /// <param name="contextFactory">Creates the context of an action.</param>
    /// <param name="profile">The player.</param>
    /// <param name="requestFilter">Returns whether an action is allowed. Called after the action's setup, which notes missing items. Null allows all.</param>
    public SimulationTest(SimulationTestConfig config, Func<ISimulationTestRequest<T>, T> contextFactory, SimulationTestProfile profile,
        Predicate<ISimulationTestRequestBase>? requestFilter = null) : base(config, profile)
    {
        _requestFilter = requestFilter;
        _possibleRequests = [.. FindRequests().Select(SharedUtils.New).Cast<ISimulationTestRequest<T>>()
            .OrderByDescending(request => request.simulationPriority)
            .Select(request => new Action(request, contextFactory(request)))];
    }

    /// <summary>All actions, in the order in which they are tried.</summary>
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

    /// <summary>Returns the types of all actions, sorted by module and by their order in the code. Actions with the same priority keep this order.</summary>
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

    /// <summary>Waits until something may have finished.</summary>
    /// <param name="budget">How many more actions the bot may try in this session. Waiting reduces this number.</param>
    /// <returns>False if the session ends instead.</returns>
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
                // The refused request may have used up items. Run the setup again to note those that are missing now.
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
        string reason =
            $"{action.Request.GetType().DeclaringType?.Name}.{action.Request.GetType().Name} on {when}: {failure.GetType().Name}: {failure.Message}";
        Refusals[reason] = Refusals.GetValueOrDefault(reason) + 1;
        Logger.Current.LogWarning($"Action {action.Request} threw on {when}");
        Logger.Current.LogException(failure);
    }

    void Log(string text)
    {
        if (config.logsEnabled)
            Logger.Current.Log($"{ProfileDuration}: {text}");
    }

    /// <summary>A request that the bot can send, and the data with which it decides whether to send it.</summary>
    sealed class Action(ISimulationTestRequest<T> request, T context)
    {
        public T Context { get; } = context;

        public ISimulationTestRequest<T> Request { get; private set; } = request;

        /// <summary>Replaces <see cref="Request"/> with a new instance, so that decisions of the last attempt have no effect on the next one.</summary>
        public void Renew() => Request = (ISimulationTestRequest<T>)SharedUtils.New(Request.GetType());
    }
}
