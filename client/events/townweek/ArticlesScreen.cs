using Corvane.Events;
using Corvane.Gui.Shell;

namespace Corvane.Gui.Events;

/// <summary>The newspaper of the town week, with an article for each day. The awards of the whole week are at the top.</summary>
/// <remarks>It opens as the player saw it last. <see cref="News"/> then animates the changes since.</remarks>
public sealed partial class ArticlesScreen : UIScreen, IScreenSetup<CoreEventPromoBehaviour>
{
    const float Width = 1812, Margin = 36;

    /// <summary>How far the character Ray extends above the paper.</summary>
    const float RayOver = 58;

    static readonly Lkey SevenDays = "Seven days,\nseven articles!";

    /// <summary>Contains the paper, and is scaled to fit into the window. The paper's own scale is animated when the screen opens and closes.</summary>
    readonly Panel _container = new Panel { With = [new WindowFit(Width + 60)] }.Sized(Width, 1080);

    readonly Label _title = Lettering.Plain("", 74).Centred();
    readonly GoldenPointsView _goldenPoints = new();
    readonly Row _columns = new() { Gap = ArticlesStageView.Gap };
    CoreEventPromoBehaviour _promoBehaviour = null!;

    /// <summary>The changes since the player last opened the newspaper. Null if the week is over.</summary>
    News? _news;

    Timer? _dayEnd;

    public ArticlesScreen()
    {
        const float headlineY = 74;
        var paper = new Newspaper(Width, 974) { Closing = Close };
        paper.AddRule(y: 136, Margin);
        paper.Add(
            _title.Sized(900, 90).On(Anchor.Top, y: headlineY),
            new RoundButton(Tone.Sky, "help", 30) { With = [UIButton.Open<ArticlesTipScreen>()] }.On(Anchor.TopRight, 80, headlineY),
            _goldenPoints.In(Anchor.TopLeft, new(42, 172, 0, 0)),
            _columns.In(Anchor.Fill, new(Margin, 300, Margin, 0)));
        AddTop(paper);
        _container.Add(paper.In(Anchor.Top, new(0, RayOver, 0, 0)));
        fade = BlurredWorld();
        Children = [fade, new ScreenVeil(), _container, RewardTooltip];
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    /// <summary>The columns with the articles, in the order of the days.</summary>
    public IReadOnlyList<ArticlesStageView> StagesList { get; private set; } = [];

    public ArticleProgressView GlobalProgressBar => _goldenPoints.Bar;
    public ArticleAwardTooltip RewardTooltip { get; } = new();
    CoreEventPromoProgress? Week => _promoBehaviour.Progress;

    public async Task Setup(CoreEventPromoBehaviour promo)
    {
        _promoBehaviour = promo;
        _news = null;
        promo.Ended.Follow(this);
        // If the week is over, Follow closes the screen as soon as it has opened.
        if (Week is not { } week || !promo.IsOpen)
            return;
        // Today's article starts when the player does its first task or opens the newspaper, whichever comes first.
        if (week.GetCurrentArticleProgress() is not { Started: true })
            await promo.Send(new CoreEventPromoProgress.UpdateDayEvents { data = promo.Data });
        // If the week has ended during the request, its last state is shown until Follow closes the screen.
        ShowWeek(Week ?? week);
    }

    protected internal override Task OnActivate(bool push)
    {
        _news?.Run().Forget();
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

    /// <summary>Shows the week as the player saw it last.</summary>
    void ShowWeek(CoreEventPromoProgress week)
    {
        _title.Localized(week.Data.caption);
        GlobalProgressBar.Setup(week.Data.GlobalAwards, week.GlobalProgress.startLevel);
        StagesList = [.. week.Data.dayData.Select((_, index) => new ArticlesStageView(week, index))];
        _columns.Refill(StagesList);
        _news = new(this, week.StartTime);
        _news.ShowLastSeen(week);
    }

    /// <summary>Adds the rod from which the paper hangs, the character Ray with his speech bubble, and the close button.</summary>
    void AddTop(Newspaper paper)
    {
        const float rodOver = 10;
        var rod = new Panel
        {
            With = [new BlockShape(Palette.Wood, 19, 9).Drawn()],
            Children = [RodEnd().On(Anchor.Left), RodEnd().On(Anchor.Right)]
        };
        var ray = Icons.Image("ray", 196);
        var words = SevenDays.ToSpeech(240, 26);
        words.Padding = new(20, 8);
        words.TailLength = 22;
        paper.Add(
            rod.Sized(height: 44).In(Anchor.FillTop, new(-rodOver, -24, -rodOver, 0)),
            ray.In(Anchor.TopLeft, new(24, -RayOver, 0, 0)),
            words.In(Anchor.TopLeft, new(236, 20, 0, 0)),
            RoundButton.Close(Close).On(Anchor.TopRight, -2));
        // Counters that appear when awards fly must not cover these parts.
        _title.Object.Add(new KeptClear());
        ray.Object.Add(new KeptClear());

        static ShapeImage RodEnd() => new BlockShape(Palette.Sign, 31, 9).Drawn().Sized(62, 66);
    }
}
