namespace Corvane;

// Converts modules to documents and back. Requests change the modules, which are objects such as the inventory. The document of a module is the BSON data that
// is stored and sent to clients.
public abstract partial class Profile
{
    /// <summary>The longest waiting time in the game.</summary>
    protected static readonly Duration LongestWait = Duration.Days(60);

    /// <summary>How far ahead of the profile's time the times in a document may be. See <see cref="BeginReading"/>.</summary>
    /// <remarks>A server sets this to zero while it repairs a profile that was used with a wrong clock.</remarks>
    protected Duration acceptedWait { get; set; } = LongestWait;

    /// <summary>Returns the documents of all modules, including changes that aren't saved yet.</summary>
    public ProfileData DumpProfile()
    {
        var dump = new ProfileData { Id = source.Id, Hash = source.Hash, Version = source.Version, Data = new() };
        foreach (var module in activeModules.Values)
            dump[module.name] = WriteModule(module);
        // Modules that aren't loaded can't have changed, so their stored documents are up to date.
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

    /// <summary>Makes the current thread correct what it deserializes, until the result is disposed. Otherwise, old profiles couldn't be read.</summary>
    /// <remarks>
    /// References to records that the game no longer has are read as null. Times that are further ahead than <see cref="acceptedWait"/> were stored while the
    /// clock was wrong, so the current time replaces them. Deadlines, such as the end of an event, stay. So do all times until the profile has a time itself.
    /// </remarks>
    ProfileReading BeginReading() => new(latest: time.IsNull ? Timestamp.Maximum : time + acceptedWait);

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
}
