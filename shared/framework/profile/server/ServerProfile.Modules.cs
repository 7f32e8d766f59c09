using MongoDB.Bson;

namespace Corvane;

// Loads each module when it is needed: creates it from its document, and converts it if the document has an older format.
public sealed partial class ServerProfile
{
    /// <summary>The documents that replace the stored ones during <see cref="UpdateFromExternalSources"/>. Otherwise null.</summary>
    /// <remarks>This is a field instead of a parameter because a module that is being loaded can load others, for which it must apply, too.</remarks>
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

    /// <summary>Replaces modules with those of another profile, for example when a developer loads a saved one. The next save stores them.</summary>
    /// <param name="patch">The documents of the new modules, or null if there are none. All other modules stay.</param>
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

    /// <summary>Removes a module's instance, so that the module is loaded again when it is next needed. Changes that aren't saved are lost.</summary>
    void Unload(Type type)
    {
        if (!activeModules.TryGetValue(type, out var module))
            return;
        activeModules.Remove(type);
        _listChanged.Remove(module);
    }
}
