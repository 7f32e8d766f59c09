using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>A program that plays without a window: the configuration and the connection, and nothing to look at.</summary>
sealed class WindowlessGame : IDisposable
{
    public WindowlessGame()
    {
        GameProcess.Prepare();
        App = TestApp.Start(new() { Draws = false });
        App.Await(Initialization.LoadConfigs());
        // The mark of a poor connection, which a busy machine may bring up.
        App.Await(Engine.App.Assets.LoadAsync<Sprite>("glyph-wifiWarning"));
    }

    public TestApp App { get; }

    public void Connect()
    {
        App.Await(Connection.Initialize());
        App.Await(Connection.Connect());
    }

    /// <summary>Loses the connection, and waits until the player is logged in again.</summary>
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
