using Corvane.Gui.Events;
using Corvane.Gui.Games;

namespace Corvane.Gallery;

/// <summary>Shows parts of events with a leaderboard. Buttons open the screens of a sample event and of a dig.</summary>
public sealed class EventGamesPage : GamePage
{
    static readonly (string Name, int Score, int Offset)[] Players = [("Marta", 1412, 1), ("Nils", 1388, 0), ("Jun", 1120, -2)];

    static SampleRaceBehaviour Race => PromoSystem.GameEvents.OfType<SampleRaceBehaviour>().Single();
    static GoldDiggerEventBehavior Dig => PromoSystem.GameEvents.OfType<GoldDiggerEventBehavior>().First();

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

        Add("The leaderboard", [.. Players.Select((player, rank) => CreateLine(rank, player.Name, player.Score, player.Offset))]);
        Add("Changes of rank", Line(Shifted(2), Shifted(-3)));

        var ahead = new LeaderboardBubbleView();
        ahead.Setup(new LeaderboardBubbleView.Data(Player(3, Players[2]), Player(1, Players[1]), 269, 2));
        var leader = new LeaderboardBubbleView();
        leader.Setup();
        Add("Messages to players who want to leave a round", Line(ahead, leader));

        var streak = new[] { 1, 1.5f, 2, 2.5f }.Select((count, index) =>
        {
            var step = new EventMinigameStreakItem();
            step.SetData(new(count, isOn: index == 2));
            return step;
        });
        Add("Multipliers for several wins in a row", Line([.. streak]));
        Add("Awards for stages", Line([.. Enumerable.Range(0, 3).Select(stage => CreateAward(stage))]));
    }

    static BlockButton Open(string text, Func<Task> open) =>
        new(Tone.Leaf, text) { FontSize = 32, Clicked = () => open().Forget(), Rect = { Size = new(440, 84) } };

    static TLEPlayerRank<TLEPlayerInfo> Player(int rank, (string Name, int Score, int) player) =>
        new() { rank = rank, score = player.Score, playerId = player.Name, payload = new() { nickname = player.Name, level = 20 } };

    static LeaderboardCellView CreateLine(int rank, string name, int score, int offset)
    {
        var line = new LeaderboardCellView();
        line.SetData(new(EventLeaderboardsRenderer.CellType.User, Player(rank, (name, score, offset)),
            Offset: offset, ScoreSprite: App.Assets.Get<Sprite>("trophy")));
        return line;
    }

    static Panel Shifted(int places)
    {
        var sign = new TabRatingView();
        sign.UpdateView(places);
        return new() { Rect = { Size = new(120, 60), PreferredWidth = 120, PreferredHeight = 60 }, Children = [sign] };
    }

    static ChainRewardItemView CreateAward(int stage)
    {
        var award = new ChainRewardItemView();
        award.SetData(new(
            SampleGame.Goods(stage == 0 ? "brick" : stage == 1 ? "glass" : "metal", 3),
            stage == 0 ? ChainRewardItemView.ViewStyle.Done : stage == 1 ? ChainRewardItemView.ViewStyle.Active : ChainRewardItemView.ViewStyle.Lock,
            HasNext: stage < 2));
        return award;
    }
}
