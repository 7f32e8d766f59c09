using Engine.Testing;

// The test classes run one after another, because only one app can run at a time.
[assembly: CollectionBehavior(MaxParallelThreads = 1)]

namespace Corvane.Gallery.Tests;

/// <summary>The app in which <see cref="PageTests"/> opens all pages. Its window is small, because each pixel costs time without a graphics card.</summary>
/// <remarks>Only one test class can use this fixture, because <see cref="SampleGame"/> starts only once in a process.</remarks>
public sealed class OpenGallery : IDisposable
{
    public const int Width = 960, Height = 540;

    public OpenGallery() => App.Await(Content.LoadAsync());

    public TestApp App { get; } = TestApp.Start(new() { WindowSize = new(Width, Height), TemplateAssemblies = Content.Templates });

    public void Dispose()
    {
        // The server of the sample game has files open, and Windows deletes no folder with open files.
        App.Await(LocalServerControllerBinding.StopLocalServer());
        App.Dispose();
    }
}
