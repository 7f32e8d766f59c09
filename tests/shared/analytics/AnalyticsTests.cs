using System.Text.Json;
using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the events that the server sends to the analytics service.</summary>
public sealed class AnalyticsTests
{
    static readonly SeasonPassData Season = ContentFiles.Get<SeasonPassData>("lanternWalk");

    readonly List<AnalyticsEvent> _events = [];

    public AnalyticsTests() => TestServices.Use<IStatisticEventReceiver>(new Receiver(_events));

    [Fact]
    public async Task AnalyticsEventsDescribeThePlayerAndRunningEvents()
    {
        string[] own = ["event_type", "event_action", "event_detail", "timestamp", "server_region", "app_version", "level", "details"];
        string[] player =
        [
            "player_level", "ltv", "exp_groups", "pipeline_id", "player_id", "install_timestamp", "install_app_version", "platform", "session_id", "uuid"
        ];
        TestServices.Use(new TestAccounts().Service);
        var game = await GamePlayer.Create();
        await game.LogIn(new() { auth = Status.AuthData.Device("phone"), platform = "Android", sessionId = "session" });
        Assert.Equal([.. own, .. player], (await LevelUp(game)).Keys);

        await game.Play(new TestRequests.BuildFullTown { level = 20, storage = 500 });
        game.MoveTo(game.Ask(() => Season.NearestSchedule.EndTime));
        await game.Play(new SeasonPass.Start { item = Season });
        await game.StartPromotion(TestEvents.Fair);
        var told = await LevelUp(game);
        Assert.Equal([.. own, "seasonpass_id", "golden_ticket", "minievent_guid", .. player], told.Keys);
        Assert.Equal((Season.itemId.ToKeyString(), 0, 21), ((string)told["seasonpass_id"], (int)told["golden_ticket"], (int)told["player_level"]));
    }

    [Fact]
    public async Task OnlyTransactionsOfTheSameRequestShareAnId()
    {
        var game = await GamePlayer.Create();
        _events.Clear();
        for (int i = 0; i < 2; i++)
            await game.Give(ItemStack.Money(1), ItemStack.Cash(1));
        object[] ids = [.. _events.Select(analyticsEvent => analyticsEvent.GetDataElements()["transaction_id"])];
        Assert.Equal([ids[0], ids[0], ids[2], ids[2]], ids);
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
        string[] details = game.Ask(() => (string[])[
            AnalyticsBlastEventDetails.CreateStartDetailsJson(round),
            AnalyticsBlastEventDetails.CreateFinishDetailsJson(round.blastLevel!, [(sort.expendables[0].item!, 2)], round),
            AnalyticsBlastEventDetails.CreateTileDetailsJson(round.blastLevel!, new(0, 0), null),
        ]);
        Assert.Equal(["tasks", "size", "available_boosters", "minievent_guid"], Members(details[0]));
        Assert.Equal(["tasks", "spent_boosters", "minievent_guid"], Members(details[1]));
        Assert.Equal("""{"x":0, "y":0, "minievent_guid":"", "tile":"color"}""", details[2]);

        static IEnumerable<string> Members(string json) => JsonDocument.Parse(json).RootElement.EnumerateObject().Select(member => member.Name);
    }

    async Task<IReadOnlyDictionary<string, object>> LevelUp(GamePlayer game)
    {
        _events.Clear();
        await game.Give(ItemStack.Experience(game.Ask(() => Inventory.InstanceReadonly.MaxExperienceAtCurrentLevel)));
        await game.Play(new Inventory.LevelUpRequest());
        return _events.Select(analyticsEvent => analyticsEvent.GetDataElements())
            .Single(data => Equals(data.GetValueOrDefault("event_detail"), nameof(DetailType.Levelup)));
    }

    sealed class Receiver(List<AnalyticsEvent> received) : IStatisticEventReceiver
    {
        public void AddEvent(IStatisticEvent statisticEvent) => received.Add((AnalyticsEvent)statisticEvent);

        public void AddEvents(IEnumerable<IStatisticEvent> events) => received.AddRange(events.Cast<AnalyticsEvent>());

        public void Clear() { }

        public void Flush() { }

        public void Dispose() { }
    }
}
