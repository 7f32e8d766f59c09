using Corvane.Events;
using Corvane.Shell;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Events;

/// <summary>The main screen of an event with mini-games. One tab shows the awards and the button for the next game, the other the leaderboard.</summary>
/// <remarks>
/// The screen closes when a game starts, and then opens again to animate the new points. When the event's time is up, only the leaderboard is left, and the
/// player gets the final awards. After that, an icon can still open the screen with the stored <see cref="Data.Leaderboard"/>.
/// </remarks>
public sealed partial class MinigamesMainScreen : PromoEventMainScreen<MinigamesMainScreen.Data>
{
    /// <summary>The size of the area beside the tabs, in UI units.</summary>
    const float Width = LeaderboardCellView.Width, Height = 768;

    const float SideWidth = 268;

    /// <summary>The indices of the tabs and of their pages.</summary>
    public const int RatingTab = 0, PlayTab = 1;

    static readonly Lkey Ranking = "Ranking", Play = "Play";

    readonly WindowTab _playTab = new();
    readonly Panel _lives = new() { Children = [new EventCurrencyRenderer().In(Anchor.BottomLeft)] };
    readonly EventStreakRenderer _streak = new();
    readonly TabRatingView _ratingDeltaBlock = new();
    readonly Image _host = new() { KeepsAspect = true, TakesPointers = false };
    readonly Panel[] _tabsContent;

    /// <summary>Whether the last game has brought points that <see cref="UpdateData"/> hasn't shown yet.</summary>
    bool _hasNewPoints;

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
        _hasNewPoints = data.gameResult is { LevelScoreWithStreak: > 0 };
        await base.Setup(data);
    }

    /// <summary>Closes the screen and plays the next game.</summary>
    public async Task PlayMinigame()
    {
        if (Locked || data?.MinigamePromo is not { } promo)
            return;
        bool opensAgain = await LeaveForGame(promo);
        // Otherwise, the player is in the town, and the screens that had to wait may open.
        if (!opensAgain)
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

    /// <summary>Shows the event in its current state. Called when the screen opens, and when the event ends.</summary>
    protected override async Task UpdateData()
    {
        bool hasNewPoints = _hasNewPoints;
        _hasNewPoints = false;
        if (data!.Leaderboard is { } final)
            await ShowFinalLeaderboard(final);
        else if (data.MinigamePromo is { } promo && promo.HasContent(hasNewPoints))
            await ShowEvent(promo, hasNewPoints);
        else
            await CloseWhenUnlocked();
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

    /// <summary>Closes the screen and plays the next game. No other screen opens automatically until that game is over.</summary>
    /// <returns>Whether this screen opens again, to show the result of the game.</returns>
    async Task<bool> LeaveForGame(TLEEventPromoBehaviour promo)
    {
        using var quiet = AutoScreenSystem.Lock();
        using (ScreenController.LockScreen())
            await promo.LeaveMainScreen();
        Close();
        bool hasPlayed = await promo.PlayMinigame();
        // If the event has ended during the game, ShowScreenWithGameResult opens this screen only if there is something to show.
        return hasPlayed && (promo.IsOpen || ScreenController.Instance.HasInStack<MinigamesMainScreen>());
    }

    Task ShowFinalLeaderboard(IPromoLeaderboard final)
    {
        ShowTab(RatingTab, canChoose: false);
        _lives.Object.Active = timerBlock.Object.Active = false;
        _host.Show(final.AwardData.characterData?.icon.GetSprite());
        return Leaderboard.Setup(final);
    }

    /// <summary>Shows the event and animates new points. When its time is up, the leaderboard and the player's final awards follow.</summary>
    async Task ShowEvent(TLEEventPromoBehaviour promo, bool hasNewPoints)
    {
        await FillPages(promo, hasNewPoints);
        AnimateNextLevel().Forget();
        if (!promo.NeedFinalize)
            return;
        if (hasNewPoints)
        {
            // FillPages waits only for awards, not for other animations of the score.
            await Await.While(() => Score.Locked && !IsDestroyed);
            if (IsDestroyed || !opened)
                return;
            ShowTab(RatingTab, canChoose: false);
        }
        if (promo.CheckPromoFinish() is { } finish)
            await finish;
    }

    /// <summary>Shows the event's data. The task completes when awards for new points have been animated.</summary>
    Task FillPages(TLEEventPromoBehaviour promo, bool hasNewPoints)
    {
        bool canPlay = promo.IsOpen;
        Title.Localized(promo.Data.caption);
        _playTab.SetData(Play, promo.Data.icon.GetSprite());
        _host.Show(promo.AwardData.characterData?.icon.GetSprite());
        ShowTab(canPlay || hasNewPoints ? PlayTab : RatingTab, canChoose: canPlay);
        PlayButton.Object.Active = _lives.Object.Active = canPlay;
        timerBlock.Object.Active = promo.IsActiveTimeRange;
        return Task.WhenAll(renderers.Select(block => block.Setup(data!)));
    }

    async Task CloseWhenUnlocked()
    {
        await Await.While(() => Locked && !IsDestroyed);
        Close();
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
        Tabs.SetActiveTab(index);
        Tabs.Object.Active = TipsButton.Object.Active = canChoose;
    }

    void OnTabChange()
    {
        // The leaderboard stores the player's rank when its page opens. After that, no change would be left to show.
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
            _lives.In(Anchor.Fill)
        ]
    };

    public sealed class Data : PromoView.Data
    {
        /// <summary>The result of the game that has just ended, or null.</summary>
        public Promotions.CompleteMinigameResponse? gameResult { get; init; }

        /// <summary>The final leaderboard of an event that is over. If it is set, the screen shows nothing else.</summary>
        public IPromoLeaderboard? Leaderboard { get; init; }

        /// <summary>The event, or null if only its <see cref="Leaderboard"/> is left.</summary>
        public TLEEventPromoBehaviour? MinigamePromo => promo as TLEEventPromoBehaviour;

        public override async Task Preload()
        {
            if (MinigamePromo is { } minigame)
                await minigame.GetLeaderboard();
            await base.Preload();
        }
    }
}
