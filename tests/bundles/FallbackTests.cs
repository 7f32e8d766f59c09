/*
 * Runs Bundler against bundles that TestGame receives from a TestBuild, without a content server.
 * Each test fills _build first, then calls Start to create the game, and awaits the loads through
 * the game's App. Bundler and AssetStore hold static state, so the tests that set a finder or
 * subscribe to the error event undo it in a finally block. The Hall component at the end is what a
 * loaded "Hall" scene must contain.
 */
namespace Corvane.Bundles.Tests;

/// <summary>Checks how <see cref="Bundler"/> loads content that was installed with the game.</summary>
public sealed class FallbackTests : IDisposable
{
    readonly TestBuild _build = new();
    /// <summary>
    /// Stays null until Start is called, so Dispose also works for a test that fails while it still
    /// fills the build.
    /// </summary>
    TestGame? _game;

    public void Dispose() => _game?.Dispose();

    [Fact]
    public void AssetsScenesAndManifestsLoadFromInstalledBundles()
    {
        _build.Add("letters", "a", "b");
        _build.AddScene("Hall");
        // The two names share the letters "ui" but lie in different folders. LoadAllInFolder("ui")
        // below must return only "a"; a plain prefix comparison would also return "b".
        _build.AddManifest("BundlerCatalog",
            new BundlerCatalog { references = [new() { name = "ui/First", guid = "a" }, new() { name = "uix/Second", guid = "b" }] });
        var game = Start();

        game.App.Await(Bundler.Initialize());
        Assert.Equal("b", game.Text("b"));
        Assert.Throws<InvalidOperationException>(() => game.Text("c"));

        var catalog = Bundler.GetManifest<BundlerCatalog>("BundlerCatalog")!;
        Assert.Equal(["a"], game.App.Await(catalog.LoadAllInFolder<Note>("ui")).Select(note => note!.text));
        Assert.Null(catalog.LoadPreloadedByName<Note>("ui/Third", throwKeyNotFound: false));
        Assert.Throws<KeyNotFoundException>(() => catalog.GetGuid("ui/Third"));
        // The manifest exists but has another type, so the result is null, just as for the unknown
        // name in the next line.
        Assert.Null(Bundler.GetManifest<BundlerAddAssetFlags>("BundlerCatalog"));
        Assert.Null(Bundler.GetManifest<BundlerCatalog>("Other"));

        var scene = game.App.Await(Bundler.LoadScene("Hall", SceneMode.Additive));
        Assert.NotNull(scene.Get<Hall>());
    }

    [Fact]
    public void LoadedSceneIsReusedAndCanReplaceOthers()
    {
        _build.AddScene("Hall");
        var game = Start();
        game.App.Await(Bundler.Initialize());
        App.Scenes.Create("Other");

        var first = Bundler.LoadScene("Hall", SceneMode.Additive);
        // The first load hasn't been awaited yet, so both callers must share one task. The same
        // task is returned again after it has completed.
        Assert.Same(first, Bundler.LoadScene("Hall", SceneMode.Additive));
        var scene = game.App.Await(first);
        Assert.Same(first, Bundler.LoadScene("Hall", SceneMode.Additive));
        Assert.Equal(1, Bundler.GetSceneLoadingProgress("Hall"));

        // Unloading the scene ends the reuse: the next load must create a new scene. Single mode
        // also removes "Other", which leaves one loaded scene.
        game.App.Await(scene.UnloadAsync());
        var second = game.App.Await(Bundler.LoadScene("Hall", SceneMode.Single));
        Assert.NotSame(scene, second);
        Assert.Equal([second], App.Scenes.Loaded.ToArray());
    }

    [Fact]
    public void AssetStoreOfTheEngineFindsAssetsInBundles()
    {
        _build.Add("letters", "a");
        var game = Start();
        Bundler.ServeAssetStore();
        try
        {
            Assert.True(App.Assets.Has("a"));
            Assert.False(App.Assets.Has("z"));
            // The asset "a" is a note. Asking for it as a sprite gives null, whereas the unknown
            // guid "z" makes the engine's store throw.
            Assert.Null(game.App.Await(Bundler.Load<Sprite>("a")));
            Assert.Equal("z", Assert.Throws<AssetException>(() => { game.App.Await(App.Assets.LoadAsync<Sprite>("z")); }).Message[..1]);
        }
        finally
        {
            // The finder is static and would otherwise still serve this test's bundles to later
            // tests.
            AssetStore.Finder = null;
        }
    }

    [Fact]
    public void NewProviderUnloadsEverythingOfTheOldOne()
    {
        _build.Add("letters", "a");
        _build.AddScene("Hall");
        _build.AddManifest("BundlerCatalog", new BundlerCatalog());
        var game = Start();
        // Before a provider is initialized, the size is unknown and reported as -1, which differs
        // from 0 for nothing to load.
        Assert.Equal(-1, Bundler.GetTotalBytes(["a"]));
        game.App.Await(Bundler.Initialize());
        var first = Bundler.activeProvider!;
        var note = game.App.Await(Bundler.Load<Note>("a"));
        var scene = game.App.Await(Bundler.LoadScene("Hall", SceneMode.Additive));
        bool isGone = false;
        Bundler.GetManifest<BundlerCatalog>("BundlerCatalog")!.Disposed += () => isGone = true;

        // A second call without a new provider keeps the current one.
        Assert.True(Bundler.Initialize().IsCompletedSuccessfully);
        Assert.Same(first, Bundler.activeProvider);
        Assert.False(isGone);

        // Passing a provider replaces the current one, even with the same content. The manifest is
        // disposed, the scene unloaded, and the note loaded again as a new object.
        game.App.Await(Bundler.Initialize(new BundlerProviderFallback()));
        Assert.NotSame(first, Bundler.activeProvider);
        Assert.True(isGone);
        Assert.False(scene.IsLoaded);
        Assert.NotSame(note, game.App.Await(Bundler.Load<Note>("a")));
    }

    /// <summary>Virus scanners briefly lock files, mostly right after they were unpacked.</summary>
    [Fact]
    public async Task LockedBundlesDelayTheStart()
    {
        _build.Add("letters", "a");
        var game = Start();
        // FileShare.None makes every other attempt to open these files fail until the task below
        // closes them after 150 ms. Initialize must outlast that time instead of failing at the
        // first attempt.
        var locks = Directory.GetFiles(game.StreamingFolder).Select(file => new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.None)).ToList();
        var scan = Task.Run(async () =>
        {
            await Task.Delay(150);
            locks.ForEach(file => file.Dispose());
        });

        game.App.Await(Bundler.Initialize());
        Assert.Equal("a", game.Text("a"));
        await scan;
    }

    [Fact]
    public void MissingContentIsReportedAsACriticalError()
    {
        var game = Start(ships: false);
        var told = new List<Exception>();
        Bundler.OnCriticalError += told.Add;
        try
        {
            // The error must reach both the caller, through the awaited task, and the event, which
            // is raised exactly once.
            Assert.Contains("no manifestHash file", Assert.Throws<BundleIOException>(() => game.App.Await(Bundler.Initialize())).Message);
            Assert.Single(told);
        }
        finally
        {
            Bundler.OnCriticalError -= told.Add;
        }
    }

    TestGame Start(bool ships = true) => _game = new(ships ? _build : null);
}

/// <summary>
/// Can be created in two ways: directly as "Hall", or as "LateHall", which takes until the next
/// frame. That delay lets a test destroy the parent while the object is still being created.
/// </summary>
[Template("Hall")]
sealed class Hall : Component
{
    [Template("LateHall")]
    static async Task<Hall> BuildLate()
    {
        await Wait.NextFrame;
        return new();
    }
}
