using System.Text.Json;
using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the events that the server sends to the analytics service.</summary>
public sealed class AnalyticsTests
{
    static readonly SeasonPassData Season = ContentFiles.Get<SeasonPassData>("lanternWalk");

    /// <summary>The keys with which the data of a level-up event begin. They describe the event itself.</summary>
    static readonly string[] EventKeys =
        ["event_type", "event_action", "event_detail", "timestamp", "server_region", "app_version", "level", "details"];

    /// <summary>The keys with which the data of each event end. They describe the player.</summary>
    static readonly string[] PlayerKeys =
        ["player_level", "ltv", "exp_groups", "pipeline_id", "player_id", "install_timestamp", "install_app_version", "platform", "session_id", "uuid"];

    /// <summary>The events that the server has sent.</summary>
    readonly List<AnalyticsEvent> _events = [];

    public AnalyticsTests()
    {
        TestServices.Use<IStatisticEventReceiver>(new Receiver(_events));
        TestServices.Use(new TestAccounts().Service);
    }

    [Fact]
    public async Task AnalyticsEventsDescribeThePlayer()
    {
        var game = await LogIn();
        Assert.Equal([.. EventKeys, .. PlayerKeys], (await ReportLevelUp(game)).Keys);
    }

    [Fact]
    public async Task AnalyticsEventsMentionTheSeasonAndTheRunningEvent()
    {
        var game = await LogIn();
        await game.Play(new TestRequests.BuildFullTown { level = 20, storage = 500 });
        game.MoveTo(game.Ask(() => Season.NearestSchedule.EndTime));
        await game.Play(new SeasonPass.Start { item = Season });
        await game.StartPromotion(TestEvents.Fair);
        var data = await ReportLevelUp(game);
        Assert.Equal([.. EventKeys, "seasonpass_id", "golden_ticket", "minievent_guid", .. PlayerKeys], data.Keys);
        Assert.Equal(Season.itemId.ToKeyString(), data["seasonpass_id"]);
        Assert.Equal(0, data["golden_ticket"]);
        Assert.Equal(21, data["player_level"]);
    }

    [Fact]
    public async Task OnlyTransactionsOfTheSameRequestShareAnId()
    {
        var game = await GamePlayer.Create();
        _events.Clear();
        for (int i = 0; i < 2; i++)
            await game.Give(ItemStack.Money(1), ItemStack.Cash(1));
        // Each of the two requests makes two transactions: one for the coin and one for the diamond.
        object[] ids = [.. _events.Select(analyticsEvent => analyticsEvent.GetDataElements()["transaction_id"])];
        Assert.Equal(4, ids.Length);
        Assert.Equal(ids[0], ids[1]);
        Assert.Equal(ids[2], ids[3]);
        Assert.NotEqual(ids[0], ids[2]);
    }

    /// <summary>The game's code assembles the details as a text. It must be valid JSON, because analytics services parse it.</summary>
    [Fact]
    public async Task DetailsOfABlastRoundAreValidJson()
    {
        var sort = ContentFiles.Get<BlastEventData>("greatSort");
        var game = await GamePlayer.Create();
        game.MoveTo(game.Ask(() => sort.NearestSchedule).startTime + Duration.Hours(1));
        await game.Play(new TestRequests.SetLevel { level = sort.level });
        await game.StartPromotion(sort);
        await game.Play(new Promotions.StartMinigame { data = sort });
        var round = game.Ask(() => Promotions.InstanceReadonly.progress.Values.OfType<BlastEventPromoProgress>().Single());
        var tool = sort.expendables[0].item!;
        string start = game.Ask(() => AnalyticsBlastEventDetails.CreateStartDetailsJson(round));
        string finish = game.Ask(() => AnalyticsBlastEventDetails.CreateFinishDetailsJson(round.blastLevel!, spent: [(tool, 2)], round));
        string tile = game.Ask(() => AnalyticsBlastEventDetails.CreateTileDetailsJson(round.blastLevel!, position: new(0, 0), guid: null));
        Assert.Equal(["tasks", "size", "available_boosters", "minievent_guid"], Members(start));
        Assert.Equal(["tasks", "spent_boosters", "minievent_guid"], Members(finish));
        Assert.Equal("""{"x":0, "y":0, "minievent_guid":"", "tile":"color"}""", tile);

        static IEnumerable<string> Members(string json) => JsonDocument.Parse(json).RootElement.EnumerateObject().Select(member => member.Name);
    }

    static async Task<GamePlayer> LogIn()
    {
        var game = await GamePlayer.Create();
        await game.LogIn(new() { auth = Status.AuthData.Device("phone"), platform = "Android", sessionId = "session" });
        return game;
    }

    /// <summary>Raises the player's level by one, and returns the data of the analytics event about that.</summary>
    async Task<IReadOnlyDictionary<string, object>> ReportLevelUp(GamePlayer game)
    {
        _events.Clear();
        await game.Give(ItemStack.Experience(game.Ask(() => Inventory.InstanceReadonly.MaxExperienceAtCurrentLevel)));
        await game.Play(new Inventory.LevelUpRequest());
        return _events.Select(analyticsEvent => analyticsEvent.GetDataElements())
            .Single(data => Equals(data.GetValueOrDefault("event_detail"), nameof(DetailType.Levelup)));
    }

    /// <summary>An analytics service that only stores the events in a list.</summary>
    sealed class Receiver(List<AnalyticsEvent> received) : IStatisticEventReceiver
    {
        public void AddEvent(IStatisticEvent statisticEvent) => received.Add((AnalyticsEvent)statisticEvent);

        public void AddEvents(IEnumerable<IStatisticEvent> events) => received.AddRange(events.Cast<AnalyticsEvent>());

        public void Clear() { }

        public void Flush() { }

        public void Dispose() { }
    }
}
