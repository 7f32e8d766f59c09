/*
 * Runs a small game on bundles that each test describes first: bundles go into the TestBuild, then
 * a TestGame or OnlineGame is created from it, and a provider is started before assets are loaded
 * through the static Bundler. Loading is asynchronous, and App.Await runs it to its end. Leaving
 * out an Await is therefore how a test catches a load while it is still in progress. IsDestroyed
 * shows whether unloading a bundle has removed an asset.
 */
namespace Corvane.Bundles.Tests;

/// <summary>Checks how assets and scenes are loaded from bundles, and what unloading a bundle removes.</summary>
public sealed class BundleLoadingTests
{
    readonly TestBuild _build = new();

    [Fact]
    public void ProviderRefusesToLoadBeforeItsStart()
    {
        _build.Add("letters", "note");
        using var game = new TestGame(_build);
        var provider = TestGame.CreateOfflineProvider();
        // Calls the provider directly, because a load through Bundler would wait for the start
        // instead of failing.
        Assert.Throws<InvalidOperationException>(() => { game.App.Await(provider.Load<Note>("note", loadPreloaded: false, assetFromCache: true, log: null)); });

        game.App.Await(Bundler.Initialize(provider));
        Assert.Equal("note", game.Text("note"));
    }

    [Fact]
    public void LoadsWaitForTheStartAndShareTheirAssets()
    {
        _build.Add("letters", "note");
        using var game = new TestGame(_build);
        // The start isn't awaited yet, so the next two calls meet a provider that isn't ready:
        // Load waits, but TryLoadPreloaded has to answer at once and throws.
        var start = Bundler.Initialize(TestGame.CreateOfflineProvider());
        var early = Bundler.Load<Note>("note");
        Assert.Throws<InvalidOperationException>(() => Bundler.TryLoadPreloaded<Note>("note"));
        game.App.Await(start);
        // Both calls must return the same object, not two copies of the note.
        Assert.Same(game.App.Await(early), Bundler.TryLoadPreloaded<Note>("note"));
    }

    [Fact]
    public void UnknownAssetCantBeLoaded()
    {
        _build.Add("letters", "note");
        using var game = new TestGame(_build);
        game.App.Await(Bundler.Initialize(TestGame.CreateOfflineProvider()));
        Assert.Throws<InvalidOperationException>(() => game.Text("unknownNote"));
    }

    [Fact]
    public void AssetOfAnotherTypeIsNotReturned()
    {
        _build.Add("letters", "note");
        using var game = new TestGame(_build);
        game.App.Await(Bundler.Initialize(TestGame.CreateOfflineProvider()));
        // DataAsset is the base class of all notes.
        Assert.Equal("note", game.App.Await(Bundler.Load<DataAsset>("note"))!.Name);

        // The note is loaded by now. Asking for it as a Sprite gives null, both without and with
        // the cache. The mismatch in the cache is also logged as an error, which the test game
        // throws only when its next frames run.
        Assert.Null(game.App.Await(Bundler.Load<Sprite>("note", assetFromCache: false)));
        Assert.Null(game.App.Await(Bundler.Load<Sprite>("note")));
        Assert.Contains("Asset cache miss Note != Sprite", Assert.Throws<LoggedErrorException>(() => game.App.Frames()).Message);
    }

    [Fact]
    public void BundleThatOthersNeedIsNotUnloaded()
    {
        AddBundlesWithACommonBase();
        using var game = new OnlineGame(_build);
        game.App.Await(game.StartProvider());
        // No bundle is loaded yet, so there is nothing to unload.
        Assert.Equal(0, Bundler.UnloadBundles(["house"]));
        var house = Load(game, "house");
        var tree = Load(game, "tree");
        var common = Load(game, "base");

        // The tree still needs "base", so only the house goes, although both are named.
        Assert.NotEqual(0, Bundler.UnloadBundles(["house", "base"]));
        Assert.True(house.IsDestroyed);
        Assert.False(tree.IsDestroyed);
        Assert.False(common.IsDestroyed);

        // Now no other loaded bundle needs "base", so it can go together with the tree.
        Assert.NotEqual(0, Bundler.UnloadBundles(["tree", "base"]));
        Assert.True(tree.IsDestroyed);
        Assert.True(common.IsDestroyed);
        // An unloaded bundle can be loaded again.
        Assert.Equal("house", game.Game.Text("house"));
    }

    /// <summary>After the bundle "house" is unloaded, the asset that the asset store has found in "base" must still exist.</summary>
    [Fact]
    public void AssetFoundByTheAssetStoreIsNotUnloaded()
    {
        AddBundlesWithACommonBase();
        using var game = new OnlineGame(_build);
        game.App.Await(game.StartProvider());
        Bundler.ServeAssetStore();
        try
        {
            var house = Load(game, "house");
            // The note is requested through the asset store and not through Bundler. Unloading the
            // house ends the other use of "base", so only this request still keeps it.
            var found = game.App.Await(App.Assets.LoadAsync<Note>("base"));
            Assert.NotEqual(0, Bundler.UnloadBundles(["house"]));
            Assert.True(house.IsDestroyed);
            Assert.False(found.IsDestroyed);
        }
        finally
        {
            // Otherwise, the apps of later tests would use it, too.
            AssetStore.Finder = null;
        }
    }

    [Fact]
    public void DownloadedSceneEndsWithItsProvider()
    {
        var hall = _build.AddScene("Hall");
        // The bundle of the scene isn't installed, so the provider has to download it.
        using var game = new OnlineGame(_build, notInstalled: hall);
        game.App.Await(game.StartProvider());
        var scene = game.App.Await(new AssetReferenceScene { guid = "Hall" }.LoadScene(SceneMode.Additive));
        Assert.NotNull(scene.Get<Hall>());

        // If the provider is replaced while the scene's bundle is loading, the scene isn't loaded.
        game.App.Await(game.StartProvider());
        // Not awaited, so that the provider is replaced in the middle of the load.
        var late = Bundler.LoadScene("Hall", SceneMode.Additive);
        game.App.Await(game.StartProvider());
        Assert.ThrowsAny<InvalidOperationException>(() => { game.App.Await(late); });
        // The first scene must be gone as well, although the test never unloads it: it ended with
        // the provider that loaded it.
        Assert.Empty(App.Scenes.Loaded.ToArray());
    }

    /// <summary>Adds the bundles "house" and "tree", which both need the bundle "base". Each contains a note with the same name.</summary>
    void AddBundlesWithACommonBase()
    {
        // The dependencies are indexes of bundles in the order of their addition, so "base" must
        // come first to be number 0.
        _build.Add("base", "base");
        _build.Add("house", "house").dependencies = [0];
        _build.Add("tree", "tree").dependencies = [0];
    }

    /// <summary>
    /// Waits until the note is loaded. Each test that uses this expects the note to exist.
    /// </summary>
    static Note Load(OnlineGame game, string guid) => game.App.Await(Bundler.Load<Note>(guid))!;
}
