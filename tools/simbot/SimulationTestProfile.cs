using MongoDB.Bson;

namespace Source.Bot;

/// <summary>The profile of a simulated player, with its own clock.</summary>
public sealed class SimulationTestProfile : TestProfile
{
    readonly bool _fastMode;

    /// <summary>The server events of the current session.</summary>
    readonly List<IServerEvent> _events = [];

    /// <param name="startTime">The time at which the player's clock starts.</param>
    /// <param name="fastMode">Whether to keep the changes of refused requests. This is faster than undoing them, which needs a copy of the profile.</param>
    public SimulationTestProfile(Timestamp startTime, bool fastMode = true)
        : base(startTime, new() { Id = ObjectId.GenerateNewId().ToString(), Data = new() })
    {
        _fastMode = fastMode;
        foreach (var module in activeModules.Values)
            source[module.name] = WriteModule(module);
        ClearEvents();
    }

    /// <summary>Starts a session after a break.</summary>
    public void NewSession(Duration sleepDuration) => AdvanceTime(sleepDuration);

    public void ClearEvents() => _events.Clear();

    public IEnumerable<T> EventsOfType<T>() where T : IServerEvent => _events.OfType<T>();

    public override void DispatchServerEvent<T>(T data)
    {
        base.DispatchServerEvent(data);
        _events.Add(data);
    }

    /// <summary>Performs the request of an action.</summary>
    /// <returns>The exception if the request was refused, otherwise null.</returns>
    public Exception? ExecuteRequest(ISimulationTestRequestBase request)
    {
        if (_fastMode)
            return Perform(request);

        foreach (var module in activeModules.Values)
            module.markedAsDirty = false;
        int before = _events.Count;
        var refusal = Perform(request);
        foreach (var module in activeModules.Values.Where(module => module.markedAsDirty).ToList())
            if (refusal == null)
                source[module.name] = WriteModule(module, source[module.name]);
            else
                activeModules[module.GetType()] = ReadModule(module.GetType(), source[module.name]!);
        if (refusal != null)
            _events.RemoveRange(before, _events.Count - before);
        return refusal;
    }

    static Exception? Perform(ISimulationTestRequestBase request)
    {
        try
        {
            request.PerformSimulationTest();
            return null;
        }
        catch (Exception refusal)
        {
            return refusal;
        }
    }
}
