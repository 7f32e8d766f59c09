using Corvane.Events;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Shell;
using Corvane.Tutorials;

namespace Corvane.Gui.Events;

/// <summary>The newspaper of the town week, with an article for each day. The awards of the whole week are at the top.</summary>
/// <remarks>Animates the changes since the player last opened the newspaper.</remarks>
public sealed partial class ArticlesScreen : UIScreen, IScreenSetup<CoreEventPromoBehaviour>
{
    const float Width = 1812, PaperHeight = 974, PaperTop = 58, Margin = 36, Top = 300;

    static readonly Lkey SevenDays = "Seven days,\nseven articles!";

    readonly Newspaper _paper;
    readonly Panel _container = new() { Rect = { Size = new(Width + 20, 1080) } };
    readonly Panel _columns = new();
    readonly Label _title = Lettering.Plain("", 74).Centred(), _globalPoints = Lettering.Outlined("", 44);
    readonly Image _frontPage = Icons.Image("frontPage", 112);

    /// <summary>Locked while the player is receiving awards. If the newspaper opens again during that time, it animates its changes afterwards.</summary>
    readonly NestedLock _giving = new();

    ArticlesStageView[] _stages = [];
    CoreEventPromoBehaviour _promoBehaviour = null!;
    Timer? _dayEnd;

    /// <summary>
    /// Locked while changes are being animated. Replaced whenever the newspaper opens, which stops animations that still use the previous
    /// lock.
    /// </summary>
    NestedLock _showing = new();

    public ArticlesScreen()
    {
        _paper = new(Width, PaperHeight) { Closing = Close };
        GlobalProgressBar = new(Tone.Honey, Width - 260, 44, "frontPage");
        _paper.AddRule(Margin, 136, Width - 2 * Margin);
        _paper.Add(
            _title.Around(Width / 2, 74, 900, 90),
            new RoundButton(Tone.Sky, "help", 30) { With = [UIButton.Open<ArticlesTipScreen>()] }.Around(Width - 80, 74),
            _frontPage.Around(98, 218), _globalPoints.Around(98, 254),
            GlobalProgressBar.Around(Width / 2 + 60, 216),
            _columns.At(Margin, Top, Width - 2 * Margin, ArticlesStageView.Height));
        foreach (var sight in (UIComponent[])[_title, _frontPage, GlobalProgressBar])
            sight.Object.Add(new KeptClear());
        AddRod();
        _container.Add(_paper.At(10, PaperTop));
        fade = BlurredWorld();
        Children = [fade, new ScreenVeil(), _container, RewardTooltip];
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    public IReadOnlyList<ArticlesStageView> StagesList => _stages;

    public ArticleProgressView GlobalProgressBar { get; }

    /// <summary>The tooltip for awards. It is drawn above everything else on the screen.</summary>
    public ArticleAwardTooltip RewardTooltip { get; } = new();

    CoreEventPromoProgress? Week => _promoBehaviour.Progress;

    public async Task Setup(CoreEventPromoBehaviour promo)
    {
        (_promoBehaviour, _showing) = (promo, new());
        promo.Ended.Follow(this);
        if (Week is not { } week || !promo.IsOpen)
            return;
        // Today's article starts when the player does its first task or opens the newspaper, whichever comes first.
        if (week.GetCurrentArticleProgress() is not { Started: true })
            await promo.Send(new CoreEventPromoProgress.UpdateDayEvents { data = promo.Data });
        week = Week ?? week;
        var (seen, own) = (StorageData.Data, CoreEventPromoBehaviour.StorageData.Data);
        _title.Localized(promo.Data.caption);
        _globalPoints.Text = $"{seen.LastGlobalPoints}";
        GlobalProgressBar.Setup(promo.Data.GlobalAwards, week.GlobalProgress.startLevel);
        GlobalProgressBar.Show(seen.LastGlobalPoints, Math.Max(0, own.lastGoldenAwardIndex));

        _columns.Object.DestroyChildren();
        _stages = [.. promo.Data.dayData.Select((_, index) => new ArticlesStageView(week, index))];
        int current = week.CurrentArticleIndex;
        foreach (var stage in _stages)
        {
            _columns.Add(stage);
            stage.Show();
        }
        if (seen.LastArticleIndex < current)
        {
            _stages[current].ShowSoon();
            // Shows the article that was today's when the player last opened the newspaper. UpdateView then animates the change to the current one.
            _stages[seen.LastArticleIndex].ShowCurrent();
            ShowProgress(_stages[seen.LastArticleIndex]);
        }
        else
            ShowProgress(_stages[current]);
        Layout();

        void ShowProgress(ArticlesStageView stage)
        {
            stage.StageBar!.Show(seen.LastPoints, Math.Max(0, own.lastAwardIndex));
            if (seen.LastDoneState)
                stage.SetDone(animate: false);
        }
    }

    protected internal override Task OnActivate(bool push)
    {
        UpdateView().Forget();
        return base.OnActivate(push);
    }

    /// <summary>Sets a timer that closes the newspaper at the end of the day. It then opens again with the next article, or the week's last page.</summary>
    protected internal override Task OnOpen()
    {
        // The widgets of finished tasks would cover the headline.
        ProgressWidgets.Instance?.Hide();
        if (Week is { CurrentArticleEnd: { Passed: false } end })
            _dayEnd = Timer.SetTimeout(() => PromoEnd.Close(this).Forget(), end);
        return base.OnOpen();
    }

    protected internal override Task OnClose()
    {
        _dayEnd?.Stop();
        return base.OnClose();
    }

    protected override void Arrange() => _container.Object.Scale = new(FitWidth(Width + 60));

    /// <summary>Animates the changes since the player last opened the newspaper, one after another.</summary>
    async Task UpdateView()
    {
        var paper = _showing;
        if (paper.Locked)
            return;
        using var busy = paper.Lock();
        while (_giving.Locked)
            await 0f;
        if (paper == _showing && opened)
            await ShowNews(paper);
    }

    async Task ShowNews(NestedLock paper)
    {
        var (seen, own) = (StorageData.Data, CoreEventPromoBehaviour.StorageData.Data);
        if (Week is not { } week || !_promoBehaviour.IsOpen)
            return;
        int index = week.CurrentArticleIndex, last = seen.LastArticleIndex;
        seen.LastArticleIndex = index;
        if (last < index)
        {
            (seen.LastPoints, seen.LastDoneState, own.lastAwardIndex) = (0, false, 0);
            await Wait.RealSeconds(.5f);
            if (!Goes())
                return;
            await Task.WhenAll(_stages[last].SwitchToReady(Layout), _stages[index].SwitchToCurrent(Layout));
        }
        // Tutorials can't start during a transition. If another screen then covers the newspaper, this method runs again when that screen closes.
        while (ScreenController.Instance.InTransition)
            await 0f;
        if (!active || !Goes())
            return;
        await CoreEventTutorial.TryStartMain();
        if (week.GetCurrentArticleProgress() is not { } article)
            return;
        await CoreEventTutorial.TryStartAwards(article);
        await Wait.RealSeconds(.5f);
        if (!Goes())
            return;

        var stage = _stages[index];
        seen.LastPoints = article.points;
        own.lastAwardIndex = article.awardIndex;
        stage.ShowPoints();
        if (stage.StageBar is { } bar)
            await bar.Advance(article.points);
        // If the player has closed the newspaper, the remaining changes are animated when it opens again.
        if (!Goes())
            return;
        stage.SetDone(animate: !seen.LastDoneState);
        seen.LastDoneState = article.awardIndex >= week.CurrentDayData!.Awards.Length;
        if (week is { CanTakeReward: true, NeedSummarize: false })
            await TakeAwards(week, stage, Goes);
        else
            await ShowGlobalPoints(week, stage);

        // Returns whether the newspaper hasn't been closed or reopened since this animation began, and the same town week is still running.
        bool Goes() => paper == _showing && !IsDestroyed && opened && Week is { } now && now.StartTime == week.StartTime;
    }

    /// <summary>Gives the player all available awards and shows them, even if the newspaper closes meanwhile. Then opens the chests among them.</summary>
    async Task TakeAwards(CoreEventPromoProgress week, ArticlesStageView stage, Func<bool> goes)
    {
        using (_giving.Lock())
        using (AutoScreenSystem.Lock())
        {
            // Copied, because the request clears the lists.
            ItemStack[] articleAwards = [.. week.ArticleAwards], globalAwards = [.. week.GlobalAwards];
            await new Promotions.SummarizeCoreEventAwards();
            await ShowAwards(articleAwards);
            if (goes())
                await ShowGlobalPoints(week, stage);
            await ShowAwards(globalAwards);
        }
        if (!IsDestroyed)
            AutoScreenSystem.TryShowScreens().Forget();
    }

    /// <summary>Animates how new golden points fly from the article to the progress bar of the whole week.</summary>
    async Task ShowGlobalPoints(CoreEventPromoProgress week, ArticlesStageView stage)
    {
        var (seen, own) = (StorageData.Data, CoreEventPromoBehaviour.StorageData.Data);
        int points = week.GlobalProgress.points, earned = points - seen.LastGlobalPoints;
        (seen.LastGlobalPoints, own.lastGoldenAwardIndex) = (points, week.GlobalProgress.awardIndex);
        if (earned > 0 && week.Data.goldAwardItem is { } sheet)
        {
            DropSystem.Fly([ItemStack.SpecialItem(sheet, earned)], stage.Rect.ScreenAt(.5f, .3f), _frontPage.Rect.ScreenAt(.5f, .5f), this);
            await Wait.RealSeconds(DropSystem.GetDropTime(1));
            DropSystem.GetPunchTween(_frontPage.Object);
        }
        _globalPoints.Text = $"{points}";
        await GlobalProgressBar.Advance(points);
    }

    Task ShowAwards(ItemStack[] awards) =>
        awards.Length > 0 && !IsDestroyed
            ? ScreenController.Screen<SuccessBuyScreen>().Show((IEnumerable<ItemStack>)awards).WaitForClose()
            : Task.CompletedTask;

    /// <summary>Positions the articles side by side.</summary>
    void Layout()
    {
        float left = 0;
        foreach (var stage in _stages)
        {
            stage.At(left, 0);
            left += stage.Rect.Size.X + ArticlesStageView.Gap;
        }
    }

    /// <summary>Adds the rod from which the newspaper hangs, with the character Ray behind it.</summary>
    void AddRod()
    {
        var rod = new Panel { With = [new ShapeImage { Shape = new BlockShape(Palette.Wood, 19, 9), TakesPointers = false }] }.At(-10, -24, Width + 20, 44);
        foreach (float x in (float[])[0, Width + 20])
            rod.Add(new ShapeImage { Shape = new BlockShape(Palette.Sign, 31, 9), TakesPointers = false }.Around(x, 22, 62, 66));
        var (ray, words) = (Icons.Image("ray", 196), SevenDays.ToSpeech(240, 26));
        ray.Object.Add(new KeptClear());
        (words.Padding, words.TailLength) = (new(20, 8), 22);
        _paper.Add(rod, ray.At(24, -58), words.At(236, 20), RoundButton.Close(Close).Around(Width + 2, 0));
    }
}
