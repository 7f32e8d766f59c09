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

    // CurrentArticle shows these texts. They stay here because their keys contain the name of this class.
    internal static readonly Lkey MakeNews = "Make news";
    internal static readonly Lkey InPrint = "In print";

    readonly CoreEventPromoProgress _week;
    readonly int _index;

    /// <param name="index">The index of the article's day. The column is empty until <see cref="Show"/> or a similar method is called.</param>
    public ArticlesStageView(CoreEventPromoProgress week, int index)
    {
        _week = week;
        _index = index;
        Rect.Size = new(closedArticlesWidth, Height);
        if (index > 0)
            this.Add(new PlateShape(Palette.Biscuit, 1.5f).Drawn().Sized(3, Height).On(Anchor.Left, -Gap / 2));
    }

    /// <summary>The article's progress bar, or null if the article isn't shown in full.</summary>
    public ArticleProgressView? StageBar => Current?.ProgressBar;

    /// <summary>The button that opens the tasks. Null if the article isn't shown in full, and hidden if the article is done.</summary>
    public BlockButton? TasksButton => Current?.TasksButton;

    CurrentArticle? Current => Article as CurrentArticle;
    CoreEventDayData Day => _week.Data.dayData[_index];
    ArticleProgress? Progress => _week.GetArticleProgress(_index);
    bool IsDone => Progress is { } progress && progress.points >= Day.AwardsMaxPoints(progress) && Day.Awards.Length > 0;

    /// <summary>Shows the article as it should look today.</summary>
    public void Show()
    {
        int today = _week.CurrentArticleIndex;
        if (_index < today)
            ShowReady();
        else if (_index == today)
            ShowCurrent();
        else
            ShowSoon();
    }

    // The newspaper calls ShowSoon and ShowCurrent itself on a new day, because it then opens as the player saw it last.
    public void ShowSoon()
    {
        bool isNext = _index == _week.CurrentArticleIndex + 1;
        var status = isNext ? _week.Data.soonArticleStatus : _week.Data.afterArticleStatus;
        Replace(ClosedArticle.CreateFuture(Day, status));
    }

    public void ShowCurrent() => Replace(new CurrentArticle(_week, _index));

    public void ShowReady() => Replace(CreateReady());

    /// <summary>Animates the change from soon to current.</summary>
    public Task SwitchToCurrent()
    {
        var article = new CurrentArticle(_week, _index);
        // Points that the article has already are animated afterwards.
        article.ProgressBar.Show(0, 0);
        return SwitchTo(article);
    }

    /// <summary>Animates the change from current to ready. If the player has reached awards, their number is stamped on the summary.</summary>
    public async Task SwitchToReady()
    {
        var article = CreateReady();
        await SwitchTo(article);
        if (!IsDestroyed && article.Stamp is { } stamp)
            Fall(stamp);
    }

    /// <summary>Updates the number of points in the current article. The caller animates the <see cref="StageBar"/>.</summary>
    public void ShowPoints() => Current?.ShowPoints(Progress);

    /// <summary>If the current article is done, replaces its progress bar and <see cref="TasksButton"/> with a stamp.</summary>
    /// <param name="animate">Whether the stamp is animated, because the player hasn't seen it yet.</param>
    public void SetDone(bool animate)
    {
        // Without the button, the article already has its stamp.
        if (!IsDone || Current is not { TasksButton.Object.Active: true } article)
            return;
        var stamp = article.ReplaceProgressWithStamp();
        if (animate)
            Fall(stamp);
    }

    ClosedArticle CreateReady() => ClosedArticle.CreatePast(Day, _week.Data.pastArticleStatus, _week.Data.completedDescription, Progress?.awardIndex ?? 0);

    /// <summary>Animates a stamp as if it were pressed onto the paper.</summary>
    static void Fall(UIComponent stamp)
    {
        SoundConfig.C.orderboardApplyOrderEvent.PlayOnceInUI();
        stamp.Animate(1.8f, 1, .25f, size => stamp.Object.Scale = new(size), Ease.InCubic).InRealTime();
    }
}
