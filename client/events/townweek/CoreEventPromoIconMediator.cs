using Corvane.Gui;

namespace Corvane.Events;

/// <summary>The town week's icon on the main screen. A click opens the newspaper.</summary>
sealed class CoreEventPromoIconMediator(CoreEventPromoBehaviour behaviour) : IPromoIconMediator
{
    public PromoBehaviour Behaviour => behaviour;
    public PromoData Config => behaviour.Data;
    public TimeRange? TimeRange => behaviour.TimeRange;
    public ItemId TargetItemId => behaviour.Data.defaultAwardItem?.itemId ?? ItemId.None;

    /// <summary>The name of the day's picture. A day without one has that of the points.</summary>
    string Picture => behaviour.Progress?.CurrentDayData?.icon.GetSprite()?.Name ?? "newsLine";

    /// <summary>Returns what the icon shows: the points towards the next award of the day's newspaper article, or the time until the next one.</summary>
    public PromoIconState GetState()
    {
        // The icon can outlive the week, because it isn't removed while other screens cover the main screen. In that case, it shows only its picture.
        if (behaviour.Progress is not { } week)
            return new(Picture);
        // The player has to open the newspaper: its last page is waiting, or an update of the game has added today's article, which has no progress yet.
        if (week.NeedSummarize || week.GetCurrentArticleProgress() is not { } article || week.CurrentDayData is not { } day)
            return new(Picture, HasNews: true);
        return day.Awards.At(article.awardIndex) is { } next
            ? new(Picture, (LString)$"{article.points}/{next.NeedPointsAtLevel(article.startLevel)}", HasNews: week.CanTakeReward)
            : new(Picture, Until: week.CurrentArticleEnd, HasNews: week.CanTakeReward);
    }

    public Task Click() => behaviour.AutoTask();
}
