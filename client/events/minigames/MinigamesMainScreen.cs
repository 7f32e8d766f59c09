using Corvane.Events;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Shell;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Events;

/// <summary>The main screen of an event of games: on one tab the way to the awards and the next game, on the other the ranking. When the event is over, only the ranking is left.</summary>
/// <remarks>Games may derive their own, and name it to <see cref="PromoKind"/>.</remarks>
public partial class MinigamesMainScreen : PromoEventMainScreen<MinigamesMainScreen.Data>
{
    const float Left = 306, Width = LeaderboardCellView.Width, Height = 768;
    const int RatingTab = 0, PlayTab = 1;

    static readonly Lkey Ranking = "Ranking", Play = "Play";

    readonly WindowTab _playTab = new();
    readonly TabBar _tabs;
    readonly EventLeaderboardsRenderer _leaderboard;
    readonly EventCurrencyRenderer _lives = new();
    readonly EventStreakRenderer _streak = new();
    readonly TabRatingView _ratingDeltaBlock = new();
    readonly Image _host = new() { KeepsAspect = true, TakesPointers = false };
    readonly Panel[] _tabsContent;

    /// <summary>The screen may be set up again while it is open.</summary>
    Promotions.CompleteMinigameResponse? _shownResult;

    public MinigamesMainScreen()
    {
        _leaderboard = new(Title);
        var ratingTab = new WindowTab();
        ratingTab.SetData(Ranking, App.Assets.Get<Sprite>("trophy"));
        _tabs = new() { With = [new Column { Gap = 12 }], Children = [ratingTab, _playTab], OnTabChange = OnTabChange };
        _tabsContent =
        [
            Page(_leaderboard),
            Page(
                Icons.Image("ship1", 196).Around(134, 662), Icons.Image("starfishIsland", 230).Around(1150, 640),
                _streak.At(28, 24), new EventX2Renderer().Around(940, 660), PlayButton.Around(Width / 2, 673), Score.At(0, 0)),
        ];
        var sky = new Panel { With = [new ShapeImage { Shape = new SkyShape() }, new Mask()] };
        sky.Add(_tabsContent);
        Content.Add(
            _tabs.At(20, 0, 268, 240), _ratingDeltaBlock.Around(236, 8), timerBlock.At(20, 266, 254, 62),
            _host.At(-8, 404, 312, 312), TipsButton.At(204, 350), _lives.At(20, 688), sky.At(Left, 0, Width, Height));
    }

    public TabBar Tabs => _tabs;

    public EventLeaderboardsRenderer Leaderboard => _leaderboard;

    public EventPersonalScoreProgressRenderer Score { get; } = new();

    public EventMiniGameLevelButtonRenderer PlayButton { get; } = new();

    /// <summary>Opens the main screen of the game that the event is about.</summary>
    /// <returns>Null without an event.</returns>
    public static async Task<MinigamesMainScreen?> ShowScreen(TLEEventData? eventData, Data data) =>
        eventData == null ? null : await (PromoKind.Find(eventData)?.ShowMainScreen?.Invoke(data) ?? ScreenController.Screen<MinigamesMainScreen>().Show(data));

    public override async Task Setup(Data data)
    {
        await data.Preload();
        await base.Setup(data);
    }

    /// <summary>Leaves for the game. Nothing else opens in between.</summary>
    public async Task PlayMinigame()
    {
        if (Locked || data is not { promo: var promo })
            return;
        using (AutoScreenSystem.Lock())
        {
            using (ScreenController.LockScreen())
                await ((promo as TLEEventPromoBehaviour)?.LeaveMainScreen() ?? Task.CompletedTask);
            Close();
            if (promo is not IEventPlayMinigame game || await game.PlayMinigame() && (promo.IsOpen || ScreenController.Instance.HasInStack<MinigamesMainScreen>()))
                return;
        }
        // The event may have ended during the game, or before it could begin.
        AutoScreenSystem.TryShowScreens().Forget();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // Lessons are the host's, too, who can't be there twice.
        OwnWhileEnabled(EventManager.Instance.AddHandler<TutorialSystem.Changed>(_ => ShowHost()));
        ShowHost();
    }

    protected override void ShowTipsScreen() => data?.MinigamePromo?.ShowTipsScreen();

    protected internal override async Task OnOpen()
    {
        await base.OnOpen();
        if (data?.MinigamePromo is { } promo)
            Welcome(promo).Forget();
    }

    async Task Welcome(TLEEventPromoBehaviour promo)
    {
        await promo.TellOfLoss();
        if (IsDestroyed || !opened)
            return;
        promo.StartGameTutorial().Forget();
        await MiniGameTutorial.TryStartStreakTutorial(promo);
    }

    protected override async Task UpdateData()
    {
        if (data is not { } page)
            return;
        if (page.Leaderboard is { } summary)
        {
            ShowTab(RatingTab, canChoose: false);
            _lives.Object.Active = timerBlock.Object.Active = false;
            _host.Show(summary.AwardData.characterData?.icon.GetSprite());
            await _leaderboard.Setup(summary);
            return;
        }
        bool hasWon = page.gameResult is { LevelScoreWithStreak: > 0 } won && won != _shownResult;
        _shownResult = page.gameResult;
        if (page.MinigamePromo is not { } promo || !promo.HasNews(hasWon ? page.gameResult : null))
        {
            await CloseWhenFree();
            return;
        }
        bool isOver = !promo.IsOpen;
        Title.Localized(promo.Data.caption);
        _playTab.SetData(Play, promo.Data.icon.GetSprite());
        _host.Show(promo.AwardData.characterData?.icon.GetSprite());
        ShowTab(isOver && !hasWon ? RatingTab : PlayTab, canChoose: !isOver);
        PlayButton.Object.Active = !isOver;
        var filling = Task.WhenAll(renderers.Select(block => block.Setup(page)));
        _lives.Object.Active = !isOver;
        timerBlock.Object.Active = promo.IsActiveTimeRange;
        await filling;
        PlayButton.PlayAnimation();
        _streak.PlayAnimation();
        if (!promo.NeedFinalize)
            return;
        if (hasWon && !await ShowRanking())
            return;
        if (promo.CheckPromoFinish() is { } finish)
            await finish;
    }

    /// <summary>First the player sees what the last game has brought.</summary>
    /// <returns>False when they have left before that.</returns>
    async Task<bool> ShowRanking()
    {
        while (Score.Locked && !IsDestroyed)
            await 0f;
        if (IsDestroyed || !opened)
            return false;
        ShowTab(RatingTab, canChoose: false);
        return true;
    }

    void ShowHost() => _host.Object.Active = !TutorialSystem.active;

    void ShowTab(int index, bool canChoose)
    {
        _tabs.Setup();
        _tabs.SetActiveTab(index);
        _tabs.Object.Active = TipsButton.Object.Active = canChoose;
    }

    void OnTabChange(Tab? tab)
    {
        _ratingDeltaBlock.UpdateView(data?.MinigamePromo?.RatingOffsetForPlayer(Profile.current?.id) ?? 0);
        for (int i = 0; i < _tabsContent.Length; i++)
            _tabsContent[i].Object.Active = i.Equals(tab?.key);
    }

    /// <summary>The event is gone. What is being shown of it comes to its end first.</summary>
    async Task CloseWhenFree()
    {
        while (Locked && !IsDestroyed)
            await 0f;
        Close();
    }

    static Panel Page(params ReadOnlySpan<UIComponent> blocks)
    {
        var page = new Panel { Rect = { Anchor = Anchor.Fill, Margins = 0 } };
        page.Add(blocks);
        return page;
    }

    /// <inheritdoc/>
    public class Data : PromoView.Data
    {
        /// <summary>Of the game that has just ended.</summary>
        public Promotions.CompleteMinigameResponse? gameResult { get; init; }

        /// <summary>Of an event that is over. It is all that the screen shows then.</summary>
        public IPromoLeaderboard? Leaderboard { get; init; }

        public TLEEventPromoBehaviour? MinigamePromo => promo as TLEEventPromoBehaviour;

        public override async Task Preload()
        {
            if (MinigamePromo is { } minigame)
                await minigame.GetLeaderboard();
            await base.Preload();
        }
    }
}
