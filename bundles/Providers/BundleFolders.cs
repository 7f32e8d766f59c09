namespace Corvane;

/// <summary>The two folders with bundles: the one that came with the game, and the cache for downloads in the player's data folder.</summary>
sealed class BundleFolders
{
    HashSet<string> _streamingFiles = [];

    public string StreamingFolder { get; } = BundlerUtils.StreamingFolder;

    public string CacheFolder { get; } = Path.Combine(App.Platform.DataFolder, BundlerUtils.FolderName) + "/";

    /// <summary>Creates the cache folder and reads which bundles came with the game. If the list of these bundles can't be read, none are used.</summary>
    public void Open()
    {
        Directory.CreateDirectory(CacheFolder);
        try
        {
            _streamingFiles = [.. GetStreamingFile("files").Split('\n')];
            if (Bundler.verboseLog)
                Log.Info($"Bundles in build ({_streamingFiles.Count}):\n{string.Join('\n', _streamingFiles)}");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException and not FileInUseException)
        {
            Log.Exception(exception);
        }
    }

    /// <summary>Returns the text of a file that came with the game.</summary>
    public string GetStreamingFile(string name)
    {
        string path = StreamingFolder + name;
        return File.Exists(path) ? SafeFile.WhenFree(() => File.ReadAllText(path)) : throw new IOException($"Unable to load {path}");
    }

    public bool IsFileInBuild(BundlerAssetList.Entry entry) => _streamingFiles.Contains(entry.ToString());

    public bool IsFileInCache(BundlerAssetList.Entry entry) => File.Exists(GetCachePath(entry));

    public string GetStreamingPath(BundlerAssetList.Entry entry) => StreamingFolder + entry;

    public string GetCachePath(BundlerAssetList.Entry entry) => CacheFolder + entry;

    /// <summary>Returns a different path in the cache folder at each call, because an aborted download may still write to its file.</summary>
    public string GetDownloadPath(BundlerAssetList.Entry entry) => $"{CacheFolder}{entry}.{Guid.NewGuid():N}.new";

    public Task<bool> IsCachedFileValid(BundlerAssetList.Entry entry) => IsValid(GetCachePath(entry), entry);

    public async Task<bool> IsValid(string path, BundlerAssetList.Entry entry)
    {
        await using var stream = await Task.Run(() => SafeFile.WhenFree(() => File.OpenRead(path)));
        return await BundlerUtils.CompareStreamHashAsync(stream, entry.hash);
    }

    public Task MoveToCache(string path, BundlerAssetList.Entry entry) => Task.Run(() => SafeFile.Move(path, GetCachePath(entry)));

    public Task DeleteFromCache(BundlerAssetList.Entry entry) =>
        IsFileInCache(entry) ? Task.Run(() => SafeFile.Delete(GetCachePath(entry))) : Task.CompletedTask;

    /// <summary>Deletes all files in the cache that the asset list doesn't contain, including unfinished downloads.</summary>
    /// <param name="assets">The asset list.</param>
    /// <param name="manifest">The bundle that contains the asset list itself, which is also kept.</param>
    public void PurgeCache(BundlerAssetList assets, BundlerAssetList.Entry manifest)
    {
        var kept = assets.GetReachableFileNames();
        kept.Add(manifest.ToString());
        foreach (string path in Directory.EnumerateFiles(CacheFolder))
            if (!kept.Contains(Path.GetFileName(path)))
                SafeFile.Delete(path);
    }
}
