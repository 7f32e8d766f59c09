using Corvane.Events;
using Corvane.Story;

namespace Corvane.Gui.Events;

/// <summary>The main screen of an event with mini-games. One tab shows the awards and the button for the next game, the other the leaderboard.</summary>
/// <remarks>
/// The screen closes when a game starts (MinigamesMainScreen.Games.cs), and then opens again to animate the new points. When the event's time is up, only
/// the leaderboard is left, and the player gets the final awards. After that, an icon can still open the screen with the <see cref="Data.Leaderboard"/>.
/// </remarks>
public sealed partial class MinigamesMainScreen : PromoEventMainScreen<MinigamesMainScreen.Data>
{
    /// <summary>The indices of the tabs and of their pages.</summary>
    public const int RatingTab = 0, PlayTab = 1;

    const float SideWidth = 268, PageWidth = LeaderboardCellView.Width, Height = 768;

    static readonly Lkey Ranking = "Ranking", Play = "Play";

    readonly WindowTab _playTab = new();
    readonly MinigamePlayPage _playPage = new();
    readonly UIComponent[] _tabsContent;
    readonly Panel _lives = new() { Children = [new EventCurrencyRenderer().In(Anchor.BottomLeft)] };
    readonly TabRatingView _ratingDeltaBlock = new();
    readonly Image _host = new() { KeepsAspect = true, TakesPointers = false };

    /// <summary>Whether <see cref="UpdateData"/> must animate the points of the last game. Only true when <see cref="Setup"/> calls it.</summary>
    bool _hasNewPoints;

    public MinigamesMainScreen()
    {
        Leaderboard = new(Title);
        var ratingTab = new WindowTab();
        ratingTab.SetData(Ranking, App.Assets.Get<Sprite>("trophy"));
        Tabs = new() { With = [new Column { Gap = 12 }], Children = [ratingTab, _playTab], OnTabChange = _ => OnTabChange() };
        _tabsContent = [Leaderboard, _playPage.In(Anchor.Fill)];
        var sky = new Panel { With = [new ShapeImage { Shape = new SkyShape() }, new Mask()], Children = [Leaderboard, _playPage] };
        Content.Add(
            new Row { Gap = 18, Children = [CreateSide().Sized(SideWidth, Height), sky.Sized(PageWidth, Height)] }.In(Anchor.Fill, new(20, 0, 0, 0)));
    }

    public TabBar Tabs { get; }
    public EventLeaderboardsRenderer Leaderboard { get; }
    public EventPersonalScoreProgressRenderer Score => _playPage.Score;
    public EventMiniGameLevelButtonRenderer PlayButton => _playPage.PlayButton;

    /// <summary>Opens the screen. Returns null if <paramref name="eventData"/> is null.</summary>
    public static async Task<MinigamesMainScreen?> ShowScreen(TLEEventData? eventData, Data data) =>
        eventData == null ? null : await ScreenController.Screen<MinigamesMainScreen>().Show(data);

    public override async Task Setup(Data data)
    {
        await data.Preload();
        _hasNewPoints = data.gameResult is { LevelScoreWithStreak: > 0 };
        await base.Setup(data);
        _hasNewPoints = false;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(EventManager.Instance.AddHandler<TutorialSystem.Changed>(_ => ShowHost()));
        ShowHost();
    }

    protected override void ShowTipsScreen() => data?.MinigamePromo?.ShowTipsScreen();

    /// <summary>Shows the event in its current state. Called when the screen opens, and when the event ends.</summary>
    protected override async Task UpdateData()
    {
        if (data!.Leaderboard is { } final)
            await ShowFinalLeaderboard(final);
        else if (data.MinigamePromo is { } promo && promo.HasContent(_hasNewPoints))
            await ShowEvent(promo, _hasNewPoints);
        else
        {
            // Nothing is left to show.
            await Await.While(() => Locked && !IsDestroyed);
            Close();
        }
    }

    Task ShowFinalLeaderboard(IPromoLeaderboard final)
    {
        ShowTab(RatingTab, canChoose: false);
        _lives.Object.Active = timerBlock.Object.Active = false;
        _host.Show(final.AwardData.characterData?.icon.GetSprite());
        return Leaderboard.Setup(final);
    }

    /// <summary>Shows the event and animates new points. When its time is up, the player's final awards follow.</summary>
    async Task ShowEvent(TLEEventPromoBehaviour promo, bool hasNewPoints)
    {
        bool canPlay = promo.IsOpen;
        Title.Localized(promo.Data.caption);
        _playTab.SetData(Play, promo.Data.icon.GetSprite());
        _host.Show(promo.AwardData.characterData?.icon.GetSprite());
        ShowTab(canPlay || hasNewPoints ? PlayTab : RatingTab, canChoose: canPlay);
        PlayButton.Object.Active = _lives.Object.Active = canPlay;
        timerBlock.Object.Active = promo.IsActiveTimeRange;
        // Completes when the awards for new points were shown. Other animations of the score may still run.
        await Task.WhenAll(renderers.Select(block => block.Setup(data!)));
        _playPage.AnimateNextLevel().Forget();
        if (promo.NeedFinalize)
            await ShowFinalAwards(promo, hasNewPoints);
    }

    /// <summary>Shows the leaderboard and the player's awards for it. If there are new points, their animation ends first.</summary>
    async Task ShowFinalAwards(TLEEventPromoBehaviour promo, bool hasNewPoints)
    {
        if (hasNewPoints)
        {
            await Await.While(() => Score.Locked && !IsDestroyed);
            if (IsDestroyed || !opened)
                return;
            ShowTab(RatingTab, canChoose: false);
        }
        await (promo.CheckPromoFinish() ?? Task.CompletedTask);
    }

    /// <summary>Shows the host of the event, except during tutorials, because these can show the same character.</summary>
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
