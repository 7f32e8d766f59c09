/*
 * Provides the two result screens that SampleRaceBehaviour opens and waits for. After a round,
 * Setup fills the win screen and starts the bonus animation without waiting for it. The award
 * screen takes its whole behaviour from its base class.
 */
using Corvane.Gui.Events;
using Corvane.Modules;

namespace Corvane.Gallery;

/// <summary>Shows the score after a round of the sample race.</summary>
public sealed class SampleRaceWinScreen : MinigameLevelAwardsScreen, IScreenSetup<Promotions.CompleteMinigameResponse>
{
    static readonly SampleText Won = new("Safely home!", "Снова дома!", "無事に帰還!");

    readonly GiftPanel _panel;

    public SampleRaceWinScreen()
    {
        multiplierMarkerView.Rect.Position = new(220, -50);
        _panel = new("ocean", new Panel { Rect = { Size = new(520, 190) }, Children = [scoreTextArea, multiplierMarkerView] }, Close);
        Children = [_panel];
    }

    public UIRect ContinueButton => _panel.Button.Rect;

    public string Score => scoreTextArea.Text;

    public Task Setup(Promotions.CompleteMinigameResponse result)
    {
        var (score, withStreak) = (result.LevelScore, result.LevelScoreWithStreak);
        _panel.Show(Won, null);
        SetupInternal();
        scoreTextArea.Text = $"{score:N0}";
        // A score of 40 that becomes 60 with the streak gives true and 1.5; without a bonus it is
        // false and 1. Math.Max avoids a division by zero for a score of 0.
        multiplierMarkerView.Setup(new(withStreak > score, (float)withStreak / Math.Max(1, score)));
        if (withStreak > score)
            Multiply(score, (float)withStreak / score).Forget();
        return Task.CompletedTask;
    }

    async Task Multiply(int score, float multiplier)
    {
        // Held until the method ends, so through both the delay and the animation.
        using var shown = Lock();
        await Wait.RealSeconds(doubleScoreDelay);
        // The screen can be destroyed during the delay, and its views must not be animated then.
        if (!IsDestroyed)
            await AnimateMultiplier(score, multiplier).Ended;
    }
}

/// <summary>Lets the player choose a gift box in the sample race.</summary>
public sealed class SampleRaceAwardScreen : MiniGameAwardScreen;
