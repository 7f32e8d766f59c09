/*
 * Each button sends its own cheat request and returns at once, so drawing the panel doesn't wait
 * for the reply.
 */
using Corvane.Services;

namespace Corvane.Gui.Trade;

// The developer panel, which changes the next orders.
public sealed partial class OrderBoardScreen : IDebugWidget
{
    bool IDebugWidget.DebugEnabled => true;

    void IDebugWidget.DebugGUI(DebugGui gui)
    {
        if (gui.Button("Reset Welcome Orders"))
            Send(new Cheat.ResetWelcomeOrders()).Forget();
        if (gui.Button("Skip First Orders"))
            Send(new Cheat.SkipFirstOrders()).Forget();

        // Awaiting the request here wraps it in a Task, on which the buttons call Forget.
        static async Task Send(Cheat.CheatRequest request) => await request;
    }
}
