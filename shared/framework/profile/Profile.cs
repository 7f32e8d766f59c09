namespace Corvane;

/// <summary>
/// One player's whole state: the documents that it was loaded from and the modules made of them. Each thread has at
/// most one current profile, on which all rules work.
/// </summary>
public abstract class Profile
{
    /// <summary>The profile that the running thread works on.</summary>
    [ThreadStatic] public static Profile? current;

    protected readonly OrderedDictionary<Type, Module> activeModules = new();
    readonly OrderedDictionary<Type, RuntimeExtender> _extenders = new();

    /// <summary>The stored form. Module documents lag behind the active modules until the next save.</summary>
    public ProfileData source { get; protected set; } = new() { Data = new() };

    /// <summary>Nothing that a profile waits for takes longer.</summary>
    protected Duration longestWait { get; set; } = Duration.Days(60);

    public abstract string? id { get; }

    /// <summary>The profile's game time.</summary>
    public abstract Timestamp time { get; }

    /// <summary>Names the state of the profile; client and server give the same state the same name.</summary>
    public abstract string? hash { get; set; }

    /// <summary>The current profile, which must be the client's.</summary>
    public static ClientProfile clientProfile =>
        current as ClientProfile ?? throw new InvalidOperationException("This is not a client thread");

    public static void AssertClient() => _ = clientProfile;

    public static void AssertServer()
    {
        if (current is not ServerProfile)
            throw new InvalidOperationException("This is not a server thread");
    }

    /// <summary>The module of a class; unless it is only read, it counts as changed from here on.</summary>
    public abstract Module GetModule(Type? type, bool readOnly);

    /// <summary>The module can be asked for. Only a client waits until it gets one.</summary>
    public virtual bool HasModule(Type type) => true;

    public Module GetModule(string name, bool readOnly) => GetModule(Module.GetModuleType(name), readOnly);

    public T? GetModule<T>(bool readOnly) where T : Module => GetModule(typeof(T), readOnly) as T;

    public virtual void MarkAsDirty(Module module) => module.markedAsDirty = true;

    /// <summary>Calls the modules that observe the event: first those that see every event, then those of its type.</summary>
    public virtual void DispatchServerEvent<T>(T data) where T : IServerEvent
    {
        foreach (var type in ReflectionInitialization.ModulesHandlingAllEvents)
        {
            var module = GetModule(type, readOnly: true);
            if (module is not IAllEventsObserver observer)
                continue;
            observer.Event(data, out bool changed);
            if (changed)
                MarkAsDirty(module);
        }
        foreach (var type in ReflectionInitialization.GetModulesHandlingEvent(typeof(T)) ?? [])
        {
            var module = GetModule(type, readOnly: true);
            if (module is IServerEventObserver<T> observer && observer.Event(data))
                MarkAsDirty(module);
        }
    }

    /// <summary>As <see cref="DispatchServerEvent{T}"/>; each observer is awaited before the next is called.</summary>
    public virtual async Task DispatchAsyncServerEvent<T>(T data) where T : IAsyncServerEvent
    {
        foreach (var type in ReflectionInitialization.ModulesHandlingAllEvents)
        {
            var module = GetModule(type, readOnly: true);
            if (module is IAllAsyncEventsObserver observer && await observer.Event(data))
                MarkAsDirty(module);
        }
        foreach (var type in ReflectionInitialization.GetModulesHandlingEvent(typeof(T)) ?? [])
        {
            var module = GetModule(type, readOnly: true);
            if (module is IServerAsyncEventObserver<T> observer && await observer.Event(data))
                MarkAsDirty(module);
        }
    }

    /// <summary>The extender of that class; a profile without it fails.</summary>
    public T GetExtender<T>() where T : RuntimeExtender => (T)_extenders[typeof(T)];

    /// <summary>Every extender that is a <typeparamref name="T"/>.</summary>
    public IEnumerable<T> Extenders<T>() => _extenders.Values.OfType<T>();

    public void ReadyExtenders()
    {
        foreach (var extender in _extenders.Values)
            extender.Ready();
    }

    /// <summary>The profile as it stands, with the active modules written anew.</summary>
    public ProfileData DumpProfile()
    {
        var dump = new ProfileData { Id = source.Id, Hash = source.Hash, Version = source.Version, Data = new() };
        foreach (var module in activeModules.Values)
            dump[module.name] = WriteModule(module);
        foreach (var (name, document) in source.Data!)
            if (!dump.Data.ContainsKey(name))
                dump[name] = document;
        return dump;
    }

    /// <summary>Creates the profile's extenders of one side, in the order of their full names.</summary>
    protected void InitializeExtenders<T>() where T : IRuntimeExtender
    {
        var types = RuntimeExtender.Extenders.Values
            .Where(type => type.IsAssignableTo(typeof(T)))
            .OrderBy(type => type.FullName, StringComparer.Ordinal);
        foreach (var type in types)
            _extenders[type] = (RuntimeExtender)Activator.CreateInstance(type)!;
        foreach (var extender in _extenders.Values)
            extender.Initialize(this);
    }

    protected static Module CreateModule(Type type) => (Module)Activator.CreateInstance(type, nonPublic: true)!;

    protected Module ReadModule(Type type, byte[] document)
    {
        using var reading = BeginReading();
        return (Module)Serialization.Deserialize(document.ToByteBuffer(), type)!;
    }

    /// <summary>The same into an object that others hold.</summary>
    protected void ReadModule(Module module, byte[] document)
    {
        using var reading = BeginReading();
        Serialization.Populate(document.ToByteBuffer(), module, out _);
    }

    ProfileReading BeginReading() => new(time.IsNull ? Timestamp.Maximum : time + longestWait);

    /// <summary>The module's document. It is the stored one itself if nothing changed in it, byte for byte.</summary>
    /// <remarks>Runs for each tap and for modules of any size, so it writes into a buffer that is used again.</remarks>
    protected static byte[] WriteModule(Module module, byte[]? stored = null)
    {
        var buffer = Temp.Get<MemoryStream>();
        buffer.SetLength(0);
        Serialization.SerializeToStream(buffer, module);
        var written = buffer.GetBuffer().AsSpan(0, (int)buffer.Length);
        byte[] document = stored != null && written.SequenceEqual(stored) ? stored : written.ToArray();
        Temp.Return(buffer);
        return document;
    }
}
