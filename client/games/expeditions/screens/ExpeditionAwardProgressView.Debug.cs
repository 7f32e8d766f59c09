/*
 * Raises the score of the running event by a cheat request, then plays the boat's movement and the
 * awards through ShowNewProgress, as for real progress. Without event progress, the panel is
 * disabled.
 */
using Corvane.Services;

namespace Corvane.Gui.Games;

// A developer panel for changing the player's score.
public sealed partial class ExpeditionAwardProgressView : IDebugWidget
{
    /// <summary>The score that a developer has typed but not applied yet, or null.</summary>
    int? _cheatScore;

    bool IDebugWidget.DebugEnabled => Promo?.Progress != null;

    void IDebugWidget.DebugGUI(DebugGui gui)
    {
        if (Promo?.Progress is not { } progress)
            return;
        int score = _cheatScore ?? progress.Score;
        if (gui.Number("Score", ref score))
            _cheatScore = score;
        if (gui.Button("Set"))
        {
            _cheatScore = null;
            // Scores can only be raised: a typed value at or below the current score is dropped.
            if (score > progress.Score)
                CheatAddScore(score - progress.Score).Forget();
        }
        foreach (int amount in (int[])[10, 100])
            if (gui.Button($"+{amount}"))
                CheatAddScore(amount).Forget();
        // Asks for at least 1 point, even if the difference is zero or negative.
        if (gui.Button("+Stage"))
            CheatAddScore(Math.Max(1, Route.GetScore(progress.CurrentStage) - progress.Score)).Forget();
    }

    async Task CheatAddScore(int amount)
    {
        if (Locked || Promo is not { Progress: { } progress } promo)
            return;
        // Read before the request, because ShowNewProgress shows the awards from this stage up to
        // the one reached afterwards.
        int stagesBefore = progress.CurrentStage;
        using var locked = Lock();
        await new Cheat.AddExpeditionScore { data = promo.Data, amount = amount };
        await ShowNewProgress(stagesBefore);
    }
}
