namespace Corvane.Gui.Events;

/// <summary>The column of one article in the newspaper. Today's article is wide and shows the progress; the others are narrow and show a summary.</summary>
/// <remarks>An article is ready when its day is over, and done when all its awards are reached.</remarks>
public sealed class ArticlesStageView : UIComponent
{
    public const int currentArticleWidth = 596, closedArticlesWidth = 172;

    public const float Height = 640;

    /// <summary>The space between two columns.</summary>
    public const float Gap = 20;

    /// <summary>How long a column takes to change its width, in seconds.</summary>
    const float SwitchTime = .5f;

    /// <summary>The part of <see cref="SwitchTime"/> during which one article fades into the other, from 0 to 1.</summary>
    const float FadeShare = .4f;

    internal static readonly Lkey MakeNews = "Make news";
    internal static readonly Lkey InPrint = "In print";

    readonly CoreEventPromoProgress _week;
    readonly int _index;
    readonly Panel _page;

    /// <summary>Cuts off the articles at the edges of the column while its width changes.</summary>
    readonly Mask _edge = new() { Enabled = false };

    /// <summary>The visible article: a <see cref="CurrentArticle"/> or a <see cref="ClosedArticle"/>. Null until <see cref="Show"/>.</summary>
    UIComponent? _article;

    public ArticlesStageView(CoreEventPromoProgress week, int index)
    {
        _week = week;
        _index = index;
        _page = new Panel { With = [_edge] }.In(Anchor.Fill);
        Rect.Size = new(closedArticlesWidth, Height);
        Children = [_page];
        if (index > 0)
            this.Add(new PlateShape(Palette.Biscuit, 1.5f).Drawn().Sized(3, Height).On(Anchor.Left, -Gap / 2));
    }

    /// <summary>The article's progress bar, or null if the article isn't shown in full.</summary>
    public ArticleProgressView? StageBar => Current?.ProgressBar;

    /// <summary>The button that opens the tasks. Null if the article isn't shown in full, and hidden when all awards of the article are reached.</summary>
    public BlockButton? TasksButton => Current?.TasksButton;

    CurrentArticle? Current => _article as CurrentArticle;

    CoreEventDayData Day => _week.Data.dayData[_index];

    ArticleProgress? Progress => _week.GetArticleProgress(_index);
    bool HasAllAwards => Progress is { } progress && progress.points >= Day.AwardsMaxPoints(progress) && Day.Awards.Length > 0;

    /// <summary>Shows the article as past, current or future, depending on the current day.</summary>
    public void Show()
    {
        int current = _week.CurrentArticleIndex;
        if (_index < current)
            ShowReady();
        else if (_index == current)
            ShowCurrent();
        else
            ShowSoon();
    }

    public void ShowReady() => Replace(CreatePast());

    public void ShowSoon()
    {
        bool isNext = _index == _week.CurrentArticleIndex + 1;
        var status = isNext ? _week.Data.soonArticleStatus : _week.Data.afterArticleStatus;
        Replace(new ClosedArticle(Day, status, Day.SoonDescription, awards: null));
    }

    /// <summary>Shows the article in full, with progress. Used for today's article, and an earlier one until <see cref="SwitchToReady"/> is called.</summary>
    public void ShowCurrent() => Replace(new CurrentArticle(_week, _index));

    public void ShowPoints() => Current?.ShowPoints(Progress);

    /// <summary>If all awards of the article are reached, replaces its progress bar and <see cref="TasksButton"/> with a stamp.</summary>
    /// <param name="animate">Whether the stamp is animated, because the player hasn't seen it yet.</param>
    public void SetDone(bool animate)
    {
        if (!HasAllAwards || Current is not { TasksButton.Object.Active: true } article)
            return;
        var stamp = article.ReplaceProgressWithStamp();
        if (animate)
            Fall(stamp);
    }

    /// <summary>Animates the column when its article is no longer today's: it becomes narrow and shows a summary.</summary>
    public async Task SwitchToReady()
    {
        var article = CreatePast();
        await SwitchTo(article);
        if (!IsDestroyed && article.Stamp is { } stamp)
            Fall(stamp);
    }

    /// <summary>Animates the column when its article becomes today's: it becomes wide and shows the progress.</summary>
    public Task SwitchToCurrent()
    {
        var article = new CurrentArticle(_week, _index);
        // Points that the article has already are animated afterwards.
        article.ProgressBar.Show(0, 0);
        return SwitchTo(article);
    }

    ClosedArticle CreatePast() => new(Day, _week.Data.pastArticleStatus, _week.Data.completedDescription, Progress?.awardIndex ?? 0);

    /// <summary>Animates a stamp as if it were pressed onto the paper.</summary>
    static void Fall(UIComponent stamp)
    {
        SoundConfig.C.orderboardApplyOrderEvent.PlayOnceInUI();
        stamp.Animate(1.8f, 1, .25f, size => stamp.Object.Scale = new(size), Ease.InCubic).InRealTime();
    }

    /// <summary>Shows an article without animation. The column gets the article's width.</summary>
    void Replace(UIComponent article)
    {
        _article?.DestroyObject();
        Put(article);
    }

    void Put(UIComponent article)
    {
        _article = article;
        _page.Add(article.In(Anchor.TopLeft));
        Rect.Size = article.Rect.Size;
    }

    /// <summary>Changes the column's width to that of the new article, and fades from the old article to the new one.</summary>
    async Task SwitchTo(UIComponent article)
    {
        var previous = _article!;
        float from = Rect.Size.X, to = article.Rect.Size.X;
        CanvasGroup fadingOut = new(), fadingIn = new();
        previous.Object.Add(fadingOut);
        article.Object.Add(fadingIn);
        Put(article);
        // The narrow article would leave a gap in a wide column. So the fade comes at the beginning if the column grows, and at the end if it shrinks.
        float fadeStart = from < to ? 0 : 1 - FadeShare;
        _edge.Enabled = true;
        await this.Animate(0, 1, SwitchTime, progress =>
        {
            Rect.Size = new(float.Lerp(from, to, progress), Height);
            fadingIn.Alpha = Math.Clamp((progress - fadeStart) / FadeShare, 0, 1);
            fadingOut.Alpha = 1 - fadingIn.Alpha;
        }, Ease.InOutSine).InRealTime().Ended;
        if (IsDestroyed)
            return;
        _edge.Enabled = false;
        previous.DestroyObject();
    }
}
