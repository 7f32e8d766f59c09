namespace Corvane.Network;

// Waits for the server or the player.
public static partial class Connection
{
    /// <summary>Waits until the server responds, on this connection or the next one. Call this before sending something that must not be lost.</summary>
    public static async Task WaitStableConnection()
    {
        // After a loss, the connection may need until the next frame to notice it.
        await Wait.NextFrame;
        try
        {
            await new Status.Ping();
        }
        catch (Exception exception)
        {
            Log.Warning($"Ping error: {exception.Message}");
        }
        // If the ping has failed, this waits for the next login.
        await WaitUntilReady();
    }

    /// <summary>Waits until the window isn't minimised. Call this before showing something temporary, and then check whether it is still needed.</summary>
    public static async Task WaitForPlayer()
    {
        while (App.Window.IsMinimised)
        {
            await Wait.Until(() => !App.Window.IsMinimised);
            // After a long pause, the game reconnects. Until the old connection has closed, its state is still Ready, so wait a moment.
            await Wait.RealSeconds(1);
            await WaitUntilReady();
        }
    }

    static Wait WaitUntilReady() => Wait.Until(() => Current is { CurrentState: GameConnection.State.Ready });
}
