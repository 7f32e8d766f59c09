using Corvane.Events;
using Corvane.Services;

namespace Corvane.Gui.Events;

// A developer panel that raises the player's score. It can't lower the score.
public partial class MinigamesMainScreen : IDebugWidget
{
    /// <summary>The score that a developer has typed but not applied yet. If it is null, the field shows the current score.</summary>
    int? _cheatScore;

    bool IDebugWidget.DebugEnabled => data?.MinigamePromo is { Progress: not null };

    void IDebugWidget.DebugGUI(DebugGui gui)
    {
        var promo = data!.MinigamePromo!;
        int score = promo.Score;
        using var row = gui.BeginHorizontalWithLabel("Score", 50);
        int typed = gui.IntField(_cheatScore ?? score, 50);
        _cheatScore = typed == score ? null : typed;
        if (gui.Button("Set"))
            CheatAddScore(promo, typed - score).Forget();
        foreach (int step in (int[])[10, 100])
            if (gui.Button($"+{step}"))
                CheatAddScore(promo, step).Forget();
        if (gui.Button("+Stage"))
            CheatAddScore(promo, GetStageEnd(promo.AwardData, score) - score).Forget();
    }

    /// <summary>Returns the score that completes the current stage: the points of all completed stages and of this one.</summary>
    static int GetStageEnd(EventStageAwardData data, int score) => data.EnumerateEventPersonalAwards(score).Sum(stage => stage.scorePeriod);

    /// <summary>Adds points and animates them. If there are none to add, because the typed score is too low, only resets the field.</summary>
    async Task CheatAddScore(TLEEventPromoBehaviour promo, int amount)
    {
        _cheatScore = null;
        if (amount < 1)
            return;
        Promotions.CompleteMinigameResponse response;
        // Without the lock, the path would move to the new score as soon as the profile has it, and skip the awards of completed stages.
        using (Score.Lock())
            response = await new Cheat.AddTLEEventScore { data = promo.Data, amount = amount };
        await Score.UpdateView(response);
    }
}
