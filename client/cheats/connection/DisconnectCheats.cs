using Corvane.Network;

namespace Cheats.Widgets;

public sealed class DisconnectCheats() : BaseCheatWidget(weight: 14)
{
    protected override void OnDraw(DebugGui gui)
    {
        if (CheatButton(gui, "Server Disconnect"))
            Try(async () => await new Cheat.Disconnect()).Forget();
        if (CheatButton(gui, "Client Disconnect"))
            Try(Connection.Reconnect).Forget();
    }

    static async Task Try(Func<Task> disconnect)
    {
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
