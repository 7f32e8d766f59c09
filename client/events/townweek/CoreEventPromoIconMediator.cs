using Corvane.Gui;

namespace Corvane.Events;

/// <summary>The town week's icon on the main screen. A click opens the newspaper.</summary>
sealed class CoreEventPromoIconMediator(CoreEventPromoBehaviour behaviour) : IPromoIconMediator
{
    public PromoBehaviour Behaviour => behaviour;
    public PromoData Config => behaviour.Data;
    public TimeRange? TimeRange => behaviour.TimeRange;
    public ItemId TargetItemId => behaviour.Data.defaultAwardItem?.itemId ?? ItemId.None;
    string Picture => behaviour.Progress?.CurrentDayData?.icon.GetSprite()?.Name ?? "newsLine";

    /// <summary>Returns what the icon shows: the points towards the next award of the day's newspaper article, or the time until the next one.</summary>
    public PromoIconState GetState()
    {
        // The icon can outlive the week, because it isn't removed while other screens cover the main screen. In that case, it shows only its picture.
        if (behaviour.Progress is not { } week)
            return new(Picture);
        if (week.NeedSummarize || week.GetCurrentArticleProgress() is not { } article || week.CurrentDayData is not { } day)
            return new(Picture, HasNews: true);
        bool hasNews = week.CanTakeReward;
        return article.awardIndex < day.Awards.Length
            ? new(Picture, (LString)$"{article.points}/{day.Awards[article.awardIndex].NeedPointsAtLevel(article.startLevel)}", HasNews: hasNews)
            : new(Picture, Until: week.CurrentArticleEnd, HasNews: hasNews);
    }

    public Task Click() => behaviour.AutoTask();
}
