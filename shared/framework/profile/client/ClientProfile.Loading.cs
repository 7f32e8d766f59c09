namespace Corvane;

// Receives data from the server: the whole profile at login, and later only the documents that have changed.
public sealed partial class ClientProfile
{
    /// <summary>The names of the modules that <see cref="CheckFormat"/> has found. Null if there are none.</summary>
    List<string>? _modulesNeedServerValidation;

    /// <summary>Loads the whole profile from the server's data. If a document can't be read, the profile stays unchanged.</summary>
    /// <remarks>Invalid values in a document aren't errors, because the modules repair them.</remarks>
    public void LoadFromServer(ProfileData data)
    {
        Logger.Current.Log("LOAD PROFILE DATA: " + data.Hash);
        ReadAllModules(data);
        initialized = true;
        source.Id = data.Id;
        BeginChange(); // Subscribers are called only once for everything that follows.
        foreach (var module in activeModules.Values)
        {
            byte[] document = data[module.name]!;
            source[module.name] = document;
            CheckFormat(module, document);
            module.Deserialize(SerializeMode.ClientFull);
        }
        ReadyExtenders();
        foreach (var module in activeModules.Values)
            module.NotifyChanges();
        Logger.Current.Log("Profile loaded from server");
    }

    /// <summary>Replaces the modules with new ones from the server's documents. If one can't be read, brings the previous modules back.</summary>
    void ReadAllModules(ProfileData data)
    {
        var before = activeModules.ToArray();
        try
        {
            // Each module is active before the next is read, because later modules may need it.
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

    /// <summary>Remembers the module for <see cref="GetModulesThatNeedServerValidation"/> if this build would write its document differently.</summary>
    void CheckFormat(Module module, byte[] document)
    {
        byte[] rewritten = WriteModule(module, document);
        if (BsonExtensions.BsonDataEquals(document, rewritten))
            return;
        (_modulesNeedServerValidation ??= []).Add(module.name);
        Logger.Current.Log($"Server validation is required for module {module.name}\nServer data: {document.ToDebugString()}"
            + $"\nData after validation: {rewritten.ToDebugString()}");
    }

    /// <summary>Returns the names of modules that need validation because this build stores them differently than the server. Null if there are none.</summary>
    /// <remarks>Only the first call after a login returns the names.</remarks>
    public List<string>? GetModulesThatNeedServerValidation()
    {
        var modules = _modulesNeedServerValidation;
        _modulesNeedServerValidation = null;
        return modules;
    }

    /// <summary>Applies the server's changes to the modules. If one document can't be read, all modules stay unchanged.</summary>
    /// <param name="patch">The changed documents, or null if there are none. Ignored before the whole profile was loaded.</param>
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

    /// <summary>Reads the changed documents into their modules. If one can't be read, restores all of them.</summary>
    /// <returns>The modules that have changed.</returns>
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
                // Added before it is read, because it must also be restored if only a part of it was read.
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
}
