namespace Engine;

/// <summary>Loads assets from one kind of file. The extension of a file decides which format loads it.</summary>
/// <param name="ending">The file extension, including the dot.</param>
/// <param name="types">The types of assets in these files. If another type is requested, the files aren't loaded.</param>
public abstract class AssetFormat(string ending, params Type[] types)
{
    public string Ending => ending;

    public bool Holds(Type type) => Array.Exists(types, held => held.IsAssignableTo(type));

    /// <summary>Returns the names by which a pack finds a file, such as those of the sprites in an atlas. Doesn't decode the assets.</summary>
    public virtual IEnumerable<string> NamesIn(AssetFile file) => [file.Name];

    /// <summary>Whether files load without the main thread. If not, <see cref="AssetPack.LoadNow"/> can't load them, because it blocks that thread.</summary>
    public virtual bool ReadsOnWorker => true;

    /// <summary>Loads all assets of a file. Called on the main thread. By default, this calls <see cref="Read"/> on a worker thread.</summary>
    public virtual Task<IReadOnlyList<Asset>> LoadAsync(AssetFile file) => Task.Run(() => ReadNow(file));

    internal IReadOnlyList<Asset> ReadNow(AssetFile file)
    {
        using var stream = file.Open();
        return Read(file, stream);
    }

    /// <summary>Reads all assets of a file. Mostly runs on a worker thread, so an override may only create and fill new assets.</summary>
    protected virtual IReadOnlyList<Asset> Read(AssetFile file, Stream stream) => throw new NotSupportedException();
}
