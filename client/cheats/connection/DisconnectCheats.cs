using Corvane.Network;

namespace Cheats.Widgets;

/// <summary>Interrupts the connection to the server, to test how the game restores it.</summary>
public sealed class DisconnectCheats() : BaseCheatWidget(weight: 14)
{
    protected override void OnDraw(DebugGui gui)
    {
        // The server closes the connection instead of responding, so this request always fails. Run sends it without waiting for that.
        if (CheatButton(gui, "Server Disconnect"))
            new Cheat.Disconnect().Run();
        // The game closes the connection itself. It then logs in again or restarts, as after every interruption.
        if (CheatButton(gui, "Client Disconnect"))
            Connection.Reconnect().Forget();
    }
}
