using Corvane.Events;
using Corvane.Shell;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Events;

/// <summary>The main screen of an event with mini-games. One tab shows the awards and the button for the next game, the other the leaderboard.</summary>
/// <remarks>After a game, the screen opens again and animates the new points. After the event, it only shows the leaderboard.</remarks>
public sealed partial class MinigamesMainScreen : PromoEventMainScreen<MinigamesMainScreen.Data>
{
    /// <summary>The size of the area beside the tabs, in UI units.</summary>
    const float Width = LeaderboardCellView.Width, Height = 768;

    const float SideWidth = 268;

    /// <summary>The indices of the tabs and of their pages.</summary>
    const int RatingTab = 0, PlayTab = 1;

    static readonly Lkey Ranking = "Ranking", Play = "Play";

    readonly WindowTab _playTab = new();
    readonly EventCurrencyRenderer _lives = new();
    readonly EventStreakRenderer _streak = new();
    readonly TabRatingView _ratingDeltaBlock = new();
    readonly Image _host = new() { KeepsAspect = true, TakesPointers = false };
    readonly Panel[] _tabsContent;

    /// <summary>The game result that was shown last. It isn't animated again when the screen is updated.</summary>
    Promotions.CompleteMinigameResponse? _shownResult;

    public MinigamesMainScreen()
    {
        Leaderboard = new(Title);
        var ratingTab = new WindowTab();
        ratingTab.SetData(Ranking, App.Assets.Get<Sprite>("trophy"));
        Tabs = new() { With = [new Column { Gap = 12 }], Children = [ratingTab, _playTab], OnTabChange = _ => OnTabChange() };
        _tabsContent = [new Panel { Children = [Leaderboard] }.In(Anchor.Fill), CreatePlayPage().In(Anchor.Fill)];
        var sky = new Panel { With = [new ShapeImage { Shape = new SkyShape() }, new Mask()] };
        sky.Add(_tabsContent);
        Content.Add(new Row { Gap = 18, Children = [CreateSide().Sized(SideWidth, Height), sky.Sized(Width, Height)] }.In(Anchor.Fill, new(20, 0, 0, 0)));
    }

    public TabBar Tabs { get; }

    public EventLeaderboardsRenderer Leaderboard { get; }

    public EventPersonalScoreProgressRenderer Score { get; } = new();

    public EventMiniGameLevelButtonRenderer PlayButton { get; } = new();

    /// <summary>Opens the screen. Returns null if <paramref name="eventData"/> is null.</summary>
    public static async Task<MinigamesMainScreen?> ShowScreen(TLEEventData? eventData, Data data) =>
        eventData == null ? null : await ScreenController.Screen<MinigamesMainScreen>().Show(data);

    public override async Task Setup(Data data)
    {
        await data.Preload();
        await base.Setup(data);
    }

    /// <summary>Closes the screen and plays the next game. No other screen opens automatically until that game is over.</summary>
    public async Task PlayMinigame()
    {
        if (Locked || data?.MinigamePromo is not { } promo)
            return;
        using (AutoScreenSystem.Lock())
        {
            using (ScreenController.LockScreen())
                await promo.LeaveMainScreen();
            Close();
            bool hasPlayed = await promo.PlayMinigame();
            // After a game, ShowScreenWithGameResult opens this screen again. It doesn't if the event has ended and there is nothing to show.
            bool opensAgain = hasPlayed && (promo.IsOpen || ScreenController.Instance.HasInStack<MinigamesMainScreen>());
            if (opensAgain)
                return;
        }
        // Otherwise, the player is in the town, and the screens that had to wait may open.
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

    /// <summary>Tells the player about a game that was lost because the program was closed. Then starts tutorials that are due.</summary>
    async Task Welcome(TLEEventPromoBehaviour promo)
    {
        await promo.ShowLossMessage();
        if (IsDestroyed || !opened)
            return;
        promo.StartGameTutorial().Forget();
        await MiniGameTutorial.TryStartStreakTutorial(promo);
    }

    /// <summary>Shows the event in its current state. Called when the screen opens, and when the event ends.</summary>
    /// <remarks>
    /// While the event is running, the player can play and look at the leaderboard. When its time is up, new points are still animated, and the
    /// results follow. Later, its icon opens the screen with only the final leaderboard. If nothing of all this exists, the screen closes.
    /// </remarks>
    protected override async Task UpdateData()
    {
        var page = data!;
        if (page.Leaderboard is { } final)
        {
            await ShowFinalLeaderboard(final);
            return;
        }
        var result = page.gameResult;
        bool hasNewPoints = result is { LevelScoreWithStreak: > 0 } && result != _shownResult;
        _shownResult = result;
        if (page.MinigamePromo is not { } promo || !promo.HasContent(hasNewPoints))
        {
            await WaitWhile(() => Locked);
            Close();
            return;
        }
        await ShowEvent(promo, page, hasNewPoints);
        AnimateNextLevel().Forget();
        if (promo.NeedFinalize)
            await ShowResults(promo, hasNewPoints);
    }

    Task ShowFinalLeaderboard(IPromoLeaderboard final)
    {
        ShowTab(RatingTab, canChoose: false);
        _lives.Object.Active = false;
        timerBlock.Object.Active = false;
        _host.Show(final.AwardData.characterData?.icon.GetSprite());
        return Leaderboard.Setup(final);
    }

    /// <summary>Fills the screen with the event's data, and animates new points from the last game.</summary>
    async Task ShowEvent(TLEEventPromoBehaviour promo, Data page, bool hasNewPoints)
    {
        bool isOver = !promo.IsOpen;
        Title.Localized(promo.Data.caption);
        _playTab.SetData(Play, promo.Data.icon.GetSprite());
        _host.Show(promo.AwardData.characterData?.icon.GetSprite());
        // After the event, the tab with the awards is only needed to animate new points.
        ShowTab(isOver && !hasNewPoints ? RatingTab : PlayTab, canChoose: !isOver);
        PlayButton.Object.Active = !isOver;
        timerBlock.Object.Active = promo.IsActiveTimeRange;
        var filling = Task.WhenAll(renderers.Select(block => block.Setup(page)));
        // Setup has shown the lives, which are useless after the event.
        _lives.Object.Active = !isOver;
        await filling;
    }

    /// <summary>Waits until new points have been animated. Then ends the event and shows the player's final awards.</summary>
    async Task ShowResults(TLEEventPromoBehaviour promo, bool hasNewPoints)
    {
        if (hasNewPoints)
        {
            await WaitWhile(() => Score.Locked);
            if (IsDestroyed || !opened)
                return;
            ShowTab(RatingTab, canChoose: false);
        }
        if (promo.CheckPromoFinish() is { } finish)
            await finish;
    }

    async Task WaitWhile(Func<bool> isAnimating)
    {
        while (isAnimating() && !IsDestroyed)
            await 0f;
    }

    /// <summary>Animates the change to the next level and to the current winning streak.</summary>
    async Task AnimateNextLevel()
    {
        // Lets the window open first. After a won game, it is already open, because the score was animated before.
        await Wait.RealSeconds(.3f);
        PlayButton.PlayAnimation();
        _streak.PlayAnimation();
    }

    void ShowHost() => _host.Object.Active = !TutorialSystem.active;

    /// <param name="canChoose">Whether the player can open the other tab. Otherwise the tabs and the help button are hidden.</param>
    void ShowTab(int index, bool canChoose)
    {
        Tabs.Setup();
        Tabs.SetActiveTab(index);
        Tabs.Object.Active = TipsButton.Object.Active = canChoose;
    }

    void OnTabChange()
    {
        _ratingDeltaBlock.UpdateView(data?.MinigamePromo?.RatingOffsetForPlayer(Profile.current?.id) ?? 0);
        for (int i = 0; i < _tabsContent.Length; i++)
            _tabsContent[i].Object.Active = i == Tabs.ActiveTabIndex;
    }

    Panel CreatePlayPage() => new()
    {
        Children =
        [
            Icons.Image("ship1", 196).On(Anchor.BottomLeft, 134, 106),
            Icons.Image("starfishIsland", 230).On(Anchor.BottomRight, 156, 128),
            _streak.In(Anchor.TopLeft, new(28, 24, 0, 0)),
            new EventX2Renderer().On(Anchor.Bottom, 287, 108),
            PlayButton.On(Anchor.Bottom, y: 95),
            Score.In(Anchor.TopLeft)
        ]
    };

    /// <summary>Creates the area beside the pages. It isn't a column, because its parts stay where they are when others are hidden.</summary>
    Panel CreateSide() => new()
    {
        Children =
        [
            Tabs.Sized(SideWidth, 240).In(Anchor.TopLeft),
            _ratingDeltaBlock.On(Anchor.TopRight, 52, 8),
            timerBlock.Sized(254, 62).In(Anchor.TopLeft, new(0, 266, 0, 0)),
            _host.Sized(312, 312).In(Anchor.BottomLeft, new(-28, 0, 0, 52)),
            TipsButton.In(Anchor.TopRight, new(0, 350, 16, 0)),
            _lives.In(Anchor.BottomLeft)
        ]
    };

    public sealed class Data : PromoView.Data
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
