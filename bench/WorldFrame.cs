using BenchmarkDotNet.Attributes;
using Corvane.Gallery;
using Engine;
using Engine.Testing;

namespace Corvane.Bench;

/// <summary>Measures the CPU time of a frame of the gallery's world page, with shadows and antialiasing.</summary>
[Config(typeof(NothingDrawn)), MemoryDiagnoser]
public class WorldFrame
{
    static readonly string[] Models = ["cow", "citizen1", "hen", "citizen4", "miniCar1"];

    readonly List<SceneObject> _crowd = [];
    TestApp _app = null!;
    int _frame;

    /// <summary>The number of moving models. 560 is several times as many as there are people, animals and cars on the game's largest map.</summary>
    [Params(0, 560)]
    public int Moving { get; set; }

    [GlobalSetup]
    public void Open()
    {
        _app = TestApp.Start(new() { WindowSize = new(1920, 1080), TemplateAssemblies = [typeof(WorldPage).Assembly] });
        _app.Await(Content.LoadAsync());
        App.Graphics.Shadows = App.Graphics.Smooth = true;
        var scene = _app.Await(App.Scenes.LoadAsync("Gallery/World"));
        for (int i = 0; i < Moving; i++)
        {
            var model = _app.Await(App.Assets.BuildAsync(Models[i % Models.Length]));
            model.Scale = new(.5f);
            model.Add(new RenderGroup());
            _crowd.Add(scene.Add(model));
        }
        _app.Frames(10);
        Console.WriteLine($"// {_app.LastFrame}");
    }

    [GlobalCleanup]
    public void Close() => _app.Dispose();

    [Benchmark]
    public void Frame()
    {
        _frame++;
        for (int i = 0; i < _crowd.Count; i++)
        {
            _crowd[i].Position = new(i % 28 - 14, MathF.Abs(MathF.Sin(_frame * .1f + i)), i / 28 - 10);
            _crowd[i].Rotation = Rotation.FromDegrees(0, _frame * 3 + i, 0);
        }
        _app.Frames();
    }
}
