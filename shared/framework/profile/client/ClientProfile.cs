namespace Corvane;

/// <summary>The client's copy of the profile, on which it predicts the results of requests. Only the main thread uses it.</summary>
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

    /// <summary>Whether the server has sent the profile.</summary>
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

    /// <summary>Loads the whole profile from the server's data. If a document can't be read, the profile stays unchanged.</summary>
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

    /// <summary>Applies the server's changes to the modules. If one document can't be read, all modules stay unchanged.</summary>
    public void ApplyClientPatch(ProfileData? patch)
    {
        if (patch == null || !initialized)
            return;
        BeginChange();
        var modules = PopulateModules(patch);
        // Includes documents of modules that this build doesn't have, so that the profile contains the same as the server's.
        foreach (var (name, document) in patch.Data!)
            source[name] = document;
        foreach (var module in modules)
            module.Deserialize(SerializeMode.ClientUpdate);
        foreach (var module in modules)
            module.NotifyChanges();
        Module.ProfileChanged();
    }

    /// <summary>
    /// Runs a request on this profile and returns the response that the server should give. If the request fails, its
    /// changes are undone.
    /// </summary>
    /// <param name="request">The request, which must already be marked as executed offline.</param>
    /// <param name="message">The message that contains the request. This method sets its <see cref="SharedMessage.PostHash"/>.</param>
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

    /// <summary>Starts recording which modules change during a predicted request.</summary>
    public void BeginCaptureForClientChanges()
    {
        BeginChange();
        foreach (var module in activeModules.Values)
            module.markedAsDirty = false;
    }

    /// <summary>
    /// Returns the documents of the modules that changed since <see cref="BeginCaptureForClientChanges"/>, and stores
    /// them in the profile.
    /// </summary>
    public ProfileData EndCaptureForClientChanges()
    {
        // Serialize all modules before storing any. If one fails, all stored documents are still the old ones, from which the modules are restored.
        var written = new List<(string name, byte[] document)>();
        foreach (var module in activeModules.Values)
        {
            if (!module.markedAsDirty)
                continue;
            byte[]? stored = source[module.name];
            byte[] document = WriteModule(module, stored);
            // If nothing has changed, WriteModule returns the stored array itself, so it is enough to compare the references.
            if (document != stored)
                written.Add((module.name, document));
        }

        var patch = new ProfileData { Id = source.Id, Hash = source.Hash, Data = new() };
        foreach (var (name, document) in written)
            source[name] = patch[name] = document;
        return patch;
    }

    /// <summary>
    /// Restores all modules that changed since <see cref="BeginCaptureForClientChanges"/>. Called when a predicted
    /// request fails.
    /// </summary>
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

    /// <summary>Returns the names of modules that need validation because this build stores them differently than the server. Null if there are none.</summary>
    /// <remarks>Only the first call after a login returns the names.</remarks>
    public List<string>? GetModulesThatNeedServerValidation()
    {
        var modules = _modulesNeedServerValidation;
        _modulesNeedServerValidation = null;
        return modules;
    }

    /// <summary>Reads all modules. Each is added to the active modules before the next is read, because later modules may need it.</summary>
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

    /// <summary>Restores a module from its stored document. The instance stays the same, because other objects refer to it.</summary>
    void RestoreModule(Module module)
    {
        ReadModule(module, source[module.name]!);
        module.Deserialize(SerializeMode.ClientUpdate);
    }
}
