using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>
/// A profile for simulations, without a server and without stored data. Its clock only moves when
/// <see cref="AdvanceTime"/> is called.
/// </summary>
public abstract class TestProfile : Profile
{
    Timestamp _time;

    /// <summary>Creates all modules, and becomes the current profile of the calling thread.</summary>
    protected TestProfile(Timestamp startTime, ProfileData source)
    {
        _time = startTime;
        this.source = source;
        current = this;
        Logger.Current.Log("Initialize");
        InitializeExtenders<IServerExtender>();

        // Each step runs for all modules before the next begins, because a module may read any other one.
        foreach (var (_, type) in Module.allModules)
            activeModules[type] = CreateModule(type);
        foreach (var module in activeModules.Values)
            module.v = ReflectionInitialization.GetModuleVersion(module.GetType());
        foreach (var module in activeModules.Values)
            module.ServerCreate();
        foreach (var module in activeModules.Values)
            module.Deserialize(SerializeMode.Server);
    }

    public override string? id => source.Id;

    public override Timestamp time => _time;

    public override string? hash
    {
        get => source.Hash;
        set => source.Hash = value;
    }

    public void AdvanceTime(Duration duration) => _time += duration;

    public override Module GetModule(Type? type, bool readOnly)
    {
        var module = activeModules[type!];
        if (!readOnly)
            MarkAsDirty(module);
        return module;
    }

    /// <summary>
    /// Serializes a module, so that <see cref="RestoreModule"/> can bring its state back. Returns null if the profile
    /// has no such module.
    /// </summary>
    public IByteBuffer? DumpModule<T>() where T : Module =>
        activeModules.TryGetValue(typeof(T), out var module) ? Serialization.Serialize(module) : null;

    /// <summary>Replaces a module with a new instance that is read from a result of <see cref="DumpModule"/>.</summary>
    public void RestoreModule<T>(IByteBuffer dump) where T : Module
    {
        if (activeModules.ContainsKey(typeof(T)))
            activeModules[typeof(T)] = Serialization.Deserialize<T>(dump)!;
    }
}
