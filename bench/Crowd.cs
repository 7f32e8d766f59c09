/*
 * Builds one scene of walking people and moving vehicles, then measures how long the app takes to
 * run a frame of it. Open creates the app that Frame and Close use, so the scene is set up once
 * and stays out of the measured time.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Corvane.Gallery;
using Engine;
using Engine.Testing;

namespace Corvane.Bench;

/// <summary>Measures a frame with 500 people who walk and 60 vehicles that follow paths. Nothing is drawn.</summary>
[ShortRunJob, MemoryDiagnoser]
public class Crowd
{
    TestApp _app = null!;

    [Params(500)]
    public int People { get; set; }

    [GlobalSetup]
    public void Open()
    {
        _app = TestApp.Start(new() { Draws = false });
        _app.Await(Content.LoadAsync());
        var scene = App.Scenes.Create("Crowd");
        var model = _app.Await(App.Assets.LoadAsync<Model>("builder"));
        var walking = new AnimatorGraph(new AnimatorState("Walk", model.Clip("walk")) { Loops = true });
        // With 500 people, speeds rise from 1 to 1.499, so the walkers drift out of step.
        for (int i = 0; i < People; i++)
            scene.Add(model.Build()).Add(new Animator(walking) { Speed = 1 + i * .001f });
        // The middle point's z runs from 0 to 59, so no two paths are equal.
        for (int i = 0; i < 60; i++)
            scene.Add(new SceneObject())
                .FollowPath([new(0, 0, 0), new(10, 0, i), new(0, 0, 10)], 20, new() { Kind = PathKind.CatmullRom, Forward = Vector3.UnitZ })
                .Repeat();
    }

    [GlobalCleanup]
    public void Close() => _app.Dispose();

    [Benchmark]
    public void Frame() => _app.Frames();
}
