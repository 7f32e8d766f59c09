namespace Engine;

/// <summary>A file of a pack, with the assets that were loaded from it. Simultaneous requests share one load.</summary>
sealed class PackFile(AssetFile file, AssetFormat format)
{
    readonly AssetReader _reader = new(file, format);
    Task? _load;

    public AssetFormat Format => format;

    /// <summary>The assets in the file. Empty until the file is loaded, and after <see cref="Dispose"/>.</summary>
    public IReadOnlyList<Asset> Assets { get; private set; } = [];

    /// <summary>Whether the file is loaded. Every file contains at least one asset.</summary>
    bool IsLoaded => Assets.Count > 0;

    public IEnumerable<string> ReadNames() => _reader.ReadNames();

    public Task LoadAsync()
    {
        // Repeats a load that failed, because the file may have been repaired or downloaded since then.
        if (_load == null || _load.IsFaulted)
            _load = file.Pack.Store.Loads.Track(Load()); // Track adds the load to the progress of the scenes that are being built.
        return _load;
    }

    /// <summary>Loads the file before returning. If <see cref="LoadAsync"/> is still reading it, waits until it is done and takes the same assets.</summary>
    public void LoadNow()
    {
        if (!IsLoaded)
            Assets = _reader.ReadNow();
    }

    /// <summary>Disposes the assets. Only for closed packs.</summary>
    public void Dispose()
    {
        foreach (var asset in Assets)
            asset.Dispose();
        Assets = [];
    }

    async Task Load()
    {
        if (IsLoaded)
            return;
        Assets = await _reader.ReadAsync();
        if (!file.Pack.IsClosed)
            return;
        // The pack was closed before it could dispose these assets.
        Dispose();
        throw new AssetException(file.Path, "its pack was closed while it was loading.");
    }
}
