namespace Corvane;

// Reads modules from their documents, which are stored and sent to clients, and writes them back.
public abstract partial class Profile
{
    /// <summary>The longest waiting time in the game.</summary>
    protected static readonly Duration LongestWait = Duration.Days(60);

    /// <summary>How far ahead stored times may be. When later ones are read, the current time replaces them, except for deadlines.</summary>
    protected Duration acceptedWait { get; set; } = LongestWait;

    /// <summary>Returns all documents of the profile, including the unsaved changes of the active modules.</summary>
    public ProfileData DumpProfile()
    {
        var dump = new ProfileData { Id = source.Id, Hash = source.Hash, Version = source.Version, Data = new() };
        foreach (var module in activeModules.Values)
            dump[module.name] = WriteModule(module);
        foreach (var (name, document) in source.Data!)
            if (!dump.Data.ContainsKey(name))
                dump[name] = document;
        return dump;
    }

    /// <summary>Creates a module without data, for a profile that has no document for it.</summary>
    protected static Module CreateModule(Type type) => (Module)Activator.CreateInstance(type, nonPublic: true)!;

    /// <summary>Creates a module from its document.</summary>
    protected Module ReadModule(Type type, byte[] document)
    {
        using var reading = BeginReading();
        return (Module)Serialization.Deserialize(document.ToByteBuffer(), type)!;
    }

    /// <summary>Reads a document into an existing module, to which other objects may refer.</summary>
    protected void ReadModule(Module module, byte[] document)
    {
        using var reading = BeginReading();
        Serialization.Populate(document.ToByteBuffer(), module, out _);
    }

    /// <summary>Returns the document of a module. If it equals the stored one, returns that array itself, so that callers can compare references.</summary>
    /// <param name="module">The module.</param>
    /// <param name="stored">The document that is stored at the moment, or null to always get a new array.</param>
    protected static byte[] WriteModule(Module module, byte[]? stored = null)
    {
        // Reuses a buffer, because this method runs after every action of the player, also for large modules.
        var buffer = Temp.Get<MemoryStream>();
        buffer.SetLength(0);
        Serialization.SerializeToStream(buffer, module);
        var written = buffer.GetBuffer().AsSpan(0, (int)buffer.Length);
        byte[] document = stored != null && written.SequenceEqual(stored) ? stored : written.ToArray();
        Temp.Return(buffer);
        return document;
    }

    /// <summary>Starts to correct what this thread reads, until the result is disposed.</summary>
    ProfileReading BeginReading() => new(time.IsNull ? Timestamp.Maximum : time + acceptedWait);
}
