namespace Corvane;

/// <summary>The state of one player: the stored documents, and the modules that were created from them.</summary>
/// <remarks>Each thread has at most one current profile, which requests read and change.</remarks>
public abstract class Profile
{
    /// <summary>The profile that the current thread works on, or null. On servers, <see cref="ProfileScope"/> sets it, also after each await.</summary>
    [ThreadStatic] public static Profile? current;

    /// <summary>The modules that were created from <see cref="source"/>. Requests change them first, and a save then writes them back.</summary>
    protected readonly OrderedDictionary<Type, Module> activeModules = new();
    readonly OrderedDictionary<Type, RuntimeExtender> _extenders = new();

    /// <summary>The stored documents of all modules. Changes in the active modules appear here only after the next save.</summary>
    public ProfileData source { get; protected set; } = new() { Data = new() };

    /// <summary>The longest waiting time in the game. Stored times that are further in the future are wrong and get corrected.</summary>
    protected Duration longestWait { get; set; } = Duration.Days(60);

    public abstract string? id { get; }

    /// <summary>The profile's game time.</summary>
    public abstract Timestamp time { get; }

    /// <summary>The id of the profile's current state. Client and server use the same id for the same state.</summary>
    public abstract string? hash { get; set; }

    /// <summary>The current thread's profile, which must be a client profile. Otherwise the property throws.</summary>
    public static ClientProfile clientProfile =>
        current as ClientProfile ?? throw new InvalidOperationException("This is not a client thread");

    public static void AssertClient() => _ = clientProfile;

    public static void AssertServer()
    {
        if (current is not ServerProfile)
            throw new InvalidOperationException("This is not a server thread");
    }

    /// <summary>Returns the player's module of this type. Marks it as changed, unless <paramref name="readOnly"/> is true.</summary>
    /// <param name="type">The class of the module. If it is null, the method throws an exception.</param>
    public abstract Module GetModule(Type? type, bool readOnly);

    /// <summary>Returns whether the module exists. On a client, that is only the case after the profile was loaded.</summary>
    public virtual bool HasModule(Type type) => true;

    public Module GetModule(string name, bool readOnly) => GetModule(Module.GetModuleType(name), readOnly);

    public T? GetModule<T>(bool readOnly) where T : Module => GetModule(typeof(T), readOnly) as T;

    public virtual void MarkAsDirty(Module module) => module.markedAsDirty = true;

    /// <summary>
    /// Sends an event to the modules that observe it: first those that observe all events, then those that observe this
    /// type.
    /// </summary>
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

    /// <summary>Like <see cref="DispatchServerEvent{T}"/>, but awaits each module before the next is called.</summary>
    public virtual async Task DispatchAsyncServerEvent<T>(T data) where T : IAsyncServerEvent
    {
        foreach (var type in ReflectionInitialization.ModulesHandlingAllEvents)
        {
            var module = GetModule(type, readOnly: true);
            bool changed = module is IAllAsyncEventsObserver observer && await observer.Event(data);
            if (changed)
                MarkAsDirty(module);
        }
        foreach (var type in ReflectionInitialization.GetModulesHandlingEvent(typeof(T)) ?? [])
        {
            var module = GetModule(type, readOnly: true);
            bool changed = module is IServerAsyncEventObserver<T> observer && await observer.Event(data);
            if (changed)
                MarkAsDirty(module);
        }
    }

    /// <summary>Returns the profile's extender of class <typeparamref name="T"/>. Throws if there is none.</summary>
    public T GetExtender<T>() where T : RuntimeExtender => (T)_extenders[typeof(T)];

    /// <summary>Returns all extenders of type <typeparamref name="T"/>.</summary>
    public IEnumerable<T> Extenders<T>() => _extenders.Values.OfType<T>();

    /// <summary>Tells the extenders that the modules are loaded. They were created together with the profile, when there were no modules yet.</summary>
    public void ReadyExtenders()
    {
        foreach (var extender in _extenders.Values)
            extender.Ready();
    }

    /// <summary>Returns all documents of the profile, including the unsaved changes of the active modules.</summary>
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

    /// <summary>Creates an instance of each <see cref="RuntimeExtender"/> class for this kind of profile, ordered by full name.</summary>
    /// <typeparam name="T"><see cref="IServerExtender"/> or <see cref="IClientExtender"/>.</typeparam>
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

    /// <summary>Reads a document into an existing instance, because other objects refer to the instance.</summary>
    protected void ReadModule(Module module, byte[] document)
    {
        using var reading = BeginReading();
        Serialization.Populate(document.ToByteBuffer(), module, out _);
    }

    ProfileReading BeginReading() => new(time.IsNull ? Timestamp.Maximum : time + longestWait);

    /// <summary>
    /// Serializes a module. Returns <paramref name="stored"/> itself if the document hasn't changed, so that callers
    /// can compare references.
    /// </summary>
    /// <remarks>Reuses a buffer, because this method runs after every action of the player, also for large modules.</remarks>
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
