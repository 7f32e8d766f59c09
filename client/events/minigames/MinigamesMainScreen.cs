using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>The main screen of an event with mini-games. One tab shows the awards and the button for the next game, the other the leaderboard.</summary>
/// <remarks>This file creates the screen. MinigamesMainScreen.Content.cs shows an event on it, and MinigamesMainScreen.Games.cs starts games.</remarks>
public sealed partial class MinigamesMainScreen : PromoEventMainScreen<MinigamesMainScreen.Data>
{
    readonly MinigameSide _side;
    readonly TabRatingView _ratingDeltaBlock = new();
    readonly MinigamePlayPage _playPage = new();
    readonly Panel _tabsContent = new() { With = [new ShapeImage { Shape = new SkyShape() }, new Mask()] };

    public MinigamesMainScreen()
    {
        const float height = 768;
        Leaderboard = new(Title);
        RatingTab.SetData(Ranking, App.Assets.Get<Sprite>("trophy"));
        Tabs = new() { With = [new Column { Gap = 12 }], Children = [RatingTab, PlayTab], OnTabChange = OnTabChange };
        _side = new(Tabs, _ratingDeltaBlock, timerBlock, TipsButton);
        _tabsContent.Add(Leaderboard, _playPage.In(Anchor.Fill));
        var columns = new Row { Gap = 18, Children = [_side.Sized(MinigameSide.Width, height), _tabsContent.Sized(LeaderboardCellView.Width, height)] };
        Content.Add(columns.In(Anchor.Fill, new(20, 0, 0, 0)));
    }

    public TabBar Tabs { get; }
    public Tab RatingTab { get; } = new WindowTab();
    public Tab PlayTab { get; } = new WindowTab();
    public EventLeaderboardsRenderer Leaderboard { get; }
    public EventPersonalScoreProgressRenderer Score => _playPage.Score;
    public EventMiniGameLevelButtonRenderer PlayButton => _playPage.PlayButton;

    public static async Task<MinigamesMainScreen?> ShowScreen(TLEEventData? eventData, Data data) =>
        eventData == null ? null : await ScreenController.Screen<MinigamesMainScreen>().Show(data);

    public override async Task Setup(Data data)
    {
        // The base method shows the leaderboard and the pictures immediately.
        await data.Preload();
        await base.Setup(data);
    }

    protected override void ShowTipsScreen() => data?.MinigamePromo?.ShowTipsScreen();

    /// <summary>Opens the page of the selected tab, and shows beside the tabs how the player's rank has changed.</summary>
    void OnTabChange(Tab? selected)
    {
        // The change must be read first, because it counts as seen when the leaderboard's page opens, and is 0 after that.
        _ratingDeltaBlock.UpdateView(data?.MinigamePromo?.RatingOffsetForPlayer(Profile.current?.id) ?? 0);
        Leaderboard.Object.Active = selected == RatingTab;
        _playPage.Object.Active = selected == PlayTab;
    }

    /// <summary>The data of the screen: an event or, after its end, only its final leaderboard.</summary>
    public sealed class Data : PromoView.Data
    {
        /// <summary>The result of a finished game, or null if there is none to show.</summary>
        public Promotions.CompleteMinigameResponse? gameResult { get; init; }

        /// <summary>The final leaderboard, or null if the screen shows an event.</summary>
        public IPromoLeaderboard? Leaderboard { get; private init; }
        public TLEEventPromoBehaviour? MinigamePromo => promo as TLEEventPromoBehaviour;

        public static Data ForLeaderboard(IPromoLeaderboard final) => new() { Leaderboard = final };

        /// <summary>Loads the current leaderboard, and the event's pictures.</summary>
        public override async Task Preload()
        {
            if (MinigamePromo is { } minigame)
                await minigame.GetLeaderboard();
            await base.Preload();
        }
    }
}
