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

    /// <summary>Simulates a session. It ends after a limited number of attempted actions.</summary>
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
    /// <summary>How many attempts a wait uses up. The higher the number, the sooner a player who often has to wait ends the session.</summary>
    const int WaitCost = 20;

    readonly Candidate[] _possibleRequests;
    readonly Predicate<ISimulationTestRequestBase>? _requestFilter;

    /// <summary>How many more times the player may try an action in this session.</summary>
    int _attemptsLeft;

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
            .Select(request => new Candidate(request, contextFactory(request)))];
    }

    /// <summary>All actions, in the order in which they are tried.</summary>
    public IEnumerable<ISimulationTestRequest<T>> PossibleRequests => _possibleRequests.Select(candidate => candidate.Request);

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
        foreach (var candidate in _possibleRequests)
            (candidate.Request as ISimulationTestRequestWithInit<T>)?.InitSimulationTest(candidate.Context);

        // The player has one attempt more than the limit.
        _attemptsLeft = config.GetSessionActionLimit() + 1;
        while (true)
        {
            int actionsBefore = actionsPerSession;
            if (!TryAll())
                return;
            bool foundNothingToDo = actionsPerSession == actionsBefore;
            if (foundNothingToDo && !TryWait())
                return;
        }
    }

    /// <summary>Tries all actions once, and repeats each as long as it succeeds.</summary>
    /// <returns>False if the session ends, because the player has no attempts left.</returns>
    bool TryAll()
    {
        foreach (var candidate in _possibleRequests)
        {
            bool succeeded = true;
            while (succeeded)
            {
                if (_attemptsLeft < 1)
                    return false;
                _attemptsLeft--;
                succeeded = TryOnce(candidate);
            }
        }
        return true;
    }

    /// <summary>Tries an action once. If it fails, its context stores which items were missing, so that other actions produce them.</summary>
    /// <returns>Whether the action has succeeded.</returns>
    bool TryOnce(Candidate candidate)
    {
        candidate.Context.BeginBatch(); // Starts a new list of missing items.
        bool succeeded = PerformIfPossible(candidate);
        if (succeeded)
            actionsPerSession++;
        else
            candidate.Context.EndBatch(); // Stores the list.
        return succeeded;
    }

    /// <summary>Waits until something may have finished.</summary>
    /// <returns>False if the session ends instead.</returns>
    bool TryWait()
    {
        var wait = config.GetWaitingIdleTime();
        _attemptsLeft -= WaitCost;
        if (_attemptsLeft < 1 || wait.IsZero)
        {
            Log("Can't do anything, session ends");
            return false;
        }
        Log($"Can't do anything but waiting for {wait}");
        profile.AdvanceTime(wait);
        return true;
    }

    /// <summary>Performs an action if it is possible and makes sense. Returns whether it has succeeded.</summary>
    bool PerformIfPossible(Candidate candidate)
    {
        bool succeeded = false;
        try
        {
            bool isPossible = candidate.Request.SetupSimulationTest(candidate.Context) && _requestFilter?.Invoke(candidate.Request) != false;
            if (!isPossible)
                return false; // Nothing was sent, so the next attempt can use the same request.
            succeeded = Send(candidate);
        }
        catch (Exception failure)
        {
            Note(candidate, failure, "evaluation");
        }
        candidate.Renew();
        return succeeded;
    }

    /// <summary>Sends the prepared request of an action. Returns false if it is refused.</summary>
    bool Send(Candidate candidate)
    {
        if (config.logsEnabled)
            Log($"Trying {candidate.Request}");
        if (profile.ExecuteRequest(candidate.Request) is not { } refusal)
            return true;
        Note(candidate, refusal, "execution");
        // The refused request may have used up items. Run the setup again to note those that are missing now.
        candidate.Request.SetupSimulationTest(candidate.Context);
        return false;
    }

    /// <summary>Counts and logs a failure.</summary>
    /// <param name="when">What the bot was doing: "evaluation" of the action, or "execution" of its request.</param>
    void Note(Candidate candidate, Exception failure, string when)
    {
        var type = candidate.Request.GetType();
        string reason = $"{type.DeclaringType?.Name}.{type.Name} on {when}: {failure.GetType().Name}: {failure.Message}";
        Refusals[reason] = Refusals.GetValueOrDefault(reason) + 1;
        Logger.Current.LogWarning($"Action {candidate.Request} threw on {when}");
        Logger.Current.LogException(failure);
    }

    void Log(string text)
    {
        if (config.logsEnabled)
            Logger.Current.Log($"{ProfileDuration}: {text}");
    }

    /// <summary>An action that the bot can perform: a request, and the data with which it decides whether to send it.</summary>
    sealed class Candidate(ISimulationTestRequest<T> request, T context)
    {
        public T Context { get; } = context;

        public ISimulationTestRequest<T> Request { get; private set; } = request;

        /// <summary>Replaces a <see cref="Request"/> that was sent or has thrown an exception, so that the next attempt starts with a new instance.</summary>
        public void Renew() => Request = (ISimulationTestRequest<T>)SharedUtils.New(Request.GetType());
    }
}
