namespace Corvane.Gui.Events;

/// <summary>The column of one day's article in the newspaper.</summary>
/// <remarks>
/// Before its day, an article is "soon", on its day "current", and afterwards "ready". The current one is shown in full, with the player's progress, and is
/// "done" when the player has reached all its awards. The others are closed: their columns are narrow and show only a summary.
/// </remarks>
public sealed class ArticlesStageView : ArticleColumn
{
    public const int currentArticleWidth = 596, closedArticlesWidth = 172;
    public const float Height = 640;

    /// <summary>The space between two columns.</summary>
    public const float Gap = 20;

    static readonly Lkey MakeNews = "Make news";
    static readonly Lkey InPrint = "In print";

    readonly CoreEventPromoProgress _week;
    readonly int _index;

    /// <summary>Creates the column as the player saw it last. If a new day has begun since then, the old article is still the current one.</summary>
    /// <param name="index">The index of the article's day.</param>
    public ArticlesStageView(CoreEventPromoProgress week, int index, ArticlesScreen.StorageData seen)
    {
        _week = week;
        _index = index;
        // A line between this column and the previous one.
        if (index > 0)
            this.Add(new PlateShape(Palette.Biscuit, 1.5f).Drawn().Sized(3, Height).On(Anchor.Left, -Gap / 2));
        int today = week.CurrentArticleIndex;
        if (index == Math.Min(seen.LastArticleIndex, today))
            ShowCurrent(seen);
        else if (index < today)
            ShowReady();
        else
            ShowSoon();
    }

    /// <summary>The article's progress bar, or null if the article isn't shown in full.</summary>
    public ArticleProgressView? StageBar => Current?.ProgressBar;

    /// <summary>The button that opens the tasks. Null if the article isn't shown in full, and hidden if the article is done.</summary>
    public BlockButton? TasksButton => Current?.TasksButton;

    public bool IsDone => Progress is { } progress && progress.points >= Day.AwardsMaxPoints(progress) && Day.Awards.Length > 0;

    CurrentArticle? Current => Article as CurrentArticle;
    CoreEventDayData Day => _week.Data.dayData[_index];
    ArticleProgress? Progress => _week.GetArticleProgress(_index);

    public Task SwitchToCurrent() => SwitchTo(CreateCurrent(points: 0, reachedAwards: 0));

    /// <summary>Animates the change from current to ready. If the player has reached awards, their number is stamped on the summary.</summary>
    public async Task SwitchToReady()
    {
        var article = CreateReady();
        await SwitchTo(article);
        if (!IsDestroyed && article.Stamp is { } stamp)
            Fall(stamp);
    }

    /// <summary>Shows the player's points in the current article, and animates its progress bar up to them.</summary>
    public Task ShowPoints(ArticleProgress progress)
    {
        Current?.ShowPoints(progress);
        return StageBar?.Advance(progress.points) ?? Task.CompletedTask;
    }

    /// <summary>If the current article is done, replaces its progress bar and <see cref="TasksButton"/> with a stamp. Does nothing the second time.</summary>
    /// <param name="animate">Whether the stamp is animated, because the player hasn't seen it yet.</param>
    public void SetDone(bool animate)
    {
        if (!IsDone || Current is not { HasStamp: false } article)
            return;
        var stamp = article.ReplaceProgressWithStamp(InPrint);
        if (animate)
            Fall(stamp);
    }

    void ShowCurrent(ArticlesScreen.StorageData seen)
    {
        Put(CreateCurrent(seen.LastPoints, seen.LastAwards));
        if (seen.LastDoneState)
            SetDone(animate: false);
    }

    void ShowReady() => Put(CreateReady());

    void ShowSoon()
    {
        bool isNext = _index == _week.CurrentArticleIndex + 1;
        Put(ClosedArticle.CreateFuture(Day, isNext ? _week.Data.soonArticleStatus : _week.Data.afterArticleStatus));
    }

    CurrentArticle CreateCurrent(int points, int reachedAwards)
    {
        var article = new CurrentArticle(_week, _index);
        article.TasksButton.Localized(MakeNews);
        article.ProgressBar.Show(points, reachedAwards);
        return article;
    }

    ClosedArticle CreateReady() => ClosedArticle.CreatePast(Day, _week.Data.pastArticleStatus, _week.Data.completedDescription, Progress?.awardIndex ?? 0);

    /// <summary>Animates a stamp as if it were pressed onto the paper.</summary>
    static void Fall(UIComponent stamp)
    {
        SoundConfig.C.orderboardApplyOrderEvent.PlayOnceInUI();
        stamp.Animate(1.8f, 1, .25f, size => stamp.Object.Scale = new(size), Ease.InCubic).InRealTime();
    }
}
