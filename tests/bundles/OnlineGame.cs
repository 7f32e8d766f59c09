namespace Corvane.Bundles.Tests;

/// <summary>A test app whose bundles are on a local server. Some of them can also be installed with the game or in the cache.</summary>
sealed class OnlineGame : IDisposable
{
    readonly TestBuild _build;

    /// <param name="build">The complete build.</param>
    /// <param name="notInstalled">The bundles that are only on the server.</param>
    public OnlineGame(TestBuild build, params BundlerAssetList.Entry[] notInstalled)
    {
        _build = build;
        Server = new(build);
        Game = new(build, notInstalled);
    }

    /// <summary>The folder with the downloaded bundles.</summary>
    public static string Cache => Path.Combine(Engine.App.Platform.DataFolder, "b~");

    public ContentStore Server { get; }

    public TestGame Game { get; }

    public TestApp App => Game.App;

    /// <summary>Starts a provider for the build. The task completes when bundles can be loaded.</summary>
    public Task StartProvider(IDeviceProvider? device = null) =>
        Bundler.Initialize(new BundlerProviderRegular(device, _build.Manifest.Hash, [Server.Address]));

    /// <summary>Stores a bundle in the cache, as after a download.</summary>
    /// <param name="bundle">The bundle.</param>
    /// <param name="damage">Changes the content of the file.</param>
    public void AddToCache(BundlerAssetList.Entry bundle, Action<byte[]>? damage = null)
    {
        byte[] file = [.. _build.Files[bundle.ToString()]];
        damage?.Invoke(file);
        File.WriteAllBytes(Path.Combine(Cache, bundle.ToString()), file);
    }

    public void Dispose()
    {
        Game.Dispose();
        Server.Dispose();
    }
}
