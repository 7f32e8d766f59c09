namespace Corvane;

// Loads the whole profile at login. The server sends each module as a BSON document.
public sealed partial class ClientProfile
{
    /// <summary>The names that <see cref="GetModulesThatNeedServerValidation"/> will return. Null if there are none.</summary>
    List<string>? _modulesNeedServerValidation;

    /// <summary>Loads the whole profile from the server's data. If a document can't be read, the profile stays unchanged.</summary>
    /// <remarks>Invalid values in a document aren't errors, because the modules repair them.</remarks>
    public void LoadFromServer(ProfileData data)
    {
        Logger.Current.Log("LOAD PROFILE DATA: " + data.Hash);
        ReadAllModules(data);
        initialized = true;
        source.Id = data.Id;
        // Everything that follows counts as one change, so that subscribers to several modules are called only once.
        BeginChange();
        foreach (var module in activeModules.Values)
        {
            byte[] document = data[module.name]!;
            source[module.name] = document;
            CheckFormat(module, document); // Must come before Deserialize, which may change the module.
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

    /// <summary>Notes the module for <see cref="GetModulesThatNeedServerValidation"/> if this build would write its document differently.</summary>
    void CheckFormat(Module module, byte[] document)
    {
        byte[] rewritten = WriteModule(module, document);
        if (BsonExtensions.BsonDataEquals(document, rewritten))
            return;
        (_modulesNeedServerValidation ??= []).Add(module.name);
        Logger.Current.Log($"Server validation is required for module {module.name}\nServer data: {document.ToDebugString()}"
            + $"\nData after validation: {rewritten.ToDebugString()}");
    }

    /// <summary>Returns the modules that the server should repair, because this build would store them differently. Null if there are none.</summary>
    /// <remarks>Also clears the list, so only the first call after <see cref="LoadFromServer"/> returns their names.</remarks>
    public List<string>? GetModulesThatNeedServerValidation()
    {
        var modules = _modulesNeedServerValidation;
        _modulesNeedServerValidation = null;
        return modules;
    }
}
