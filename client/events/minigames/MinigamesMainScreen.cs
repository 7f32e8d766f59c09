using Corvane.Events;
using Corvane.Story;

namespace Corvane.Gui.Events;

/// <summary>The main screen of an event with mini-games. One tab shows the awards and the button for the next game, the other the leaderboard.</summary>
/// <remarks>MinigamesMainScreen.Games.cs starts games. After a game, the screen opens again, and MinigamesMainScreen.Content.cs shows the new points.</remarks>
public sealed partial class MinigamesMainScreen : PromoEventMainScreen<MinigamesMainScreen.Data>
{
    /// <summary>The indices of the tabs. ShowEvent in MinigamesMainScreen.Content.cs sets the text and the icon of the second one.</summary>
    public const int RatingTab = 0, PlayTab = 1;

    /// <summary>The height of the pages and of the area beside them, and the width of this area.</summary>
    const float Height = 768, SideWidth = 268;

    readonly MinigamePlayPage _playPage = new();

    /// <summary>The tabs from top to bottom, each with the page that it opens.</summary>
    readonly (WindowTab Tab, UIComponent Page)[] _tabsContent;

    /// <summary>The panel around the player's lives. These show and hide themselves, so the screen hides the panel instead.</summary>
    readonly Panel _lives = new() { Children = [new EventCurrencyRenderer().In(Anchor.BottomLeft)] };
    readonly TabRatingView _ratingDeltaBlock = new();

    /// <summary>The host of the event. Hidden during tutorials, because these can show the same character.</summary>
    readonly Image _host = new() { KeepsAspect = true, TakesPointers = false };

    public MinigamesMainScreen()
    {
        Leaderboard = new(Title);
        _tabsContent = [(new(), Leaderboard), (new(), _playPage.In(Anchor.Fill))];
        _tabsContent[RatingTab].Tab.SetData(Ranking, App.Assets.Get<Sprite>("trophy"));
        Tabs = new() { With = [new Column { Gap = 12 }], Children = [.. _tabsContent.Select(tab => tab.Tab)], OnTabChange = OnTabChange };
        var pages = new Panel { With = [new ShapeImage { Shape = new SkyShape() }, new Mask()], Children = [.. _tabsContent.Select(tab => tab.Page)] };
        var side = CreateSide().Sized(SideWidth, Height);
        Content.Add(new Row { Gap = 18, Children = [side, pages.Sized(LeaderboardCellView.Width, Height)] }.In(Anchor.Fill, new(20, 0, 0, 0)));
    }

    public TabBar Tabs { get; }
    public EventLeaderboardsRenderer Leaderboard { get; }
    public EventPersonalScoreProgressRenderer Score => _playPage.Score;
    public EventMiniGameLevelButtonRenderer PlayButton => _playPage.PlayButton;

    /// <summary>Opens the screen. If there is no event, opens nothing and returns null.</summary>
    /// <param name="eventData">The record of the event, or null if there is none. The screen itself only uses <paramref name="data"/>.</param>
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
    void OnTabChange(Tab? selected)
    {
        // The change must be read first, because it counts as seen when the leaderboard's page opens, and is 0 after that.
        _ratingDeltaBlock.UpdateView(data?.MinigamePromo?.RatingOffsetForPlayer(Profile.current?.id) ?? 0);
        foreach (var (tab, page) in _tabsContent)
            page.Object.Active = tab == selected;
    }

    /// <summary>Creates the area beside the pages. From top to bottom: the tabs, the remaining time, the help button, the host and the lives.</summary>
    Panel CreateSide() => new()
    {
        // Not a column, because no part may move when another is hidden.
        Children =
        [
            Tabs.Sized(SideWidth, 240).In(Anchor.TopLeft),
            _ratingDeltaBlock.On(Anchor.TopRight, 52, 8),
            timerBlock.Sized(SideWidth - 14, 62).In(Anchor.TopLeft, new(0, 266, 0, 0)),
            // The host's picture has empty edges, so it can be wider than this area.
            _host.Sized(312, 312).In(Anchor.BottomLeft, new(-28, 0, 0, 52)),
            TipsButton.In(Anchor.TopRight, new(0, 350, 16, 0)),
            _lives.In(Anchor.Fill)
        ]
    };

    /// <summary>What the screen shows: either an event (<c>promo</c>), or only the final <see cref="Leaderboard"/> of an event that is over.</summary>
    public sealed class Data : PromoView.Data
    {
        /// <summary>The result of a finished game, or null if there is none to show.</summary>
        public Promotions.CompleteMinigameResponse? gameResult { get; init; }

        /// <summary>The final leaderboard, or null if the screen shows an event.</summary>
        public IPromoLeaderboard? Leaderboard { get; init; }

        /// <summary>The event, with its own type.</summary>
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
