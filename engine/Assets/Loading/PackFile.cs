namespace Engine;

/// <summary>A file of a pack, with the assets that were loaded from it. Simultaneous requests share one load.</summary>
sealed class PackFile(AssetFile file, AssetFormat format)
{
    Task? _load;
    Task<IReadOnlyList<Asset>>? _reading;

    public AssetFormat Format => format;

    /// <summary>The assets in the file. Empty until the file is loaded.</summary>
    public IReadOnlyList<Asset> Assets { get; private set; } = [];

    public IEnumerable<string> ReadNames() => format.NamesIn(file);

    public Task LoadAsync()
    {
        // Repeats a load that failed, because the file may have been repaired or downloaded since then.
        if (_load == null || _load.IsFaulted)
            _load = file.Pack.Store.Loads.Track(Load());
        return _load;
    }

    public void LoadNow()
    {
        if (Assets.Count > 0)
            return;
        if (!format.ReadsOnWorker)
            throw new AssetException(file.Path, "files of this kind can only be loaded asynchronously.");
        try
        {
            // If a load is already running, waits for it. This can't cause a deadlock, because files of this format are read without the main thread.
            Assets = _reading is { IsCompleted: false } ? _reading.GetAwaiter().GetResult() : format.ReadNow(file);
        }
        catch (Exception exception) when (exception is not AssetException)
        {
            throw new AssetException(file.Path, exception.Message, exception);
        }
    }

    public void Dispose()
    {
        foreach (var asset in Assets)
            asset.Dispose();
        Assets = [];
    }

    async Task Load()
    {
        if (Assets.Count > 0)
            return;
        IReadOnlyList<Asset> assets;
        try
        {
            assets = await (_reading = format.LoadAsync(file));
        }
        catch (Exception exception) when (exception is not AssetException)
        {
            throw new AssetException(file.Path, exception.Message, exception);
        }
        Assets = assets;
        if (!file.Pack.IsClosed)
            return;
        Dispose();
        throw new AssetException(file.Path, "its pack was closed while it was loading.");
    }
}
