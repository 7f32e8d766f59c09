using Corvane.Kit;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>An empty canvas for single parts of the UI, without the game around it. Game time moves only when a test says so.</summary>
sealed class Stage : IDisposable
{
    readonly Canvas _canvas = new();
    readonly TestTime _time;

    public Stage()
    {
        GameProcess.Prepare();
        // Without a player, as at launch.
        if (GlobalConfigs.Owner == null)
            using (var app = TestApp.Start(new() { Draws = false }))
                app.Await(Initialization.LoadConfigs());
        _time = new();
        App.Await(Fonts.LoadAsync());
        App.Await(Icons.LoadAsync());
        Engine.App.Scenes.Create("Stage").Add(_canvas);
    }

    public TestApp App => _time.App;

    public T Show<T>(T part) where T : Component
    {
        _canvas.Object.AddChild(part);
        App.Frames();
        return part;
    }

    /// <summary>On the clock of the frames and on that of the game.</summary>
    public void Pass(int seconds)
    {
        for (int i = 0; i < seconds; i++)
        {
            _time.Pass(1);
            App.Advance(1);
        }
    }

    public void Dispose() => _time.Dispose();
}
