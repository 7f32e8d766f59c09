using Corvane.Kit;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>An empty canvas for parts of the UI, without the rest of the game. The game's clock moves only when a test calls <see cref="Pass"/>.</summary>
sealed class Stage : IDisposable
{
    readonly Canvas _canvas = new();
    readonly TestTime _time;
    readonly Locale _before;

    public Stage()
    {
        GameProcess.Prepare();
        // Loads the configuration without a player, as at the start of the game.
        if (GlobalConfigs.Owner == null)
            using (var app = TestApp.Start(new() { Draws = false }))
                app.Await(Initialization.LoadConfigs());
        _time = new();
        _before = Locale.current!;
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

    /// <summary>Moves the game's clock and the app's clock forward.</summary>
    public void Pass(int seconds)
    {
        for (int i = 0; i < seconds; i++)
        {
            _time.Pass(1);
            App.Advance(1);
        }
    }

    /// <summary>Ends the app, and restores the language that the test may have changed.</summary>
    public void Dispose()
    {
        Locale.SetLocale(_before);
        _time.Dispose();
    }
}
