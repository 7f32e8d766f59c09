using Corvane.Events;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Shell;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Events;

/// <summary>The main screen of an event with mini-games. One tab shows the awards and the button for the next game, the other the leaderboard.</summary>
/// <remarks>After the event, only the leaderboard is left. A mini-game can derive its own screen and register it in its <see cref="PromoKind"/>.</remarks>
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

    /// <summary>The game result that was shown last. It isn't animated again when the screen is updated.</summary>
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

    /// <summary>Opens the main screen of an event's mini-game.</summary>
    /// <returns>Null if <paramref name="eventData"/> is null.</returns>
    public static async Task<MinigamesMainScreen?> ShowScreen(TLEEventData? eventData, Data data) =>
        eventData == null ? null : await (PromoKind.Find(eventData)?.ShowMainScreen?.Invoke(data) ?? ScreenController.Screen<MinigamesMainScreen>().Show(data));

    public override async Task Setup(Data data)
    {
        await data.Preload();
        await base.Setup(data);
    }

    /// <summary>Closes the screen and starts the next game. No other screen opens automatically until that game is over.</summary>
    public async Task PlayMinigame()
    {
        if (Locked || data is not { promo: var promo })
            return;
        using (AutoScreenSystem.Lock())
        {
            using (ScreenController.LockScreen())
                await ((promo as TLEEventPromoBehaviour)?.LeaveMainScreen() ?? Task.CompletedTask);
            Close();
            if (promo is not IEventPlayMinigame game
                || await game.PlayMinigame() && (promo.IsOpen || ScreenController.Instance.HasInStack<MinigamesMainScreen>()))
                return;
        }
        // This screen doesn't open again, because no game was played or the event ended during the game. The screens that had to wait may open now.
        AutoScreenSystem.TryShowScreens().Forget();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // Hides the event's host during tutorials, because tutorials can show the same character.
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
        await promo.ShowLossMessage();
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
        ShowNextGame().Forget();
        if (!promo.NeedFinalize)
            return;
        if (hasWon && !await ShowRanking())
            return;
        if (promo.CheckPromoFinish() is { } finish)
            await finish;
    }

    /// <summary>Animates the change to the next level and to the current winning streak.</summary>
    async Task ShowNextGame()
    {
        // Lets the window open first. After a won game, it is already open, because the score was animated before.
        await Wait.RealSeconds(.3f);
        PlayButton.PlayAnimation();
        _streak.PlayAnimation();
    }

    /// <summary>Waits until the result of the last game has been animated, then switches to the leaderboard.</summary>
    /// <returns>False if the screen was closed during the animation.</returns>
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

    /// <summary>Closes the screen because the event has nothing more to show. Waits until running animations have ended.</summary>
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
        /// <summary>The result of the game that has just ended, or null.</summary>
        public Promotions.CompleteMinigameResponse? gameResult { get; init; }

        /// <summary>The final leaderboard of an event that is over. If it is set, the screen shows nothing else.</summary>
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
