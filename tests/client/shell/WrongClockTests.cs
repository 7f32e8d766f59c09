using Corvane.Modules;
using Corvane.Tests;
using MongoDB.Bson;
using MongoDB.Bson.Serialization;

namespace Corvane.Client.Tests;

/// <summary>Sets the device's clock to a wrong time and back, on a farm where many things are in progress.</summary>
public sealed class WrongClockTests : GameTests
{
    const int Day = 24 * 60;

    static readonly string[] Events = ["greatSort", "meadowDig", "riverReturns", "riverRace", "townWeek"];

    /// <summary>The deadlines in the profile, by parts of their paths. The tests ignore them, because players don't wait for them.</summary>
    /// <remarks>The list also contains the module <c>RNG</c>, because its random numbers can look like times.</remarks>
    static readonly string[] Deadlines = ["ArchitectureBureau.endTime", "FinishTime", "SeasonPass", "Expeditions", "Tales", "availableAfterTime", "RNG"];

    /// <summary>Whether the game's clock shows the same time as the device's clock.</summary>
    static bool IsClockRight => Math.Abs((GameTime.time - GameTime.realtime).value) < 5;

    readonly ScheduleGlobalData _schedule;
    readonly List<ScheduleRecordData> _records;

    public WrongClockTests() : base(new(frameTime: .1f) { Ending = () => GameTime.Clock = new TestCalendar(TestCalendar.ToFirstDay) })
    {
        _schedule = ScheduleData.Instance.global.Value;
        _records = _schedule.records;
        // Events of all kinds run at the same time, and for so long that they don't end when the clock changes.
        _schedule.records = [.. _records.Where(record => GameData.As<GameItem>(record.eventId) is SeasonPassData)];
        foreach (var data in GameData.All<EventData>().Where(data => Events.Contains(data.name)))
            _schedule.records.Add(new()
            {
                id = (ScheduleRecordId)(100 + _schedule.records.Count),
                eventId = data.itemId,
                startTime = Timestamp.Now - Duration.Days(3),
                duration = Duration.Days(40)
            });
        App.Await(new BuildTown().WaitForServerApprove());
        App.Advance(2);
        foreach (var data in GameData.All<EventData>())
            data.enabled.settingsEnabled = true;
        App.Await(Initialization.RestartGame());
        new FinishTutorials().Run();
        App.Until(() =>
            Promotions.InstanceReadonly.progress.Keys.Count(promo => promo is EventData) == Events.Length && SeasonPass.InstanceReadonly.IsActiveNotCompleted);
    }

    public override void Dispose()
    {
        _schedule.records = _records;
        base.Dispose();
    }

    /// <summary>The clock becomes wrong and right again, three times between logins and three times while the game is running.</summary>
    /// <param name="minutes">How far the clock is ahead. If negative, it is behind.</param>
    [Theory]
    [InlineData(15), InlineData(-15), InlineData(7 * Day), InlineData(-7 * Day), InlineData(30 * Day), InlineData(-30 * Day)]
    public void WrongClockLosesNothingAndProlongsNoWait(int minutes)
    {
        foreach (bool runs in (bool[])[false, true])
        {
            App.Await(new AddProgress().WaitForServerApprove());
            App.Await(new BeginAll().WaitForServerApprove());
            var (before, usual) = (GetBelongings(), GetWaits());
            usual["Grass.spawnTime"] = GrassData.Instance!.spawnDelay.max.value;
            foreach (var generator in MarketData.Instance.Generators)
                usual[$"Market.cooldownByType.{generator.Type}"] = generator.Cooldown?.value ?? 0;
            // After a day, the next series of the architecture bureau starts, so the completed orders of the old series don't count any more.
            if (minutes >= Day)
                before.Remove("orders of the series");
            for (int trip = 1; trip <= 3; trip++)
            {
                SetClock(Duration.Minutes(minutes), runs);
                App.Await(new BeginAll().WaitForServerApprove());
                SetClock(Duration.Zero, runs);
                var (after, waits) = (GetBelongings(), GetWaits());
                Assert.Empty(before.Where(having => after.GetValueOrDefault(having.Key) < having.Value)
                    .Select(having => $"Trip {trip}, {(runs ? "running" : "at a login")}: {having} is {after.GetValueOrDefault(having.Key)}"));
                Assert.Empty(waits.Where(wait => wait.Value > usual.GetValueOrDefault(wait.Key) + 10)
                    .Select(wait => $"Trip {trip}, {(runs ? "running" : "at a login")}: {wait} was {usual.GetValueOrDefault(wait.Key)}"));
            }
        }
    }

    /// <summary>The game must notice that the device's clock was set back, even if the clock is still later than at the previous login.</summary>
    [Fact]
    public void WrongClockProlongsNoWaitAfterALongSession()
    {
        App.Await(new BeginAll().WaitForServerApprove());
        var usual = GetGoods();
        SetClock(Duration.Minutes(30), runs: false);
        for (int minutes = 9; minutes < 60; minutes += 9)
        {
            GameTime.Clock = new TestCalendar(TestCalendar.ToFirstDay + TimeSpan.FromMinutes(30 + minutes));
            App.Frames();
        }
        App.Until(() => IsClockRight);
        App.Await(new BeginAll().WaitForServerApprove());
        SetClock(Duration.Minutes(60), runs: false);
        Assert.True(GetGoods() <= usual);

        static Duration GetGoods() => Recipes.InstanceReadonly.buildings.Values.Max(host => host.FinishTime).TimeLeft;
    }

    void SetClock(Duration ahead, bool runs)
    {
        App.Until(() => Connection.Current!.RequestsCount == 0);
        var (run, before) = (GameRun.Current, GameTime.realtime);
        GameTime.Clock = new TestCalendar(TestCalendar.ToFirstDay + ahead.ToTimeSpan);
        if (!runs)
            App.Await(Initialization.RestartGame());
        else if (GameTime.realtime < before)
            App.Until(() => run.IsOver);
        else
            App.Advance(1);
        // The game restarts only if the clock goes back. A clock that goes forward is normal after the computer has slept.
        Assert.Equal(!runs || GameTime.realtime < before, run.IsOver);
        App.Until(() => Initialization.Initialized);
        App.Until(() => IsClockRight);
        // The next season starts only after the player has seen the end of the old one.
        App.Until(() =>
        {
            if (SeasonPass.InstanceReadonly.IsActive
                && Modules.Tutorial.InstanceReadonly.GetState(TutorialId.SeasonPassIntroTutorial) != TutorialState.Completed)
                new FinishTutorials { only = TutorialId.SeasonPassIntroTutorial }.Run();
            if (SeasonPass.InstanceReadonly.CanReceiveFinalAwards)
                GameSceneSeasonPass.Get()?.FinishWithNotify().Forget();
            if (Top is not (null or MainScreen) && !Top.Locked)
                Top.Close();
            return Top is MainScreen && SeasonPass.InstanceReadonly is { IsActiveNotCompleted: true, CanBeCompleted: false };
        });
    }

    static Dictionary<string, int> GetBelongings()
    {
        var bureau = ArchitectureBureau.InstanceReadonly;
        var season = SeasonPass.InstanceReadonly.progress!;
        var wallet = Inventory.InstanceReadonly;
        var belongings = new Dictionary<string, int>
        {
            ["diamonds"] = wallet.cash,
            ["orders of the series"] = bureau.IsCooldown ? 0 : bureau.completed,
            ["tasks of the tale"] = Tales.InstanceReadonly.ActiveTimepressActions.Count(task => task is { Started: true, CanExpireNow: false }),
            ["season's ticket"] = season.HasGoldenPass ? 1 : 0,
            ["season's lamp"] = season.lastCompletedStage,
            ["season's points"] = season.CurrentStagePoints,
            ["crops and goods"] = Recipes.InstanceReadonly.buildings.Values.Count(host => !host.IsEmpty),
            ["planes"] = Hydroplanes.InstanceReadonly.planes!.Count(plane => plane!.island != null),
            ["presents of the doghouse"] = SkinReward.InstanceReadonly.skinRewards.Values.Count(reward => reward.HasReward && !reward.AvailableTime.Passed),
            ["journeys"] = Expeditions.InstanceReadonly.progress.Values.Count(journey => !journey.IsOver),
        };
        foreach (var progress in Promotions.InstanceReadonly.progress.Values)
            if (progress is IEventPromoProgress run and ITimedPromoProgress { EndTime.Passed: false })
                belongings[progress.Data.name] = run.Score;
        foreach (var (item, amount) in wallet.eventCostItems)
            belongings[item.name] = amount.Count;
        return belongings;
    }

    /// <summary>Returns the number of seconds until each future point in time that the profile contains. The keys are the paths of these values.</summary>
    static Dictionary<string, int> GetWaits()
    {
        var waits = new Dictionary<string, int>();
        foreach (var (module, document) in Profile.current!.DumpProfile().Data!)
            Search(BsonSerializer.Deserialize<BsonDocument>(document), module);
        return waits;

        void Search(BsonValue value, string path)
        {
            if (value is BsonDocument document)
                foreach (var member in document)
                    Search(member.Value, $"{path}.{member.Name}");
            else if (value is BsonArray array)
                for (int i = 0; i < array.Count; i++)
                    Search(array[i], $"{path}.{i}");
            else if (value is BsonInt32 { Value: var number }
                && new Timestamp(number).TimeLeft is { value: > 0 } left
                && left < Duration.Days(100)
                && !Deadlines.Any(path.Contains))
                waits[path] = left.value;
        }
    }

    sealed class BuildTown : Module<PlayerMap>.Request
    {
        public override bool allowOfflineExecution => false;

        protected override void Process(PlayerMap map)
        {
            GrownTown.Build(level: 21);
            GrownTown.AddUsualUpgrades(storage: 500);
            GrownTown.Arrange();
            Promotions.Instance.progress.Clear();
        }
    }

    /// <summary>Gives the player progress in the events, the season, a tale and the architecture bureau.</summary>
    sealed class AddProgress : Module<Promotions>.Request
    {
        public override bool allowOfflineExecution => false;

        protected override void Process(Promotions promotions)
        {
            ArchitectureBureau.Instance.Restart();
            ArchitectureBureau.Instance.completed = 3;

            var tale = GlobalConfigs.Instance.tales.shallowWater!;
            Tales.Instance.progress = new() { id = tale };
            Tales.Instance.ForceCompleteTaleAction([.. tale.DefaultActions.Take(2)]);
            foreach (var task in Tales.Instance.ActiveTimepressActions)
                task.flags = TaleActionProgress.Flags.Started;
            Tales.Instance.progress.SetActionsExpiration();

            foreach (var race in promotions.progress.Values.OfType<TLEEventPromoProgress>())
                race.Score = 30;
            foreach (var (item, _) in Inventory.InstanceReadonly.eventCostItems)
                Inventory.Instance.Award(ItemStack.EventCostItem(item, 20), checkStorage: false, TransactionSource.Cheat);
            var season = SeasonPass.InstanceReadonly.progress!;
            Inventory.Instance.Award(
                [ItemStack.SpecialItem(season.data.goldenPassItem, 1), ItemStack.SpecialItem(season.data.pointsItem, 5)],
                checkStorage: false, TransactionSource.Cheat);
            SkinReward.Instance.AddSkin(GameData.All<CitySlotSkinData>().First(skin => skin.hasReward), FarmDogData.Instance.doghouseSlot);
        }
    }

    /// <summary>Collects finished crops and goods, and starts things that take time, such as production, planes and ships.</summary>
    sealed class BeginAll : Module<Recipes>.Request
    {
        public override bool allowOfflineExecution => false;

        protected override void Process(Recipes recipes)
        {
            foreach (var sceneId in recipes.buildings.Keys.ToArray())
            {
                if (recipes.buildings[sceneId, readOnly: false] is not { } host || host is RecipeHostTree)
                    continue;
                while (host.Finished)
                    host.PrepareCollect(host.FindFinishedSlot(), cash: 0);
                while (host.CanStart)
                    host.AddRecipe(host.data.elements.Last(recipe => recipe.level <= 21).fileId, host.FindFreeSlot());
            }
            if (Market.InstanceReadonly.CanUpdate)
                Market.Instance.GenerateOffers();
            foreach (var plane in Hydroplanes.Instance.planes!)
                if (!plane!.IsFlying)
                    (plane.island, plane.award, plane.finishTime) = (HydroplaneData.Instance.islands[0].ToVariant()!, [], Timestamp.Now + Duration.Hours(3));
            foreach (var ship in Cargoport.Instance.ships!)
                if (ship!.finishTime.Passed)
                    ship.finishTime = Timestamp.Now + Duration.Hours(5);
            Orderboard.Instance.collectTime = Timestamp.Now + Duration.Minutes(2);
        }
    }
}
