using Corvane.Events;
using Corvane.Services;

namespace Corvane.Gui.Events;

// A developer panel for changing the player's score.
public partial class MinigamesMainScreen : IDebugWidget
{
    /// <summary>The score that a developer has typed but not applied yet, or null.</summary>
    int? _cheatScore;

    bool IDebugWidget.DebugEnabled => data?.MinigamePromo is { Progress: not null };

    void IDebugWidget.DebugGUI(DebugGui gui)
    {
        var promo = data!.MinigamePromo!;
        int score = promo.Score;
        using var row = gui.BeginHorizontalWithLabel("Score", 50);
        int target = gui.IntField(_cheatScore ?? score, 50);
        _cheatScore = target == score ? null : target;
        if (gui.Button("Set"))
            CheatAddScore(promo, target - score).Forget();
        foreach (int step in (int[])[10, 100])
            if (gui.Button($"+{step}"))
                CheatAddScore(promo, step).Forget();
        if (gui.Button("+Stage"))
            CheatAddScore(promo, promo.AwardData.EnumerateEventPersonalAwards(score).Sum(award => award.scorePeriod) - score).Forget();
    }

    async Task CheatAddScore(TLEEventPromoBehaviour promo, int amount)
    {
        _cheatScore = null;
        if (amount < 1)
            return;
        Promotions.CompleteMinigameResponse response;
        using (Score.Lock())
            response = await new Cheat.AddTLEEventScore { data = promo.Data, amount = amount };
        await Score.UpdateView(response);
    }
}
