namespace Corvane.Bundles.Tests;

/// <summary>An app with a small content build.</summary>
sealed class TestGame : IDisposable
{
    readonly string _content = Directory.CreateTempSubdirectory("bundles-test-").FullName;

    /// <param name="build">What ships with the game. None is no bundles at all.</param>
    /// <param name="without">Bundles of the build that don't ship.</param>
    public TestGame(TestBuild? build = null, params BundlerAssetList.Entry[] without)
    {
        build?.Ship(_content, without);
        App = TestApp.Start(new() { Draws = false, ContentFolder = _content, TemplateAssemblies = [typeof(TestGame).Assembly] });
    }

    public TestApp App { get; }

    public string StreamingFolder => Path.Combine(_content, "b~");

    public string Text(string guid) => App.Await(Bundler.Load<Note>(guid))!.text;

    public void Dispose()
    {
        App.Dispose();
        Directory.Delete(_content, recursive: true);
    }
}
