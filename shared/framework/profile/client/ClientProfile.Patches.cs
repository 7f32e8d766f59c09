namespace Corvane;

// Updates the loaded profile. Most replies of the server contain only the documents of the modules that have changed.
public sealed partial class ClientProfile
{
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
