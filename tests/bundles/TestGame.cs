namespace Corvane.Bundles.Tests;

/// <summary>A test app with a small content build.</summary>
sealed class TestGame : IDisposable
{
    readonly string _content = Directory.CreateTempSubdirectory("bundles-test-").FullName;

    /// <param name="build">The build that is installed with the game. Null to install no bundles at all.</param>
    /// <param name="without">The bundles of the build that aren't installed.</param>
    public TestGame(TestBuild? build = null, params BundlerAssetList.Entry[] without)
    {
        build?.Ship(_content, without);
        App = TestApp.Start(new() { Draws = false, ContentFolder = _content, TemplateAssemblies = [typeof(TestGame).Assembly] });
    }

    public TestApp App { get; }

    public string StreamingFolder => Path.Combine(_content, "b~");

    /// <summary>Creates a provider for the installed bundles. It has no server from which it could download others.</summary>
    public static BundlerProviderRegular CreateOfflineProvider() => new(deviceProvider: null, manifestHash: null, externalPaths: null);

    public string Text(string guid) => App.Await(Bundler.Load<Note>(guid))!.text;

    public void Dispose()
    {
        App.Dispose();
        Directory.Delete(_content, recursive: true);
    }
}
