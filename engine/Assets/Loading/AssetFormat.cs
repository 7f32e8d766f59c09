namespace Engine;

/// <summary>Makes assets out of one kind of content file. A format is known by the ending of its files.</summary>
/// <param name="ending">With the dot.</param>
/// <param name="types">What its files hold: a request for another type leaves them closed.</param>
public abstract class AssetFormat(string ending, params Type[] types)
{
    public string Ending => ending;

    public bool Holds(Type type) => Array.Exists(types, held => held.IsAssignableTo(type));

    /// <summary>What the assets in the file are called, found out without decoding them.</summary>
    public virtual IEnumerable<string> NamesIn(AssetFile file) => [file.Name];

    /// <summary>False for a format whose loads need the main thread, too.</summary>
    public virtual bool ReadsOnWorker => true;

    /// <summary>Called on the main thread. Reads on a worker, unless overridden.</summary>
    public virtual Task<IReadOnlyList<Asset>> LoadAsync(AssetFile file) => Task.Run(() => ReadNow(file));

    internal IReadOnlyList<Asset> ReadNow(AssetFile file)
    {
        using var stream = file.Open();
        return Read(file, stream);
    }

    /// <summary>Called on a worker, where new assets may be filled but nothing else of the engine is touched.</summary>
    protected virtual IReadOnlyList<Asset> Read(AssetFile file, Stream stream) => throw new NotSupportedException();
}
