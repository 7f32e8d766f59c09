using Corvane.Kit;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>An empty canvas for single parts of the UI, without the game around it.</summary>
sealed class Stage : IDisposable
{
    readonly Canvas _canvas = new();

    public Stage(bool draws = false)
    {
        App = TestApp.Start(new() { Draws = draws });
        App.Await(Fonts.LoadAsync());
        App.Await(Icons.LoadAsync());
        Engine.App.Scenes.Create("Stage").Add(_canvas);
    }

    public TestApp App { get; }

    public T Show<T>(T part) where T : Component
    {
        _canvas.Object.AddChild(part);
        App.Frames();
        return part;
    }

    public void Dispose() => App.Dispose();
}
