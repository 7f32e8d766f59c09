using MongoDB.Bson;

namespace Source.Bot;

/// <summary>A player who exists only here, with a clock of their own.</summary>
public sealed class SimulationTestProfile : TestProfile
{
    readonly bool _fastMode;

    /// <summary>What has happened in this session.</summary>
    readonly List<IServerEvent> _events = [];

    /// <param name="startTime">The clock begins there.</param>
    /// <param name="fastMode">What a failed request had already changed stays changed. That saves writing the profile after each one.</param>
    public SimulationTestProfile(Timestamp startTime, bool fastMode = true)
        : base(startTime, new() { Id = ObjectId.GenerateNewId().ToString(), Data = new() })
    {
        _fastMode = fastMode;
        foreach (var module in activeModules.Values)
            source[module.name] = WriteModule(module);
        ClearEvents();
    }

    /// <summary>The player comes back after a while.</summary>
    public void NewSession(Duration sleepDuration) => AdvanceTime(sleepDuration);

    public void ClearEvents() => _events.Clear();

    public IEnumerable<T> EventsOfType<T>() where T : IServerEvent => _events.OfType<T>();

    public override void DispatchServerEvent<T>(T data)
    {
        base.DispatchServerEvent(data);
        _events.Add(data);
    }

    /// <returns>Why the rules refused it; null when they didn't.</returns>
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
