/*
 * Asks the screen controller to unload screens in different states, and checks its answer and
 * whether the old instance is destroyed. A screen goes only when it is loaded, closed and
 * unlocked, and an open screen keeps the others of its scene loaded too. The last test swaps in a
 * fake bundle provider to see which bundles go with a scene.
 */
namespace Corvane.Client.Tests;

/// <summary>Tests which screens are unloaded when memory runs low.</summary>
public sealed class ScreenUnloadingTests : ScreenTests
{
    public override void Dispose()
    {
        // The season and the provider are static and would leak into later tests. They are reset
        // before the base class ends the app.
        LeftPopup.Season.IsWinter = false;
        Bundler.activeProvider = null;
        base.Dispose();
    }

    [Fact]
    public void OnlyUnusedScreensAreUnloaded()
    {
        var popup = Show<BluePopup>();
        Assert.False(TryUnload<BluePopup>());
        // This screen hasn't been loaded.
        Assert.False(TryUnload<RedPopup>());
        App.Await(Screens.PopScreen(popup));
        // Closing isn't enough: while the lock is held, the closed popup must stay. The lock ends
        // before the next attempt, which succeeds.
        using (popup.Lock())
            Assert.False(TryUnload<BluePopup>());
        Assert.False(TryUnload<Hud>());

        // A screen that is requested while it is being unloaded is created again.
        var unloading = Screens.TryUnloadScreen(typeof(BluePopup));
        var next = Screens.Show<BluePopup>();
        Assert.NotSame(popup, App.Await(next));
        Assert.True(App.Await(unloading));
        Assert.True(popup.IsDestroyed);
    }

    [Fact]
    public void ScreensOfOneSceneAreLoadedAndUnloadedTogether()
    {
        var right = App.Await(Screens.GetScreen<RightPopup>());
        var left = Show<LeftPopup>();
        Assert.Same(right.Object.Scene, left.Object.Scene);
        // RightPopup was loaded but never opened. It is still refused, because LeftPopup is open
        // in the same scene.
        Assert.False(TryUnload<RightPopup>());
        App.Await(Screens.PopScreen(left));
        Assert.True(TryUnload<RightPopup>());
        Assert.True(left.IsDestroyed);
    }

    [Fact]
    public void BundleOfASeasonalSceneIsUnloadedWithItsScreen()
    {
        // Opens the usual version first, because the other one must replace it.
        App.Await(Screens.PopScreen(Show<LeftPopup>()));
        Assert.True(TryUnload<LeftPopup>());

        LeftPopup.Season.IsWinter = true;
        var winter = Show<LeftPopup>();
        Assert.Equal("Winter", winter.Object.Name);
        App.Await(Screens.PopScreen(winter));
        // The fake comes in only after the winter scene has loaded, since its LoadScene throws.
        var bundles = new FakeBundles();
        Bundler.activeProvider = bundles;
        Assert.True(TryUnload<LeftPopup>());
        Assert.Equal(["Winter"], bundles.Unloaded);
    }

    bool TryUnload<T>() where T : UIScreen => App.Await(Screens.TryUnloadScreen(typeof(T)));

    /// <summary>Contains no bundles, and records which ones the game unloads.</summary>
    sealed class FakeBundles : BundlerProvider
    {
        public List<string> Unloaded { get; } = [];

        public override bool Initialized => true;

        public override void Dispose() { }
        public override Task Initialize() => Task.CompletedTask;
        public override Task<T?> Load<T>(string guid, bool loadPreloaded, bool assetFromCache, LabeledLog? log) where T : class => Task.FromResult<T?>(null);
        public override Task<Scene> LoadScene(string guid, SceneMode mode, LabeledLog? log) => throw new NotSupportedException();
        public override T? GetManifest<T>(string name) where T : class => null;

        public override int UnloadBundles(IEnumerable<string> guids)
        {
            // Collects the ids over all calls, so the test also notices a bundle that is unloaded
            // twice or needlessly.
            Unloaded.AddRange(guids);
            return 0;
        }

        protected override bool Contains(string guid) => false;
        protected override Task<Bundle?> FindBundle(string guid) => Task.FromResult<Bundle?>(null);
    }
}
