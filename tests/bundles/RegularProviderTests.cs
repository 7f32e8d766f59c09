namespace Corvane.Bundles.Tests;

/// <summary>Checks the start of the provider for content that is partly installed with the game, partly in the cache and partly on a server.</summary>
public sealed class RegularProviderTests
{
    readonly TestBuild _build = new();

    [Fact]
    public void StartDownloadsRequiredBundlesThatAreMissingOrDamaged()
    {
        var missing = _build.Add("missing", "missingNote");
        missing.include = true;
        var damaged = _build.Add("damaged", "damagedNote");
        damaged.preload = true;
        var cached = _build.Add("cached", "cachedNote");
        var optional = _build.Add("optional", "optionalNote");
        using var game = new OnlineGame(_build, notInstalled: [missing, damaged, cached, optional]);
        Directory.CreateDirectory(OnlineGame.Cache);
        game.AddToCache(cached);
        // The damaged bundle can still be opened, but its note contains a wrong letter.
        game.AddToCache(damaged, file => file[Array.LastIndexOf(file, (byte)'d')] = (byte)'x');

        game.App.Await(game.StartProvider());

        Assert.Equal(GetFileNames(damaged, missing), game.Server.Requests.Order());
        foreach (string note in (string[])["missingNote", "damagedNote", "cachedNote"])
            Assert.Equal(note, game.Game.Text(note));
        Assert.Equal(2, game.Server.Requests.Count);
    }

    [Fact]
    public void UnneededFilesAreDeletedFromTheCache()
    {
        var installed = _build.Add("installed", "installedNote");
        var cached = _build.Add("cached", "cachedNote");
        using var game = new OnlineGame(_build, notInstalled: cached);
        Directory.CreateDirectory(Path.Combine(OnlineGame.Cache, "folder"));
        game.AddToCache(installed);
        game.AddToCache(cached);
        File.WriteAllText(Path.Combine(OnlineGame.Cache, "old.0123.resource"), "old");

        game.App.Await(game.StartProvider());

        // Loading an installed bundle deletes its copy in the cache.
        Assert.Equal("installedNote", game.Game.Text("installedNote"));
        Assert.Empty(game.Server.Requests);
        var files = Directory.EnumerateFileSystemEntries(OnlineGame.Cache).Select(path => Path.GetFileName(path)!);
        Assert.Equal([.. GetFileNames(cached), "folder"], files.Order());
    }

    [Fact]
    public void ManifestsAreLoadedAtTheStart()
    {
        _build.AddManifest("BundlerCatalog", new BundlerCatalog { references = [new() { name = "first", guid = "letters" }] });
        using var game = new OnlineGame(_build);
        game.App.Await(game.StartProvider());
        Assert.Equal("letters", Bundler.GetManifest<BundlerCatalog>("BundlerCatalog")!.GetGuid("first"));
    }

    /// <param name="extraBytes">The free space, compared with what both missing bundles need.</param>
    /// <param name="isEnough">Whether the start succeeds.</param>
    [Theory]
    [InlineData(0, true), InlineData(-1, false)]
    public void StartFailsWithoutSpaceForAllMissingBundles(int extraBytes, bool isEnough)
    {
        var (first, second) = (_build.Add("first", "note"), _build.Add("second", "otherNote"));
        using var game = new OnlineGame(_build, notInstalled: [first, second]);
        var start = game.StartProvider(new Device((ulong)(first.size + second.size + extraBytes)));
        if (isEnough)
        {
            game.App.Await(start);
            return;
        }
        Assert.Equal(BundleErrorType.NotEnoughSpace, Assert.Throws<BundleIOException>(() => game.App.Await(start)).Type);
        // After the failed start, loading an asset fails with the same error.
        Assert.False(Bundler.activeProvider!.Initialized);
        Assert.Equal(BundleErrorType.NotEnoughSpace, Assert.Throws<BundleIOException>(() => game.Game.Text("note")).Type);
        Assert.Equal(-1, Bundler.GetTotalBytes(["note"]));
    }

    /// <summary>The hash comes from the server and becomes part of a file name. It mustn't lead to another file.</summary>
    [Fact]
    public void ManifestHashThatContainsAPathIsRefused()
    {
        using var game = new OnlineGame(_build);
        string victim = Path.Combine(App.Platform.DataFolder, "settings.resource");
        File.WriteAllText(victim, "mine");
        var provider = new BundlerProviderRegular(null, "x/../../settings", [game.Server.Address]);
        Assert.Throws<ArgumentException>(() => game.App.Await(Bundler.Initialize(provider)));
        Assert.Equal("mine", File.ReadAllText(victim));
        Assert.Empty(game.Server.Requests);
    }

    /// <summary>A virus scanner has deleted the bundle, for example. The game's own list of files still contains it.</summary>
    [Fact]
    public void InstalledBundleThatWasDeletedIsDownloaded()
    {
        var letters = _build.Add("letters", "note");
        using var game = new OnlineGame(_build);
        File.Delete(Path.Combine(game.Game.StreamingFolder, letters.ToString()));
        game.App.Await(game.StartProvider());
        Assert.Equal("note", game.Game.Text("note"));
        Assert.Equal(GetFileNames(letters), game.Server.Requests);
    }

    [Fact]
    public void WithoutServersOnlyInstalledBundlesCanBeLoaded()
    {
        var missing = _build.Add("missing", "missingNote");
        _build.Add("installed", "installedNote");
        using var game = new TestGame(_build, missing);
        game.App.Await(Bundler.Initialize(TestGame.CreateOfflineProvider()));
        Assert.Equal("installedNote", game.Text("installedNote"));
        Assert.Equal(BundleErrorType.NoBundle, Assert.Throws<BundleIOException>(() => game.Text("missingNote")).Type);
    }

    static IEnumerable<string> GetFileNames(params BundlerAssetList.Entry[] bundles) => bundles.Select(bundle => bundle.ToString()).Order();

    /// <summary>A device with limited free space, in bytes.</summary>
    sealed class Device(ulong space) : IDeviceProvider
    {
        public ulong GetAvailableSpace() => space;
    }
}
