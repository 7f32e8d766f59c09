using BenchmarkDotNet.Attributes;
using Corvane.Gallery;
using Engine;
using Engine.Testing;

namespace Corvane.Bench;

/// <summary>Measures the CPU time of a frame that shows the land with its plants and animals, in the widest view that players can have.</summary>
/// <remarks>The limit is 0.5 ms, or 2 ms if the water level of the river changes.</remarks>
[Config(typeof(NothingDrawn)), MemoryDiagnoser]
public class LandFrame
{
    TestApp _app = null!;
    TerrainPage _page = null!;
    int _frame;

    /// <summary>Whether the water level of the river changes in each frame.</summary>
    [Params(false, true)]
    public bool Changes { get; set; }

    [GlobalSetup]
    public void Open()
    {
        _app = TestApp.Start(new() { WindowSize = new(1920, 1080), TemplateAssemblies = Content.Templates });
        _app.Await(Content.LoadAsync());
        App.Graphics.Shadows = App.Graphics.Smooth = true;
        _page = _app.Await(App.Scenes.LoadAsync("Gallery/Land/From far away")).Get<TerrainPage>()!;
        _app.Frames(10);
        Console.WriteLine($"// {_app.LastFrame}");
    }

    [GlobalCleanup]
    public void Close() => _app.Dispose();

    [Benchmark]
    public void Frame()
    {
        if (Changes)
            _page.ShowRiver(isLow: _frame++ % 2 == 0);
        _app.Frames();
    }
}
