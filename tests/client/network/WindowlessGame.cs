using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>The game without a window or scenes: only its configuration and its connection.</summary>
sealed class WindowlessGame : IDisposable
{
    public WindowlessGame()
    {
        GameProcess.Prepare();
        App = TestApp.Start(new() { Draws = false });
        App.Await(Initialization.LoadConfigs());
        // If a busy machine slows down the server, a warning appears, whose icon must already be loaded.
        App.Await(Engine.App.Assets.LoadAsync<Sprite>("glyph-wifiWarning"));
    }

    public TestApp App { get; }

    public void Connect()
    {
        App.Await(Connection.Initialize());
        App.Await(Connection.Connect());
    }

    /// <summary>Runs an action that breaks the connection, and waits until the player is logged in again.</summary>
    public void Reconnect(Action lose)
    {
        var reconnect = EventManager.Instance.Wait<GameConnection.Reconnect>();
        lose();
        App.Await(reconnect);
    }

    public void Dispose()
    {
        App.Await(Connection.Disconnect(resetProfile: true));
        GameProcess.ForgetPlayers(App);
        Initialization.ClearCallbacks();
        App.Dispose();
    }
}
