using Corvane.Network;

namespace Cheats.Widgets;

public sealed class DisconnectCheats() : BaseCheatWidget(weight: 14)
{
    protected override void OnDraw(DebugGui gui)
    {
        if (gui.Button("Server Disconnect"))
            Try(async () => await new Cheat.Disconnect()).Forget();
        if (gui.Button("Client Disconnect"))
            Try(Connection.Reconnect).Forget();
    }

    async Task Try(Func<Task> disconnect)
    {
        UpdateLastUsedWidget();
        try
        {
            await disconnect();
        }
        catch (Exception)
        {
            // An exception is expected, because the connection closes before the response arrives.
        }
    }
}
