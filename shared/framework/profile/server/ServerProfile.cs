using MongoDB.Bson;

namespace Corvane;

/// <summary>
/// The authoritative profile of one player, on a server. It changes the host's stored data directly, and handles
/// one message at a time.
/// </summary>
/// <remarks>
/// A request that fails leaves incomplete changes. After any error, the host must drop the profile and load the
/// stored one again.
/// </remarks>
public sealed class ServerProfile : Profile, IPlayerContext
{
    public const string LogScopeProfileId = "profile_id";

    /// <summary>How far the clock can be set back without consequences.</summary>
    /// <remarks>After a larger step, the next login ends all waiting times, because they would take too long.</remarks>
    public static readonly Duration ClockTolerance = Duration.Minutes(10);

    /// <summary>The modules that were marked as changed since the last save, in the order in which they were marked.</summary>
    readonly List<Module> _listChanged = [];

    readonly Queue<Func<Task>> _afterProfileSaved = [];
    readonly List<IServerEvent> _serverEvents = [];

    /// <summary>
    /// Documents that are read instead of the stored ones during <see cref="UpdateFromExternalSources"/>. Otherwise
    /// null.
    /// </summary>
    ProfileData? _externalSource;

    Timestamp _profileCurrentTime;
    string? _requestTransactionId;
    bool _inited;

    public ServerProfile(ProfileData source)
    {
        this.source = source;
        InitializeExtenders<IServerExtender>();
    }

    public override string? id => source.Id;

    public string? version => source.Version?.Value;

    public override string? hash
    {
        get => source.Hash;
        set => source.Hash = value;
    }

    public override Timestamp time => _profileCurrentTime;

    public Timestamp realTime => status?.GetRealtime() ?? GameTime.realtime;

    /// <summary>The profile's status module, or null before the first call of <see cref="Activated"/>.</summary>
    public IStatusModule? status { get; private set; }

    /// <summary>Receives the analytics events after each save.</summary>
    public IStatisticEventReceiver? EventReceiver { get; set; }

    /// <summary>Whether actions from <see cref="AddAfterProfileSaved"/> are waiting for the profile to be stored.</summary>
    public bool NeedForceUpdate { get; private set; }

    public string? SessionId { get; set; }

    public bool online { get; set; }

    /// <summary>The server events since the last save.</summary>
    public IReadOnlyList<IServerEvent> Events => _serverEvents;

    /// <summary>The id in analytics events about items and currencies that the player gains or spends.</summary>
    /// <remarks>Each command has a new id, which <see cref="SetTransactionId"/> can replace.</remarks>
    public string TransactionId => _requestTransactionId ??= UniqueId.NewUuid();

    public int GetGameTime() => time.value;

    public void SetTransactionId(string value) => _requestTransactionId = value;

    public override Module GetModule(Type? type, bool readOnly)
    {
        ArgumentNullException.ThrowIfNull(type);
        if (!activeModules.TryGetValue(type, out var module))
            module = LoadModule(type);
        if (!readOnly)
            MarkAsDirty(module);
        return module;
    }

    public override void MarkAsDirty(Module module)
    {
        if (module.markedAsDirty)
            return;
        module.markedAsDirty = true;
        _listChanged.Add(module);
    }

    public bool Dirty<T>() where T : Module => activeModules.TryGetValue(typeof(T), out var module) && module.markedAsDirty;

    public override void DispatchServerEvent<T>(T data)
    {
        _serverEvents.Add(data);
        if (data is IAnalyticsEvent analytics)
            analytics.OnDispatch(this);
        base.DispatchServerEvent(data);
    }

    public void ClearEvents() => _serverEvents.Clear();

    /// <summary>Adds an action that runs when the host calls <see cref="OnProfileSaved"/>, after it has stored the profile.</summary>
    public void AddAfterProfileSaved(Func<Task> action)
    {
        _afterProfileSaved.Enqueue(action);
        NeedForceUpdate = true;
    }

    /// <summary>Creates an independent copy of the profile with the same state, for commands that only read.</summary>
    public ServerProfile Copy() => new(DumpProfile()) { online = online };

    /// <summary>Prepares the profile for a command. The first call also updates old modules and creates missing ones.</summary>
    public void Activated(Timestamp requestTime)
    {
        _requestTransactionId = null;
        status ??= (IStatusModule)GetModule("Status", readOnly: false);
        EventReceiver ??= SharedLogicCore.Instance?.ServiceLocator?.Resolve<IStatisticEventReceiver>();
        status.ValidateTime(ref _profileCurrentTime, requestTime);
        if (_inited)
            return;
        if (status.latestTime - time > ClockTolerance)
            EndAllWaits();
        UpdateStoredModules(status);
        ReadyExtenders();
        _inited = true;
    }

    /// <summary>Replaces the modules for which <paramref name="patch"/> contains a document.</summary>
    public void UpdateFromExternalSources(ProfileData? patch)
    {
        if (patch == null)
            return;
        List<Type> types = [];
        foreach (string name in patch.Data!.Keys)
        {
            if (Module.GetModuleType(name) is not { } type)
                continue;
            Unload(type);
            types.Add(type);
        }
        _externalSource = patch;
        try
        {
            foreach (var type in types)
                GetModule(type, readOnly: false);
        }
        finally
        {
            _externalSource = null;
        }
        status = (IStatusModule)GetModule("Status", readOnly: false);
    }

    /// <summary>Stores the changed modules in the profile, and returns their documents.</summary>
    /// <param name="newHash">The id of the profile's new state.</param>
    public ProfileData SaveChanged(string newHash)
    {
        // Serialize all modules before storing any: if one fails, the stored documents must stay unchanged.
        var written = _listChanged.ConvertAll(module => (module, document: WriteModule(module, source[module.name])));

        hash = newHash;
        var patch = new ProfileData
        {
            Id = source.Id,
            Hash = newHash,
            Version = source.Version,
            IsCheater = source.IsCheater,
            Data = new(),
        };
        foreach (var (module, document) in written)
        {
            module.markedAsDirty = false;
            // If nothing has changed, WriteModule has returned the stored array itself, so it is enough to compare the references.
            if (document == source[module.name])
                continue;
            source[module.name] = document;
            patch[module.name] = document;
        }
        _listChanged.Clear();
        return patch;
    }

    public Task<string?> GetId() => Task.FromResult(id);

    public Task<string?> GetName() => throw new NotImplementedException();

    public Task<SharedLogicResult> Handle(SharedMessage message, int seed) => new ServerCommandHandler(this).Handle(message, seed);

    public Task<SharedLogicResult> OnDisconnected() => new ServerCommandHandler(this).HandleDisconnect();

    public Task OnSessionActivated()
    {
        online = true;
        return Task.CompletedTask;
    }

    public Task OnSessionDeactivated()
    {
        online = false;
        return OnProfileSaved();
    }

    public async Task OnProfileSaved()
    {
        using var scope = Logger.Current.BeginScope(LogScopeProfileId, id);
        while (_afterProfileSaved.TryDequeue(out var action))
            await action();
        EventReceiver?.Flush();
        NeedForceUpdate = false;
    }

    public override void DoOrUndo(Action part)
    {
        var before = DumpProfile();
        int events = _serverEvents.Count;
        try
        {
            part();
        }
        catch
        {
            _serverEvents.RemoveRange(events, _serverEvents.Count - events);
            // Restores all modules, because an observer that failed may have changed its module without marking it.
            foreach (var module in activeModules.Values.ToArray())
                Restore(module, before[module.name]!);
            throw;
        }
    }

    /// <summary>Sends the analytics events of the request, and calls every <see cref="IProfileSaveHandler"/>.</summary>
    internal async Task AfterProfileSaveHandler()
    {
        IAnalyticsEvent[] events = [.. _serverEvents.OfType<IAnalyticsEvent>()];
        foreach (var analytics in events)
            analytics.OnInvalidate(this);
        EventReceiver?.AddEvents(events);
        foreach (var handler in SaveHandlers())
            await handler.OnAfterProfileSave(this);
    }

    internal async Task FailedProfileSaveHandler()
    {
        foreach (var handler in SaveHandlers())
            await handler.OnFailedProfileSave();
    }

    /// <summary>Does nothing, because the profile holds no resources.</summary>
    public void Dispose() { }

    IProfileSaveHandler[] SaveHandlers() =>
        [.. Extenders<IProfileSaveHandler>(), .. activeModules.Values.OfType<IProfileSaveHandler>()];

    /// <summary>Restores a module from the given document. The instance stays the same, because other objects refer to it.</summary>
    void Restore(Module module, byte[] document)
    {
        if (WriteModule(module, document) == document)
            return;
        ReadModule(module, document);
        module.Deserialize(SerializeMode.Server);
    }

    /// <summary>Creates missing modules, updates outdated ones, and loads those marked with <see cref="InitModuleAttribute"/>.</summary>
    /// <remarks>If another build loaded the profile last, loads all modules, so that the next save stores them in the format of this build.</remarks>
    void UpdateStoredModules(IStatusModule statusModule)
    {
        int pipelineId = SharedLogicCore.Instance?.Version?.PipelineId ?? 0;
        bool sameBuild = statusModule.serverVersion == pipelineId;
        foreach (var (name, type, _) in Module.prioritiesModule)
            if (!sameBuild || ReflectionInitialization.NeedInitModule(type) || !IsCurrent(source[name], type))
                GetModule(type, readOnly: false);
        if (!sameBuild)
            statusModule.serverVersion = pipelineId;
        foreach (string name in source.Data!.Keys.Where(name => !Module.ModuleExists(name)).ToArray())
            source.Data.Remove(name);
    }

    /// <summary>Ends all waiting times of the player, such as for construction.</summary>
    /// <remarks>Called if the profile's last saved time is in the future, so that the remaining times can't be calculated.</remarks>
    void EndAllWaits()
    {
        Logger.Current.LogWarning($"The clock was ahead until {status!.latestTime}, so everything that the player waits for ends now");
        var usual = longestWait;
        // Reading a module corrects all times that lie further in the future than the longest wait. With zero, these are all times after now.
        longestWait = Duration.Zero;
        foreach (var (_, type, _) in Module.prioritiesModule)
        {
            Unload(type);
            GetModule(type, readOnly: false);
        }
        // Start times in the future have thereby become the current time. What began then must count as finished, so it gets a start time long ago.
        foreach (var module in activeModules.Values.OfType<IStoresStartTimes>())
            module.CorrectStartTimes(start => start == time ? time - usual : start);
        status = (IStatusModule)GetModule("Status", readOnly: false);
        longestWait = usual;
    }

    static bool IsCurrent(byte[]? document, Type type) =>
        document != null
        && new RawBsonDocument(document).GetValue("v", 0).ToInt32() == ReflectionInitialization.GetModuleVersion(type);

    /// <summary>
    /// Loads or creates a module. If this fails, the module is dropped, because it would otherwise be stored in an
    /// incomplete state.
    /// </summary>
    Module LoadModule(Type type)
    {
        string name = Module.GetModuleName(type);
        byte[]? document = _externalSource?[name] ?? source[name];
        var module = document == null ? CreateModule(type) : ReadModule(type, document);

        // The module must be active before its hooks run, because they may look it up.
        activeModules[type] = module;
        try
        {
            PrepareModule(module, document);
        }
        catch
        {
            Unload(type);
            throw;
        }
        return module;
    }

    static void PrepareModule(Module module, byte[]? document)
    {
        int version = ReflectionInitialization.GetModuleVersion(module.GetType());
        if (document == null)
        {
            module.v = version;
            module.ServerCreate();
        }
        else if (module.v != version)
        {
            module.Deserialize(SerializeMode.BeforeMigration);
            module.Migrate(version, new RawBsonDocument(document));
        }
        module.Deserialize(SerializeMode.Server);
    }

    void Unload(Type type)
    {
        if (!activeModules.TryGetValue(type, out var module))
            return;
        activeModules.Remove(type);
        _listChanged.Remove(module);
    }
}
