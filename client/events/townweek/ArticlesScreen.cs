using Corvane.Events;
using Corvane.Gui.Shell;

namespace Corvane.Gui.Events;

/// <summary>The newspaper of the town week, with an article for each day. The awards of the whole week are at the top.</summary>
/// <remarks>Opens in the state that the player saw last (<see cref="StorageData"/>). <see cref="News"/> then animates the changes since.</remarks>
public sealed partial class ArticlesScreen : UIScreen, IScreenSetup<CoreEventPromoBehaviour>
{
    const float Width = 1812, PaperHeight = 974, Margin = 36;

    /// <summary>How far the rod extends beyond both sides of the paper, and how far the character Ray extends above it.</summary>
    const float RodOver = 10, RayOver = 58;

    // Distances from the top of the paper: the middle of the headline, the line below it, the middle of the week's progress, and the articles.
    const float HeadlineY = 74, RuleY = 136, ProgressY = 218, ArticlesY = 300;

    // Distances from the left edge of the paper: the middle of the golden points, and the progress bar. The last one is from the bar to the right edge.
    const float PointsX = 98, BarLeft = 190, BarRight = 70;

    static readonly Lkey SevenDays = "Seven days,\nseven articles!";

    readonly Newspaper _paper;
    readonly Panel _container = new Panel().Sized(Width + 2 * RodOver, 1080);
    readonly Row _columns = new() { Gap = ArticlesStageView.Gap };
    readonly Label _title = Lettering.Plain("", 74).Centred(), _globalPoints = Lettering.Outlined("", 44);
    readonly Image _frontPage = Icons.Image("frontPage", 112);

    /// <summary>Locked while the player is receiving awards. If the newspaper opens again during that time, it animates its changes afterwards.</summary>
    readonly NestedLock _giving = new();

    ArticlesStageView[] _stages = [];
    CoreEventPromoBehaviour _promoBehaviour = null!;
    News _news = null!;
    Timer? _dayEnd;

    public ArticlesScreen()
    {
        _paper = new(Width, PaperHeight) { Closing = Close };
        GlobalProgressBar = new(Tone.Honey, Width - BarLeft - BarRight, 44, "frontPage");
        _paper.AddRule(RuleY, Margin);
        _paper.Add(
            _title.Sized(900, 90).On(Anchor.Top, y: HeadlineY),
            new RoundButton(Tone.Sky, "help", 30) { With = [UIButton.Open<ArticlesTipScreen>()] }.On(Anchor.TopRight, 80, HeadlineY),
            _frontPage.On(Anchor.TopLeft, PointsX, ProgressY),
            _globalPoints.On(Anchor.TopLeft, PointsX, ProgressY + 36),
            GlobalProgressBar.On(Anchor.Top, (BarLeft - BarRight) / 2, ProgressY - 2),
            _columns.In(Anchor.Fill, new(Margin, ArticlesY, Margin, 0)));
        // Counters that appear when awards fly must not cover these parts.
        foreach (var sight in (UIComponent[])[_title, _frontPage, GlobalProgressBar])
            sight.Object.Add(new KeptClear());
        AddTop();
        _container.Add(_paper.In(Anchor.TopLeft, new(RodOver, RayOver, 0, 0)));
        fade = BlurredWorld();
        Children = [fade, new ScreenVeil(), _container, RewardTooltip];
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    public IReadOnlyList<ArticlesStageView> StagesList => _stages;

    public ArticleProgressView GlobalProgressBar { get; }
    public ArticleAwardTooltip RewardTooltip { get; } = new();
    CoreEventPromoProgress? Week => _promoBehaviour.Progress;

    public async Task Setup(CoreEventPromoBehaviour promo)
    {
        _promoBehaviour = promo;
        _news = new(this);
        promo.Ended.Follow(this);
        // If the week is over, Follow closes the screen.
        if (Week is not { } week || !promo.IsOpen)
            return;
        // Today's article starts when the player does its first task or opens the newspaper, whichever comes first.
        if (week.GetCurrentArticleProgress() is not { Started: true })
            await promo.Send(new CoreEventPromoProgress.UpdateDayEvents { data = promo.Data });
        // If the week has ended during the request, its last state is shown until Follow closes the screen.
        week = Week ?? week;
        _title.Localized(promo.Data.caption);
        GlobalProgressBar.Setup(promo.Data.GlobalAwards, week.GlobalProgress.startLevel);
        _stages = [.. week.Data.dayData.Select((_, index) => new ArticlesStageView(week, index))];
        _columns.Refill(_stages);
        ShowLastSeen(week);
    }

    protected internal override Task OnActivate(bool push)
    {
        _news.Run().Forget();
        return base.OnActivate(push);
    }

    /// <summary>Sets a timer that closes the newspaper at the end of the day. It then opens again with the next article, or the week's last page.</summary>
    protected override void OnOpening()
    {
        // The widgets of finished tasks would cover the headline.
        ProgressWidgets.Instance?.Hide();
        if (Week is { CurrentArticleEnd: { Passed: false } end })
            _dayEnd = Timer.SetTimeout(() => PromoEnd.Close(this).Forget(), end);
    }

    protected internal override Task OnClose()
    {
        _dayEnd?.Stop();
        return base.OnClose();
    }

    protected override void Arrange() => _container.Object.Scale = new(FitWidth(Width + 60));

    /// <summary>Shows the points and the open article that the player saw last.</summary>
    void ShowLastSeen(CoreEventPromoProgress week)
    {
        var seen = StorageData.Data;
        _globalPoints.Text = $"{seen.LastGlobalPoints}";
        GlobalProgressBar.Show(seen.LastGlobalPoints, seen.GetGlobalAwards());
        foreach (var stage in _stages)
            stage.Show();
        int today = week.CurrentArticleIndex, last = Math.Min(seen.LastArticleIndex, today);
        var open = _stages[last];
        if (last < today)
        {
            // A new day has begun since then. The news first replace the old article with today's.
            _stages[today].ShowSoon();
            open.ShowCurrent();
        }
        open.StageBar!.Show(seen.LastPoints, seen.GetArticleAwards());
        if (seen.LastDoneState)
            open.SetDone(animate: false);
    }

    /// <summary>Adds the rod from which the newspaper hangs, the character Ray behind it with his speech bubble, and the close button.</summary>
    void AddTop()
    {
        var rod = new Panel
        {
            With = [new BlockShape(Palette.Wood, 19, 9).Drawn()],
            Children = [RodEnd().On(Anchor.Left), RodEnd().On(Anchor.Right)]
        };
        var ray = Icons.Image("ray", 196);
        ray.Object.Add(new KeptClear());
        var words = SevenDays.ToSpeech(240, 26);
        words.Padding = new(20, 8);
        words.TailLength = 22;
        _paper.Add(
            rod.Sized(height: 44).In(Anchor.FillTop, new(-RodOver, -24, -RodOver, 0)),
            ray.In(Anchor.TopLeft, new(24, -RayOver, 0, 0)),
            words.In(Anchor.TopLeft, new(236, 20, 0, 0)),
            RoundButton.Close(Close).On(Anchor.TopRight, -2));

        static ShapeImage RodEnd() => new BlockShape(Palette.Sign, 31, 9).Drawn().Sized(62, 66);
    }
}
