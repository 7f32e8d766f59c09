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

    /// <summary>Called on the main thread. Reads on a worker, unless overridden.</summary>
    public virtual Task<IReadOnlyList<Asset>> LoadAsync(AssetFile file) => Task.Run(() =>
    {
        using var stream = file.Open();
        return Read(file, stream);
    });

    /// <summary>Called on a worker, where new assets may be filled but nothing else of the engine is touched.</summary>
    protected virtual IReadOnlyList<Asset> Read(AssetFile file, Stream stream) => throw new NotSupportedException();
}
