using Corvane.Services;

namespace Corvane.Gui.Games;

// A developer panel with cheats for the event.
public sealed partial class GoldDiggerMainScreen : IDebugWidget
{
    bool IDebugWidget.DebugEnabled => _promo?.Progress != null;

    void IDebugWidget.DebugGUI(DebugGui gui)
    {
        gui.Label(this);
        // "Pool number": the player gets the finds of one pool after another.
        gui.Text($"Номер пула: {Progress.currentPoolIndex + 1}");
        if (gui.Button("Reset Shop History"))
            Run(new Cheat.ResetShopHistory { eventData = _promo.Data }).Forget();
        if (gui.Button("Reset Progress"))
            Run(new Cheat.GoldDiggerResetProgress { eventData = _promo.Data }).Forget();
    }

    /// <summary>Sends a cheat, and shows the changed field. Does nothing while the screen is locked, for example by another cheat.</summary>
    async Task Run(RequestBase cheat)
    {
        if (Locked)
            return;
        using (Lock())
            await cheat;
        UpdateView(redraw: true);
    }
}
