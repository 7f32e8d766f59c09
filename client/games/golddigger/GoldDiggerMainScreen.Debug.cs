using Corvane.Services;

namespace Corvane.Gui.Games;

// A developer panel with cheats for the event.
public sealed partial class GoldDiggerMainScreen : IDebugWidget
{
    bool IDebugWidget.DebugEnabled => _promo?.Progress != null;

    void IDebugWidget.DebugGUI(DebugGui gui)
    {
        gui.Label(this);
        gui.Text($"Номер пула: {Progress.currentPoolIndex + 1}");
        if (gui.Button("Reset Shop History"))
            Reset(new Cheat.ResetShopHistory { eventData = _promo.Data }).Forget();
        if (gui.Button("Reset Progress"))
            Reset(new Cheat.GoldDiggerResetProgress { eventData = _promo.Data }).Forget();
    }

    async Task Reset(RequestBase cheat)
    {
        if (Locked)
            return;
        using (Lock())
            await cheat;
        UpdateView(redraw: true);
    }
}
