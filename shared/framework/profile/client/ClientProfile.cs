namespace Corvane;

/// <summary>
/// The client's copy of the profile, on which it predicts what the server will answer. It belongs to the main thread,
/// and to one connection.
/// </summary>
public sealed partial class ClientProfile : Profile
{
    readonly ClientClock _clock;
    List<string>? _modulesNeedServerValidation;

    public ClientProfile() : this(new()) { }

    internal ClientProfile(ClientClock clock)
    {
        _clock = clock;
        InitializeExtenders<IClientExtender>();
    }

    /// <summary>The whole profile has arrived from the server.</summary>
    public bool initialized { get; private set; }

    public override string? id => source.Id;

    public override Timestamp time => _clock.Time;

    public override string? hash
    {
        get => source.Hash;
        set => source.Hash = value;
    }

    public override Module GetModule(Type? type, bool readOnly)
    {
        if (type == null || !activeModules.TryGetValue(type, out var module))
            throw new InvalidOperationException($"Module of type {type?.FullName} does not exists on the server");
        if (!readOnly)
            MarkAsDirty(module);
        return module;
    }

    public override bool HasModule(Type type) => activeModules.ContainsKey(type);

    /// <summary>Takes over the whole profile as the server sent it. If it can't be read, the profile stays as it was.</summary>
    public void LoadFromServer(ProfileData data)
    {
        Logger.Current.Log("LOAD PROFILE DATA: " + data.Hash);
        ReadAllModules(data);
        initialized = true;
        source.Id = data.Id;
        BeginChange();
        foreach (var module in activeModules.Values)
        {
            byte[] document = data[module.name]!;
            source[module.name] = document;
            ValidateModule(module, document);
            module.Deserialize(SerializeMode.ClientFull);
        }
        ReadyExtenders();
        foreach (var module in activeModules.Values)
            module.NotifyChanges();
        Logger.Current.Log("Profile loaded from server");
    }

    /// <summary>Takes over the modules that a request changed on the server. If one can't be read, none is.</summary>
    public void ApplyClientPatch(ProfileData? patch)
    {
        if (patch == null || !initialized)
            return;
        BeginChange();
        var modules = PopulateModules(patch);
        foreach (var (name, document) in patch.Data!)
            source[name] = document;
        foreach (var module in modules)
            module.Deserialize(SerializeMode.ClientUpdate);
        foreach (var module in modules)
            module.NotifyChanges();
        Module.ProfileChanged();
    }

    /// <summary>
    /// Runs a request here as the server will run it, and returns the answer that the server should give. If the request
    /// fails, nothing of it stays.
    /// </summary>
    /// <param name="request">It counts as executed offline already.</param>
    /// <param name="message">Gets the name of the state that the request leads to, which the server adopts.</param>
    public SharedMessage Predict(RequestBase request, SharedMessage message)
    {
        string? hashBefore = hash;
        message.PostHash = UniqueId.NewHash();
        var reply = new SharedMessage { Id = message.Id, GameSessionTime = message.GameSessionTime };
        BeginCaptureForClientChanges();
        try
        {
            request.PerformOffline(message, reply);
            reply.ProfileData = EndCaptureForClientChanges();
        }
        catch
        {
            RevertCapturedChanges();
            hash = hashBefore;
            throw;
        }
        reply.PreHash = message.PreHash;
        reply.PostHash = message.PostHash;
        foreach (string name in reply.ProfileData.Data!.Keys)
            GetModule(name, readOnly: true).NotifyChanges();
        return reply;
    }

    /// <summary>Starts to record which modules a predicted request changes.</summary>
    public void BeginCaptureForClientChanges()
    {
        BeginChange();
        foreach (var module in activeModules.Values)
            module.markedAsDirty = false;
    }

    /// <summary>The modules that changed since the capture began, byte for byte as the server finds them.</summary>
    public ProfileData EndCaptureForClientChanges()
    {
        // If one module can't be written, all are taken back to what the source holds.
        var written = new List<(string name, byte[] document)>();
        foreach (var module in activeModules.Values)
            if (module.markedAsDirty && source[module.name] is var stored && WriteModule(module, stored) is var document && document != stored)
                written.Add((module.name, document));

        var patch = new ProfileData { Id = source.Id, Hash = source.Hash, Data = new() };
        foreach (var (name, document) in written)
            source[name] = patch[name] = document;
        return patch;
    }

    /// <summary>Takes back what a predicted request did before it failed.</summary>
    public void RevertCapturedChanges()
    {
        foreach (var module in activeModules.Values)
            if (module.markedAsDirty)
                RestoreModule(module);
    }

    /// <inheritdoc cref="ClientClock.SyncWithServerTime"/>
    public void SyncWithServerTime(Timestamp currentServerTime, bool force, bool frozen) =>
        _clock.SyncWithServerTime(currentServerTime, force, frozen);

    /// <inheritdoc cref="ClientClock.UpdateCurrentFrameTime"/>
    public bool UpdateCurrentFrameTime() => _clock.UpdateCurrentFrameTime();

    /// <summary>Names, once, the modules that the client would store in another form than the server did.</summary>
    public List<string>? GetModulesThatNeedServerValidation()
    {
        var modules = _modulesNeedServerValidation;
        _modulesNeedServerValidation = null;
        return modules;
    }

    /// <summary>Reading a module may need those before it, so they become active one by one.</summary>
    void ReadAllModules(ProfileData data)
    {
        var before = activeModules.ToArray();
        try
        {
            foreach (var (name, type, _) in Module.prioritiesModule)
                activeModules[type] = ReadModule(type, data[name] ?? throw new InvalidDataException($"The profile has no module {name}"));
        }
        catch
        {
            activeModules.Clear();
            foreach (var (type, module) in before)
                activeModules.Add(type, module);
            throw;
        }
    }

    void ValidateModule(Module module, byte[] document)
    {
        byte[] rewritten = WriteModule(module, document);
        if (BsonExtensions.BsonDataEquals(document, rewritten))
            return;
        (_modulesNeedServerValidation ??= []).Add(module.name);
        Logger.Current.Log($"Server validation is required for module {module.name}\nServer data: {document.ToDebugString()}"
            + $"\nData after validation: {rewritten.ToDebugString()}");
    }

    List<Module> PopulateModules(ProfileData patch)
    {
        List<Module> modules = [];
        try
        {
            foreach (var (name, document) in patch.Data!)
            {
                if (Module.GetModuleType(name) is not { } type || !activeModules.TryGetValue(type, out var module))
                {
                    Logger.Current.LogWarning($"Module {name} not exists but appears in patch");
                    continue;
                }
                modules.Add(module);
                ReadModule(module, document);
            }
        }
        catch
        {
            modules.ForEach(RestoreModule);
            throw;
        }
        return modules;
    }

    /// <summary>Reads the last good state of a module again, into the object that everybody holds.</summary>
    void RestoreModule(Module module)
    {
        ReadModule(module, source[module.name]!);
        module.Deserialize(SerializeMode.ClientUpdate);
    }
}
