using Engine.Testing;

// Only one app runs at a time, and each belongs to the thread that started it.
[assembly: CollectionBehavior(MaxParallelThreads = 1)]

namespace Corvane.Gallery.Tests;

/// <summary>One app for all pages. Software drawing pays for every pixel, so its window is small.</summary>
public sealed class OpenGallery : IDisposable
{
    public const int Width = 960, Height = 540;

    public OpenGallery() => App.Await(Content.LoadAsync());

    public TestApp App { get; } = TestApp.Start(new() { WindowSize = new(Width, Height), TemplateAssemblies = Content.Templates });

    public void Dispose() => App.Dispose();
}
