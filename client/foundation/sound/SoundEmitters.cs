namespace Corvane;

/// <summary>The list of all components that play sounds. Those that belong to a scene start when it has loaded.</summary>
public static class SoundEmitters
{
    static readonly PerRun<List<SoundEmitterBase>> Active = new(() => [], EndAll), Waiting = new(() => []);

    /// <summary>The scene in which sounds are heard, or null if none has loaded.</summary>
    public static ISoundWorld? World { get => field.Alive(); private set; }

    /// <summary>The sounds that were started by code and are still playing.</summary>
    public static IEnumerable<SoundEmitterRuntime> Runtime => Active.Value.OfType<SoundEmitterRuntime>();

    public static void Register(SoundEmitterBase emitter)
    {
        Active.Value.Add(emitter);
        if (World == null)
            Waiting.Value.Add(emitter);
        else
            emitter.WorldLoaded();
    }

    public static void Unregister(SoundEmitterBase emitter)
    {
        Active.Value.Remove(emitter);
        Waiting.Value.Remove(emitter);
    }

    public static void EnterWorld(ISoundWorld world)
    {
        World = world;
        foreach (var emitter in Waiting.Value)
            emitter.WorldLoaded();
        Waiting.Value.Clear();
    }

    /// <summary>Updates all components. Must be called once per frame.</summary>
    public static void Update()
    {
        var emitters = Active.Value;
        int count = emitters.Count;
        for (int i = 0; i < count && i < emitters.Count; i++)
            if (emitters[i].IsRunning)
                emitters[i].UpdateEmitter();
    }

    public static void ReplayAll()
    {
        foreach (var emitter in Active.Value.ToArray())
            if (emitter.IsRunning)
                emitter.Replay();
    }

    static void EndAll(List<SoundEmitterBase> emitters)
    {
        foreach (var emitter in emitters.OfType<SoundEmitterRuntime>())
            emitter.End();
    }
}
