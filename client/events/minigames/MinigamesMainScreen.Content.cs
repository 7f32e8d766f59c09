using Corvane.Events;

namespace Corvane.Gui.Events;

// Decides what the screen shows. That depends on the phase of the event:
// - The event is running: the player can open both pages. The one for playing comes first.
// - It has ended during a game: the page for playing shows the new points. If the player has a rank, the leaderboard and the final awards follow.
// - It has ended before: the leaderboard and the final awards.
// - The player already has the final awards: only the leaderboard.
public sealed partial class MinigamesMainScreen
{
    static readonly Lkey Ranking = "Ranking", Play = "Play";

    protected override Task UpdateData() => Show(hasNewPoints: data!.gameResult is { LevelScoreWithStreak: > 0 });

    // The screen has already shown the new points when it opened.
    protected override Task UpdateEnded() => Show(hasNewPoints: false);

    async Task Show(bool hasNewPoints)
    {
        if (data!.Leaderboard is { } final)
            await ShowFinalLeaderboard(final);
        else if (data.MinigamePromo is { } promo && promo.HasContent(hasNewPoints))
        {
            ShowEvent(promo, hasNewPoints);
            await ShowProgress(promo, hasNewPoints);
        }
        else
        {
            // Nothing is left to show.
            await Await.While(() => Locked && !IsDestroyed);
            Close();
        }
    }

    Task ShowFinalLeaderboard(IPromoLeaderboard final)
    {
        ShowTab(RatingTab, canChoose: false);
        _side.Lives.Object.Active = timerBlock.Object.Active = false;
        _side.Host.Show(final.AwardData.Character?.icon.GetSprite());
        return Leaderboard.Setup(final);
    }

    void ShowEvent(TLEEventPromoBehaviour promo, bool hasNewPoints)
    {
        bool canPlay = promo.IsOpen;
        Title.Localized(promo.Data.caption);
        PlayTab.SetData(Play, promo.Data.icon.GetSprite());
        _side.Host.Show(promo.AwardData.Character?.icon.GetSprite());
        ShowTab(canPlay || hasNewPoints ? PlayTab : RatingTab, canChoose: canPlay);
        PlayButton.Object.Active = _side.Lives.Object.Active = canPlay;
        timerBlock.Object.Active = promo.IsActiveTimeRange;
    }

    /// <summary>Shows the player's progress, and animates new points. If the event has ended, gives the final awards after that.</summary>
    async Task ShowProgress(TLEEventPromoBehaviour promo, bool hasNewPoints)
    {
        // Completes when the awards for new points were shown. Other animations of the score may still run.
        await Task.WhenAll(renderers.Select(block => block.Setup(data!)));
        _playPage.AnimateNextLevel().Forget();
        if (!promo.NeedFinalize)
            return;
        if (hasNewPoints)
        {
            await Await.While(() => Score.Locked && !IsDestroyed);
            if (IsDestroyed || !opened)
                return;
            ShowTab(RatingTab, canChoose: false);
        }
        await (promo.CheckPromoFinish() ?? Task.CompletedTask);
    }

    /// <param name="canChoose">Whether the player can open the other tab. Otherwise the tabs and the help button are hidden.</param>
    void ShowTab(Tab tab, bool canChoose)
    {
        Tabs.SetActiveTab(tab);
        Tabs.Object.Active = TipsButton.Object.Active = canChoose;
    }
}
