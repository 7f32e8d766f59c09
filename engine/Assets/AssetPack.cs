namespace Engine;

/// <summary>The assets of one folder or file. Each is loaded when it is first requested, and disposed together with the pack.</summary>
public sealed class AssetPack : IDisposable
{
    readonly Dictionary<string, List<PackFile>> _byName = [];
    readonly List<PackFile> _files = [];

    internal AssetPack(AssetStore store, IAssetSource source, IReadOnlyList<AssetFormat> formats)
    {
        Store = store;
        Source = source;
        foreach (string path in source.Names)
            if (formats.FirstOrDefault(format => path.EndsWith(format.Ending, StringComparison.OrdinalIgnoreCase)) is { } format)
                Add(new PackFile(new(this, path, path[..^format.Ending.Length]), format));
    }

    internal AssetStore Store { get; }

    internal IAssetSource Source { get; }

    internal bool IsClosed { get; private set; }

    /// <summary>Loads all assets of the pack.</summary>
    /// <param name="progress">Gets the share of files that are loaded, from 0 to 1.</param>
    public async Task LoadAllAsync(IProgress<float>? progress = null)
    {
        int done = 0;
        await Task.WhenAll(_files.Select(Load));

        async Task Load(PackFile file)
        {
            await file.LoadAsync();
            progress?.Report(++done / (float)_files.Count);
        }
    }

    public void Dispose()
    {
        if (IsClosed)
            return;
        IsClosed = true;
        Store.Remove(this);
        foreach (var file in _files)
            file.Dispose();
    }

    public bool Has(string name) => FilesOf(name) != null;

    /// <summary>Loads an asset by its name. Returns null if the pack doesn't contain it.</summary>
    public async Task<T?> TryLoadAsync<T>(string name) where T : Asset
    {
        if (FilesOf(name) is not { } files)
            return null;
        foreach (var file in files)
        {
            if (!file.Format.Holds(typeof(T)))
                continue;
            await file.LoadAsync();
            if (Find<T>(file, name) is { } asset)
                return asset;
        }
        return null;
    }

    /// <summary>Returns an asset. If it isn't loaded yet, this blocks the thread until it is, so use it only for small files.</summary>
    /// <returns>The asset, or null if the pack doesn't contain it.</returns>
    public T? LoadNow<T>(string name) where T : Asset
    {
        if (FilesOf(name) is { } files)
            foreach (var file in files)
            {
                if (!file.Format.Holds(typeof(T)))
                    continue;
                file.LoadNow();
                if (Find<T>(file, name) is { } asset)
                    return asset;
            }
        return null;
    }

    /// <summary>Returns an asset that is already loaded, otherwise null.</summary>
    public T? Find<T>(string name) where T : Asset
    {
        if (FilesOf(name) is { } files)
            foreach (var file in files)
                if (Find<T>(file, name) is { } asset)
                    return asset;
        return null;
    }

    static T? Find<T>(PackFile file, string name) where T : Asset
    {
        for (int i = 0; i < file.Assets.Count; i++)
            if (file.Assets[i] is T asset && asset.Name == name)
                return asset;
        return null;
    }

    /// <summary>Returns the files that may contain an asset of this name, or null if there are none.</summary>
    /// <remarks>A clip of a model has a name like <c>model/clip</c> and is in the file of the model.</remarks>
    List<PackFile>? FilesOf(string name)
    {
        if (_byName.TryGetValue(name, out var files))
            return files;
        int slash = name.LastIndexOf('/');
        return slash < 0 ? null : _byName.GetValueOrDefault(name[..slash]);
    }

    void Add(PackFile file)
    {
        _files.Add(file);
        foreach (string name in file.ReadNames())
        {
            if (!_byName.TryGetValue(name, out var files))
                _byName[name] = files = [];
            files.Add(file);
        }
    }
}
