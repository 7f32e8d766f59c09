namespace Corvane;

// Saves the modules that have changed, or undoes their changes.
public sealed partial class ServerProfile
{
    /// <summary>The modules that were marked as changed since the last save, in the order in which they were marked.</summary>
    readonly List<Module> _listChanged = [];

    public override void MarkAsDirty(Module module)
    {
        if (module.markedAsDirty)
            return;
        module.markedAsDirty = true;
        _listChanged.Add(module);
    }

    public bool Dirty<T>() where T : Module => activeModules.TryGetValue(typeof(T), out var module) && module.markedAsDirty;

    /// <summary>Writes the changed modules into the profile's data, which the host then stores, and returns their documents.</summary>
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

    public override void DoOrUndo(Action part)
    {
        // Contains every module: the first activation has created those that the profile didn't have yet.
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
        // WriteModule returns the given array itself if the module is unchanged.
        if (WriteModule(module, document) == document)
            return;
        ReadModule(module, document);
        module.Deserialize(SerializeMode.Server);
    }
}
