using Corvane.Events;
using Corvane.Gui.Shell;

namespace Corvane.Gui.Events;

/// <summary>The newspaper of the town week. It opens as the player saw it last, and <see cref="News"/> then animates the changes since.</summary>
public sealed partial class ArticlesScreen : UIScreen, IScreenSetup<CoreEventPromoBehaviour>
{
    static readonly Lkey SevenDays = "Seven days,\nseven articles!";

    readonly ArticlesPaper _paper;
    CoreEventPromoBehaviour _promoBehaviour = null!;

    /// <summary>The changes since the player last opened the newspaper. Null if the week is over.</summary>
    News? _news;

    Timer? _dayEnd;

    public ArticlesScreen()
    {
        _paper = new(slogan: SevenDays, Close);
        fade = BlurredWorld();
        Children = [fade, new ScreenVeil(), _paper, RewardTooltip];
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    /// <summary>The columns with the articles, in the order of the days.</summary>
    public IReadOnlyList<ArticlesStageView> StagesList => _paper.Articles;

    public ArticleProgressView GlobalProgressBar => _paper.GoldenPoints.Bar;
    public ArticleAwardTooltip RewardTooltip { get; } = new();

    public async Task Setup(CoreEventPromoBehaviour promo)
    {
        _promoBehaviour = promo;
        _news = null;
        // Closes the newspaper at the end of the week. If the week is already over, this happens as soon as the newspaper has opened.
        promo.Ended.Follow(this);
        if (promo is not { IsOpen: true, Progress: { } week })
            return;
        // Today's article starts when the player does its first task or opens the newspaper, whichever comes first.
        if (week.GetCurrentArticleProgress() is not { Started: true })
            await promo.Send(new CoreEventPromoProgress.UpdateDayEvents { data = promo.Data });
        _paper.Show(week, StorageData.Data);
        _news = new(this, week.CurrentArticleIndex);
        // At the end of the day, the newspaper closes, too. CoreEventPromoBehaviour then opens it again with the next article.
        Timer.SetTimeout(ref _dayEnd, () => ForcedClosing.Close(this).Forget(), week.CurrentArticleEnd);
    }

    protected internal override Task OnActivate(bool push)
    {
        _news?.Run().Forget();
        return base.OnActivate(push);
    }

    // The progress bars would cover parts of the newspaper.
    protected override void OnOpening() => ProgressWidgets.Instance?.Hide();

    protected internal override Task OnClose()
    {
        _dayEnd?.Stop();
        return base.OnClose();
    }
}
