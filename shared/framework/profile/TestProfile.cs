using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>A profile without server or stored document, on a clock that its owner moves: for simulations.</summary>
public abstract class TestProfile : Profile
{
    Timestamp _time;

    /// <summary>Creates every module and stays the current profile of the calling thread.</summary>
    protected TestProfile(Timestamp startTime, ProfileData source)
    {
        _time = startTime;
        this.source = source;
        current = this;
        Logger.Current.Log("Initialize");
        InitializeExtenders<IServerExtender>();

        // The hooks of a module may read any other one, so each step ends for all before the next begins.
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

    /// <summary>The module as it stands, to be restored after a trial.</summary>
    public IByteBuffer? DumpModule<T>() where T : Module =>
        activeModules.TryGetValue(typeof(T), out var module) ? Serialization.Serialize(module) : null;

    /// <summary>Puts a new module made of the dump in place of the present one.</summary>
    public void RestoreModule<T>(IByteBuffer dump) where T : Module
    {
        if (activeModules.ContainsKey(typeof(T)))
            activeModules[typeof(T)] = Serialization.Deserialize<T>(dump)!;
    }
}
