namespace Corvane.Bundles.Tests;

/// <summary>Tests content that is partly installed with the game, partly in the cache and partly on a server.</summary>
public sealed class RegularProviderTests : IDisposable
{
    readonly TestBuild _build = new();
    TestGame? _game;
    ContentStore? _store;

    sealed class Device(ulong space) : IDeviceProvider
    {
        public ulong GetAvailableSpace() => space;
    }

    static string Cache => Path.Combine(App.Platform.DataFolder, "b~");

    public void Dispose()
    {
        _game?.Dispose();
        _store?.Dispose();
    }

    [Fact]
    public void StartDownloadsRequiredBundlesAndCleansTheCache()
    {
        var shipped = _build.Add("shipped", "s");
        var cached = _build.Add("cached", "c");
        var damaged = _build.Add("damaged", "d");
        var include = _build.Add("include", "i");
        var later = _build.Add("later", "l");
        (damaged.preload, include.include) = (true, true);
        _build.AddManifest("BundlerCatalog", new BundlerCatalog { references = [new() { name = "first", guid = "s" }] });
        var app = Start([cached, damaged, include, later]);

        Directory.CreateDirectory(Path.Combine(Cache, "kept"));
        Put(shipped);
        Put(cached);
        // The damaged bundle can still be opened, but one of its letters is wrong.
        Put(damaged, file => file[Array.LastIndexOf(file, (byte)'d')] = (byte)'x');
        File.WriteAllText(Path.Combine(Cache, "old.0123.resource"), "old");
        app.Await(Initialize());

        Assert.Equal(new[] { damaged, include }.Select(entry => entry.ToString()).Order(), _store!.Requests.Order());
        Assert.Equal("s", Bundler.GetManifest<BundlerCatalog>("BundlerCatalog")!.GetGuid("first"));
        Assert.Equal(["c", "i", "d"], new[] { "c", "i", "d" }.Select(_game!.Text));
        // The installed bundle is loaded without a further request to the server. Its unneeded copy in the cache is then deleted.
        Assert.Equal("s", _game.Text("s"));
        Assert.Equal(2, _store.Requests.Count);
        Assert.Equal(
            new[] { cached, damaged, include }.Select(entry => entry.ToString()).Append("kept").Order(),
            Directory.EnumerateFileSystemEntries(Cache).Select(Path.GetFileName).Order()!);
    }

    [Theory]
    [InlineData(0, true), InlineData(-1, false)]
    public void StartFailsWithoutSpaceForAllMissingBundles(int more, bool fits)
    {
        var (a, b) = (_build.Add("a", "a"), _build.Add("b", "b"));
        var app = Start([a, b]);
        var start = Initialize(new Device((ulong)(a.size + b.size + more)));
        if (fits)
        {
            app.Await(start);
            return;
        }
        Assert.Equal(BundleErrorType.NotEnoughSpace, Assert.Throws<BundleIOException>(() => app.Await(start)).Type);
        // After the failed start, loading an asset fails with the same error.
        Assert.False(Bundler.activeProvider!.Initialized);
        Assert.Equal(BundleErrorType.NotEnoughSpace, Assert.Throws<BundleIOException>(() => _game!.Text("a")).Type);
        Assert.Equal(-1, Bundler.GetTotalBytes(["a"]));
    }

    /// <summary>The hash comes from the server and becomes part of a file name. It mustn't lead to another file.</summary>
    [Fact]
    public void ManifestHashThatContainsAPathIsRefused()
    {
        var app = Start();
        string victim = Path.Combine(App.Platform.DataFolder, "settings.resource");
        File.WriteAllText(victim, "mine");
        Assert.Throws<ArgumentException>(() => app.Await(Bundler.Initialize(new BundlerProviderRegular(null, "x/../../settings", [_store!.Address]))));
        Assert.Equal("mine", File.ReadAllText(victim));
        Assert.Empty(_store!.Requests);
    }

    /// <summary>A virus scanner has deleted the bundle, for example. The game's own list of files still contains it.</summary>
    [Fact]
    public void InstalledBundleThatWasDeletedIsDownloaded()
    {
        var letters = _build.Add("letters", "a");
        var app = Start();
        File.Delete(Path.Combine(_game!.StreamingFolder, letters.ToString()));
        app.Await(Initialize());
        Assert.Equal("a", _game.Text("a"));
        Assert.Equal([letters.ToString()], _store!.Requests);
    }

    [Fact]
    public void WithoutServersOnlyInstalledBundlesCanBeLoaded()
    {
        var missing = _build.Add("missing", "m");
        _build.Add("shipped", "s");
        var app = Start([missing]);
        app.Await(Bundler.Initialize(new BundlerProviderRegular(null, null, null)));
        Assert.Equal("s", _game!.Text("s"));
        Assert.Equal(BundleErrorType.NoBundle, Assert.Throws<BundleIOException>(() => _game.Text("m")).Type);
    }

    [Fact]
    public void LoadsWaitForTheStartAndShareTheirAssets()
    {
        _build.Add("letters", "a");
        var app = Start();
        var provider = new BundlerProviderRegular(null, null, null);
        Assert.Throws<InvalidOperationException>(() => { app.Await(provider.Load<Note>("a", loadPreloaded: false, assetFromCache: true, null)); });
        var start = Bundler.Initialize(provider);
        var early = Bundler.Load<Note>("a");
        Assert.Throws<InvalidOperationException>(() => Bundler.TryLoadPreloaded<Note>("a"));
        app.Await(start);
        Assert.Same(app.Await(early), Bundler.TryLoadPreloaded<Note>("a"));
        Assert.Equal("a", app.Await(Bundler.Load<DataAsset>("a"))!.Name);

        // If an asset has another type than the requested one, the result is null.
        Assert.Null(app.Await(Bundler.Load<Sprite>("a", assetFromCache: false)));
        Assert.Null(app.Await(Bundler.Load<Sprite>("a")));
        Assert.Contains("Asset cache miss Note != Sprite", Assert.Throws<LoggedErrorException>(() => app.Frames()).Message);
        Assert.Throws<InvalidOperationException>(() => _game!.Text("z"));
    }

    [Fact]
    public void BundleThatOthersNeedIsNotUnloaded()
    {
        _build.Add("base", "base");
        _build.Add("house", "house").dependencies = [0];
        _build.Add("tree", "tree").dependencies = [0];
        var app = Start();
        app.Await(Initialize());
        Assert.Equal(0, Bundler.UnloadBundles(["house"]));
        var notes = new[] { "house", "tree", "base" }.Select(guid => app.Await(Bundler.Load<Note>(guid))!).ToArray();

        Assert.NotEqual(0, Bundler.UnloadBundles(["house", "base"]));
        Assert.Equal([true, false, false], notes.Select(note => note.IsDestroyed));
        Assert.NotEqual(0, Bundler.UnloadBundles(["tree", "base"]));
        Assert.Equal([true, true, true], notes.Select(note => note.IsDestroyed));
        Assert.Equal("house", _game!.Text("house"));
    }

    /// <summary>The bundle "house" depends on "base". After "house" is unloaded, the asset that the asset store has found in "base" must still exist.</summary>
    [Fact]
    public void AssetFoundByTheAssetStoreIsNotUnloaded()
    {
        _build.Add("base", "base");
        _build.Add("house", "house").dependencies = [0];
        var app = Start();
        app.Await(Initialize());
        Bundler.ServeAssetStore();
        try
        {
            var house = app.Await(Bundler.Load<Note>("house"))!;
            var found = app.Await(App.Assets.LoadAsync<Note>("base"));
            Assert.NotEqual(0, Bundler.UnloadBundles(["house"]));
            Assert.Equal((true, false), (house.IsDestroyed, found.IsDestroyed));
        }
        finally
        {
            AssetStore.Finder = null;
        }
    }

    [Fact]
    public void DownloadedSceneEndsWithItsProvider()
    {
        var hall = _build.AddScene("Hall");
        var app = Start([hall]);
        app.Await(Initialize());
        var scene = app.Await(new AssetReferenceScene { guid = "Hall" }.LoadScene(SceneMode.Additive));
        Assert.NotNull(scene.Get<Hall>());

        // If the provider is replaced while the scene's bundle is loading, the scene isn't loaded.
        app.Await(Initialize());
        var late = Bundler.LoadScene("Hall", SceneMode.Additive);
        app.Await(Initialize());
        Assert.ThrowsAny<InvalidOperationException>(() => { app.Await(late); });
        Assert.Empty(App.Scenes.Loaded.ToArray());
    }

    /// <param name="without">The bundles that aren't installed with the game.</param>
    TestApp Start(params BundlerAssetList.Entry[] without)
    {
        _store = new(_build);
        return (_game = new(_build, without)).App;
    }

    Task Initialize(IDeviceProvider? device = null) => Bundler.Initialize(new BundlerProviderRegular(device, _build.Manifest.Hash, [_store!.Address]));

    /// <summary>Stores a bundle in the cache, as after a download.</summary>
    void Put(BundlerAssetList.Entry entry, Action<byte[]>? damage = null)
    {
        byte[] file = [.. _build.Files[entry.ToString()]];
        damage?.Invoke(file);
        File.WriteAllBytes(Path.Combine(Cache, entry.ToString()), file);
    }
}
