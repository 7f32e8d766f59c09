using MongoDB.Bson;

namespace Corvane;

/// <summary>
/// The authoritative profile of one player on the server side. It works on the very document that its host stores.
/// The host lets one message end before it hands over the next.
/// </summary>
/// <remarks>
/// A request that fails leaves its half-done changes behind: a host drops the profile after any error and reads the
/// stored document again.
/// </remarks>
public sealed class ServerProfile : Profile, IPlayerContext
{
    public const string LogScopeProfileId = "profile_id";

    /// <summary>Clocks are set right by a little all the time.</summary>
    public static readonly Duration ClockTolerance = Duration.Minutes(10);

    /// <summary>The modules that were marked since the last save, in that order.</summary>
    readonly List<Module> _listChanged = [];

    readonly Queue<Func<Task>> _afterProfileSaved = [];
    readonly List<IServerEvent> _serverEvents = [];

    /// <summary>Documents that stand in for the stored ones while modules are replaced from outside.</summary>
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

    /// <summary>None until the first message.</summary>
    public IStatusModule? status { get; private set; }

    /// <summary>Where the analytics events go after a save.</summary>
    public IStatisticEventReceiver? EventReceiver { get; set; }

    /// <summary>Work waits until the profile is stored.</summary>
    public bool NeedForceUpdate { get; private set; }

    public string? SessionId { get; set; }

    public bool online { get; set; }

    /// <summary>The events since the last save.</summary>
    public IReadOnlyList<IServerEvent> Events => _serverEvents;

    /// <summary>Names the running transaction for analytics.</summary>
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

    /// <summary>Runs an action once the profile is stored.</summary>
    public void AddAfterProfileSaved(Func<Task> action)
    {
        _afterProfileSaved.Enqueue(action);
        NeedForceUpdate = true;
    }

    /// <summary>A profile of its own with the same state, for commands that only read.</summary>
    public ServerProfile Copy() => new(DumpProfile()) { online = online };

    /// <summary>Prepares the profile for a command. The first time, it brings the stored modules up to date.</summary>
    public void Activated(Timestamp requestTime)
    {
        status ??= (IStatusModule)GetModule("Status", readOnly: false);
        EventReceiver ??= SharedLogicCore.Instance?.ServiceLocator?.Resolve<IStatisticEventReceiver>();
        status.ValidateTime(ref _profileCurrentTime, requestTime);
        if (_inited)
            return;
        if (status.latestTime - time > ClockTolerance)
            EndWrongWaits();
        UpdateStoredModules(status);
        ReadyExtenders();
        _inited = true;
    }

    /// <summary>Takes over modules whose documents were changed outside of a request.</summary>
    public void UpdateFromExternalSources(ProfileData? patch)
    {
        if (patch == null)
            return;
        List<Type> types = [];
        foreach (string name in patch.Data!.Keys)
        {
            if (Module.GetModuleType(name) is not { } type)
                continue;
            Forget(type);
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

    /// <summary>Brings the stored document up to date and returns what changed in it.</summary>
    public ProfileData SaveChanged(string newHash)
    {
        // If one module can't be written, the stored document must stay as it was.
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

    /// <summary>Does a part of a request that must be done whole or not at all. If it fails, the request can go on as if nothing had happened.</summary>
    public void DoOrUndo(Action part)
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
            // An observer that failed may have changed its module without marking it.
            foreach (var module in activeModules.Values.ToArray())
                Restore(module, before[module.name]!);
            throw;
        }
    }

    /// <summary>Sends the events of the request out and tells the modules that the request is over.</summary>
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

    /// <summary>Nothing to release: the host only lets go of the profile.</summary>
    public void Dispose() { }

    IProfileSaveHandler[] SaveHandlers() =>
        [.. Extenders<IProfileSaveHandler>(), .. activeModules.Values.OfType<IProfileSaveHandler>()];

    /// <summary>Everybody keeps the object that they hold.</summary>
    void Restore(Module module, byte[] document)
    {
        if (WriteModule(module, document) == document)
            return;
        ReadModule(module, document);
        module.Deserialize(SerializeMode.Server);
    }

    /// <summary>
    /// A new build loads every module, so that the next save rewrites what it stores differently. The same build loads
    /// only what is missing, old or marked.
    /// </summary>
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

    /// <summary>The clock was ahead, and so is all that was begun meanwhile: nobody knows any more how long it really takes.</summary>
    void EndWrongWaits()
    {
        Logger.Current.LogWarning($"The clock was ahead until {status!.latestTime}, so whatever the player waits for counts as over");
        var usual = longestWait;
        longestWait = Duration.Zero;
        foreach (var (_, type, _) in Module.prioritiesModule)
        {
            Forget(type);
            GetModule(type, readOnly: false);
        }
        foreach (var module in activeModules.Values.OfType<IKeepsBeginnings>())
            module.CorrectBeginnings(beginning => beginning == time ? time - usual : beginning);
        status = (IStatusModule)GetModule("Status", readOnly: false);
        longestWait = usual;
    }

    static bool IsCurrent(byte[]? document, Type type) =>
        document != null
        && new RawBsonDocument(document).GetValue("v", 0).ToInt32() == ReflectionInitialization.GetModuleVersion(type);

    /// <summary>A module whose hooks fail is not kept: half migrated, it would be stored.</summary>
    Module LoadModule(Type type)
    {
        string name = Module.GetModuleName(type);
        byte[]? document = _externalSource?[name] ?? source[name];
        var module = document == null ? CreateModule(type) : ReadModule(type, document);

        // The hooks, and whatever they call, must find this very object.
        activeModules[type] = module;
        try
        {
            PrepareModule(module, document);
        }
        catch
        {
            Forget(type);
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

    void Forget(Type type)
    {
        if (!activeModules.TryGetValue(type, out var module))
            return;
        activeModules.Remove(type);
        _listChanged.Remove(module);
    }
}
