using MongoDB.Bson;

namespace Corvane;

// Loads the modules when they are needed, and stores those that have changed.
public sealed partial class ServerProfile
{
    /// <summary>The modules that were marked as changed since the last save, in the order in which they were marked.</summary>
    readonly List<Module> _listChanged = [];

    /// <summary>Documents that are read instead of the stored ones during <see cref="UpdateFromExternalSources"/>. Otherwise null.</summary>
    ProfileData? _externalSource;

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
        status = GetStatusModule();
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

    /// <summary>Restores a module from the given document. The instance stays the same, because other objects refer to it.</summary>
    void Restore(Module module, byte[] document)
    {
        if (WriteModule(module, document) == document)
            return;
        ReadModule(module, document);
        module.Deserialize(SerializeMode.Server);
    }

    /// <summary>Loads or creates a module. If this fails, the module is dropped, because it would otherwise be stored in an incomplete state.</summary>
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

    /// <summary>Fills a new module with its first data, or converts one that was stored in an older format.</summary>
    /// <param name="module">The module.</param>
    /// <param name="document">The document from which the module was read, or null if it is new.</param>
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
