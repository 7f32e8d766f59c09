using Corvane.Modules;
using Corvane.Services;

namespace Corvane.Gui.Games;

// What developers do there.
public sealed partial class ExpeditionAwardProgressView : IDebugWidget
{
    bool IDebugWidget.DebugEnabled => Promo?.Progress != null;

    void IDebugWidget.DebugGUI(DebugGui gui)
    {
        if (Promo?.Progress is not { } progress)
            return;
        gui.Text($"Score {progress.Score}");
        if (gui.Button("+10"))
            CheatAddScore(10).Forget();
        if (gui.Button("+100"))
            CheatAddScore(100).Forget();
        if (gui.Button("+Stage"))
            CheatAddScore(Math.Max(1, GetStageScore(progress.CurrentStage) - progress.Score)).Forget();
    }

    async Task CheatAddScore(int amount)
    {
        if (Locked || Promo is not { Progress: { CurrentStage: var before } } promo)
            return;
        using (Lock())
            await new Cheat.AddExpeditionScore { data = promo.Data, amount = amount };
        await FillProgress(before);
    }
}
