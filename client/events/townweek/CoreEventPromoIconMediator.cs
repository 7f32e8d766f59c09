using Corvane.Gui;

namespace Corvane.Events;

/// <summary>The town week's icon on the main screen. A click opens the newspaper.</summary>
sealed class CoreEventPromoIconMediator(CoreEventPromoBehaviour behaviour) : IPromoIconMediator
{
    public PromoBehaviour Behaviour => behaviour;
    public PromoData Config => behaviour.Data;
    public TimeRange? TimeRange => behaviour.TimeRange;
    public ItemId TargetItemId => behaviour.Data.defaultAwardItem?.itemId ?? ItemId.None;

    /// <summary>Returns what the icon shows: the points towards the next award of the day's newspaper article, or the time until the next one.</summary>
    public PromoIconState GetState()
    {
        // A day without a picture has that of the points.
        string picture = behaviour.Progress?.CurrentDayData?.icon.GetSprite()?.Name ?? "newsLine";
        // The icon can outlive the week, because it isn't removed while other screens cover the main screen.
        if (behaviour.Progress is not { } week)
            return new(picture);
        // The player has to open the newspaper: its last page is waiting, or an update of the game has added today's article, which has no progress yet.
        if (week.NeedSummarize || week.GetCurrentArticleProgress() is not { } article || week.CurrentDayData is not { } day)
            return new(picture, HasNews: true);
        // When the player has reached all awards, the icon counts down to the next article.
        if (day.Awards.At(article.awardIndex) is not { } nextAward)
            return new(picture, Until: week.CurrentArticleEnd, HasNews: week.CanTakeReward);
        return new(picture, (LString)$"{article.points}/{nextAward.NeedPointsAtLevel(article.startLevel)}", HasNews: week.CanTakeReward);
    }

    public Task Click() => behaviour.AutoTask();
}
