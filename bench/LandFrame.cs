using BenchmarkDotNet.Attributes;
using Corvane.Gallery;
using Engine;
using Engine.Testing;

namespace Corvane.Bench;

/// <summary>
/// Our own time for a frame of the whole land, with all that grows and lives on it, from as far away as the camera goes: at most
/// 0.5 ms. With another river in each frame: at most 2 ms. A driver that draws nothing stands in for a graphics card.
/// </summary>
[Config(typeof(NothingDrawn)), MemoryDiagnoser]
public class LandFrame
{
    TestApp _app = null!;
    TerrainPage _page = null!;
    int _frame;

    /// <summary>The river changes with each frame.</summary>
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
