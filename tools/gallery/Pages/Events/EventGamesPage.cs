using Corvane.Gui.Events;
using Corvane.Gui.Games;

namespace Corvane.Gallery;

/// <summary>Shows parts of events with a leaderboard. Buttons open the screens of a sample event and of a dig.</summary>
public sealed class EventGamesPage : GamePage
{
    /// <summary>The players on the leaderboard, beginning with the winner.</summary>
    static readonly SamplePlayer[] Players = [new(0, "Marta", 1412, RankChange: 1), new(1, "Nils", 1388, RankChange: 0), new(2, "Jun", 1120, RankChange: -2)];

    static SampleRaceBehaviour Race => PromoSystem.GameEvents.OfType<SampleRaceBehaviour>().Single();
    static GoldDiggerEventBehavior Dig => PromoSystem.GameEvents.OfType<GoldDiggerEventBehavior>().First();

    /// <summary>A player on the leaderboard.</summary>
    /// <param name="Rank">The rank. The winner has rank 0.</param>
    /// <param name="RankChange">How many ranks the player has moved up. Negative if the player has moved down.</param>
    sealed record SamplePlayer(int Rank, string Name, int Score, int RankChange)
    {
        public TLEPlayerRank<TLEPlayerInfo> ToPlayer() =>
            new() { rank = Rank, score = Score, playerId = Name, payload = new() { nickname = Name, level = 20 } };
    }

    [Template("Gallery/Events/Games")]
    public static async Task<EventGamesPage> Create()
    {
        await SampleGame.StartAsync();
        return new();
    }

    protected override void Fill()
    {
        Add("Screens",
            Line(
                Open("The race", () => Race.ShowMainScreen(Race.CreateScreenData(autoShow: false))),
                Open("A round and its rewards", () => Race.PlayMinigame()),
                Open("More lives", () => Race.ShowNeedLifeScreen())),
            Line(
                Open("A dig", () => Dig.ShowMainScreen(null)),
                Open("Its shop", () => ScreenController.Screen<GoldDiggerShopScreen>().Show(Dig)),
                Open("Its main rewards", () => ScreenController.Screen<MainRewardScreen>().Show(Dig))));
        Add("The leaderboard", [.. Players.Select(CreateLine)]);
        Add("Changes of rank", Line(CreateRankChange(2), CreateRankChange(-3)));
        Add("Messages to players who want to leave a round", Line(CreateMessage(Players[2], ahead: Players[1]), CreateMessageForLeader()));
        Add("Multipliers for several wins in a row", Line([.. new[] { 1, 1.5f, 2, 2.5f }.Select((count, index) => CreateMultiplier(count, isOn: index == 2))]));
        Add("Awards for stages", Line(
            CreateAward("brick", ChainRewardItemView.ViewStyle.Done),
            CreateAward("glass", ChainRewardItemView.ViewStyle.Active),
            CreateAward("metal", ChainRewardItemView.ViewStyle.Lock, isLast: true)));
    }

    /// <summary>Creates a button that opens a screen.</summary>
    static BlockButton Open(string text, Func<Task> open) =>
        new(Tone.Leaf, text) { FontSize = 32, Clicked = () => open().Forget(), Rect = { Size = new(440, 84) } };

    static LeaderboardCellView CreateLine(SamplePlayer player)
    {
        var line = new LeaderboardCellView();
        line.SetData(new(EventLeaderboardsRenderer.CellType.User, player.ToPlayer(),
            Offset: player.RankChange, ScoreSprite: App.Assets.Get<Sprite>("trophy")));
        return line;
    }

    static Panel CreateRankChange(int change)
    {
        var size = new Vector2(120, 60);
        var sign = new TabRatingView();
        sign.UpdateView(change);
        // The row needs the preferred size, and the sign the size itself.
        return new() { Rect = { Size = size, PreferredWidth = size.X, PreferredHeight = size.Y }, Children = [sign] };
    }

    /// <summary>Creates the message for a player who could still overtake the one ahead.</summary>
    static LeaderboardBubbleView CreateMessage(SamplePlayer player, SamplePlayer ahead)
    {
        var message = new LeaderboardBubbleView();
        message.Setup(new LeaderboardBubbleView.Data(
            player.ToPlayer(), ahead.ToPlayer(), score: ahead.Score - player.Score + 1, place: ahead.Rank + 1));
        return message;
    }

    static LeaderboardBubbleView CreateMessageForLeader()
    {
        var message = new LeaderboardBubbleView();
        message.Setup();
        return message;
    }

    static EventMinigameStreakItem CreateMultiplier(float count, bool isOn)
    {
        var multiplier = new EventMinigameStreakItem();
        multiplier.SetData(new(count, isOn: isOn));
        return multiplier;
    }

    static ChainRewardItemView CreateAward(string goods, ChainRewardItemView.ViewStyle style, bool isLast = false)
    {
        var award = new ChainRewardItemView();
        award.SetData(new(SampleGame.Goods(goods, 3), style, HasNext: !isLast));
        return award;
    }
}
