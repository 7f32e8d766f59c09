using Corvane.Events;
using Corvane.Story;

namespace Corvane.Gui.Events;

/// <summary>The main screen of an event with mini-games. One tab shows the awards and the button for the next game, the other the leaderboard.</summary>
/// <remarks>MinigamesMainScreen.Games.cs starts games. After a game, the screen opens again, and MinigamesMainScreen.Content.cs shows the new points.</remarks>
public sealed partial class MinigamesMainScreen : PromoEventMainScreen<MinigamesMainScreen.Data>
{
    /// <summary>The indices of the tabs and of their pages.</summary>
    public const int RatingTab = 0, PlayTab = 1;

    /// <summary>The sizes of the page and of the area beside it, and what stands there, from top to bottom.</summary>
    const float PageWidth = LeaderboardCellView.Width, SideWidth = 268, Height = 768;
    const float TabsHeight = 240, TimerTop = TabsHeight + 26, TimerHeight = 62, TipsTop = TimerTop + TimerHeight + 22;

    static readonly Lkey Ranking = "Ranking", Play = "Play";

    readonly WindowTab _playTab = new();
    readonly MinigamePlayPage _playPage = new();
    readonly UIComponent[] _tabsContent;

    /// <summary>The panel around the player's lives. These show and hide themselves, so the screen hides the panel instead.</summary>
    readonly Panel _lives = new() { Children = [new EventCurrencyRenderer().In(Anchor.BottomLeft)] };
    readonly TabRatingView _ratingDeltaBlock = new();

    /// <summary>The host of the event. Hidden during tutorials, because these can show the same character.</summary>
    readonly Image _host = new() { KeepsAspect = true, TakesPointers = false };

    public MinigamesMainScreen()
    {
        Leaderboard = new(Title);
        var ratingTab = new WindowTab();
        ratingTab.SetData(Ranking, App.Assets.Get<Sprite>("trophy"));
        // The tabs and their pages are in the order of RatingTab and PlayTab.
        Tabs = new() { With = [new Column { Gap = 12 }], Children = [ratingTab, _playTab], OnTabChange = _ => OnTabChange() };
        _tabsContent = [Leaderboard, _playPage.In(Anchor.Fill)];
        var pages = new Panel { With = [new ShapeImage { Shape = new SkyShape() }, new Mask()], Children = [.. _tabsContent] };
        Content.Add(
            new Row { Gap = 18, Children = [CreateSide().Sized(SideWidth, Height), pages.Sized(PageWidth, Height)] }.In(Anchor.Fill, new(20, 0, 0, 0)));
    }

    public TabBar Tabs { get; }
    public EventLeaderboardsRenderer Leaderboard { get; }
    public EventPersonalScoreProgressRenderer Score => _playPage.Score;
    public EventMiniGameLevelButtonRenderer PlayButton => _playPage.PlayButton;

    /// <summary>Opens the screen, which all events with mini-games share. Returns null if there is no <paramref name="eventData"/>.</summary>
    public static async Task<MinigamesMainScreen?> ShowScreen(TLEEventData? eventData, Data data) =>
        eventData == null ? null : await ScreenController.Screen<MinigamesMainScreen>().Show(data);

    public override async Task Setup(Data data)
    {
        await data.Preload();
        await base.Setup(data);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(EventManager.Instance.AddHandler<TutorialSystem.Changed>(_ => ShowHost()));
        ShowHost();
    }

    protected override void ShowTipsScreen() => data?.MinigamePromo?.ShowTipsScreen();

    void ShowHost() => _host.Object.Active = !TutorialSystem.active;

    /// <summary>Opens the page of the selected tab, and shows beside the tabs how the player's rank has changed.</summary>
    void OnTabChange()
    {
        // First, because the leaderboard stores the player's rank when its page opens. After that, there is no change.
        _ratingDeltaBlock.UpdateView(data?.MinigamePromo?.RatingOffsetForPlayer(Profile.current?.id) ?? 0);
        for (int i = 0; i < _tabsContent.Length; i++)
            _tabsContent[i].Object.Active = i == Tabs.ActiveTabIndex;
    }

    /// <summary>Creates the area beside the pages. It isn't a column, because its parts stay where they are when others are hidden.</summary>
    Panel CreateSide() => new()
    {
        Children =
        [
            Tabs.Sized(SideWidth, TabsHeight).In(Anchor.TopLeft),
            _ratingDeltaBlock.On(Anchor.TopRight, 52, 8),
            timerBlock.Sized(SideWidth - 14, TimerHeight).In(Anchor.TopLeft, new(0, TimerTop, 0, 0)),
            _host.Sized(312, 312).In(Anchor.BottomLeft, new(-28, 0, 0, 52)),
            TipsButton.In(Anchor.TopRight, new(0, TipsTop, 16, 0)),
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

        /// <summary>Loads the current leaderboard, and the event's pictures.</summary>
        public override async Task Preload()
        {
            if (MinigamePromo is { } minigame)
                await minigame.GetLeaderboard();
            await base.Preload();
        }
    }
}
