using Corvane.Services;

namespace Corvane.Gui.Games;

public sealed partial class GoldDiggerMainScreen : IDebugWidget
{
    bool IDebugWidget.DebugEnabled => _promo?.Progress != null;

    void IDebugWidget.DebugGUI(DebugGui gui)
    {
        gui.Label(this);
        gui.Text($"Номер пула: {Progress.currentPoolIndex + 1}");
        if (gui.Button("Reset Shop History"))
            Reset(async () => await new Cheat.ResetShopHistory { eventData = _promo.Data }).Forget();
        if (gui.Button("Reset Progress"))
            Reset(async () => await new Cheat.GoldDiggerResetProgress { eventData = _promo.Data }).Forget();
    }

    async Task Reset(Func<Task> request)
    {
        if (Locked)
            return;
        using (Lock())
            await request();
        UpdateView(redraw: true);
    }
}
