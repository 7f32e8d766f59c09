/*
 * Checks that two loading packs which share bundle "b" download it only once, and that a pack can
 * be measured and unloaded as a unit.
 */
namespace Corvane.Bundles.Tests;

public sealed class LoadingPackTests : IDisposable
{
    readonly TestBuild _build = new();
    TestGame? _game;

    public void Dispose() => _game?.Dispose();

    /// <summary>A loading pack names the assets of a feature, such as an event. The game downloads their bundles together when it starts.</summary>
    [Fact]
    public void LoadingPackDownloadsAndUnloadsItsBundles()
    {
        var (a, b, c) = (_build.Add("a", "a"), _build.Add("b", "b"), _build.Add("c", "c"));
        using var store = new ContentStore(_build);
        // Leaves all three bundles out of the installation, so they must come from the server.
        _game = new(_build, a, b, c);
        _game.App.Await(Bundler.Initialize(new BundlerProviderRegular(null, null, [store.Address])));
        ILoadingPack first = new BundlerLoadingPack { guids = ["a", "b"] }, second = new BundlerLoadingPack { guids = ["b"] };
        Assert.Equal(a.size + b.size, first.GetTotalBytes());
        Assert.Equal(a.size + b.size, first.GetLoadingBytesRemaining());

        _game.App.Await(new[] { first, second }.Prefetch(new LabeledLog("Event")));
        // "b" is in both packs but requested once, and "c" is in neither and never requested.
        Assert.Equal(new[] { a, b }.Select(entry => entry.ToString()), store.Requests.Order());
        Assert.Equal(0, first.GetLoadingBytesRemaining());
        Assert.NotEqual(0, first.Unload());
        // The first call has already unloaded the bundles, so nothing remains to count.
        Assert.Equal(0, first.Unload());
    }
}
