using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks that players can continue normally after the clock of their device was wrong for a while.</summary>
public class WrongClockTests
{
    [Theory]
    [InlineData(1), InlineData(400)]
    public async Task TimersFromAClockThatWasAheadDoNotBlockThePlayer(int days)
    {
        var now = Timestamp.Now;
        var ahead = now + Duration.Days(days);
        var simulatedPlayer = await SimulatedPlayer.Start(time: ahead);
        int actions = 200;
        await simulatedPlayer.PlayUntil(() => actions-- == 0, Duration.Days(5));

        byte[] stored = StoredProfile.Edit(simulatedPlayer.Game.Stored,
            status => (status["lastAuth"], status["frozenTime"]) = (ahead.value, now.value), nameof(Status));
        simulatedPlayer = await SimulatedPlayer.Start(stored);

        Assert.True(simulatedPlayer.Game.Ask(() => Orderboard.InstanceReadonly.collectTime.Passed));
        Assert.DoesNotContain(
            simulatedPlayer.Game.Ask(() => Recipes.InstanceReadonly.buildings.Values.Select(host => host.FinishTime.TimeLeft).ToArray()),
            left => left > Duration.Days(1));
        actions = 100;
        await simulatedPlayer.PlayUntil(() => actions-- == 0, Duration.Hours(12));
    }

    /// <summary>Once the clock is right again, the stored starts of production and of the last regeneration of energy lie in the future.</summary>
    [Fact]
    public async Task ProductionStartedWithAClockAheadIsFinished()
    {
        TestServices.Use(new TestAccounts().Service);
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildFullTown { level = 20, storage = 500 });
        var now = player.Ask(() => Timestamp.Now);
        player = await StartAt(now + Duration.Days(1), player);
        await player.Play(new BeginEverywhere());
        await player.Play(new TestRequests.Take { stacks = [ItemStack.Currency(CurrencyType.BlastEnergy, 2)] });

        player = await StartAt(now + Duration.Minutes(1), player);

        var (kinds, unfinished, lacksEnergy) = player.Ask(() =>
        {
            var begun = Recipes.InstanceReadonly.buildings.Values.Where(host => !host.IsEmpty && host is not RecipeHostTree).ToArray();
            return (begun.Select(host => host.GetType()).Distinct().Count(), begun.Where(host => !host.Finished).Select(host => $"{host.data}").ToArray(),
                !Inventory.InstanceReadonly.currency[CurrencyType.BlastEnergy].IsFilled);
        });
        Assert.Equal(3, kinds);
        Assert.Empty(unfinished);
        Assert.False(lacksEnergy);
    }

    /// <summary>The player has completed a series of orders while the clock was a week ahead. The next series must not come a week late.</summary>
    [Fact]
    public async Task BureauPauseIsNotLongerAfterAClockThatWasAhead()
    {
        TestServices.Use(new TestAccounts().Service);
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildFullTown { level = 20, storage = 500 });
        var now = player.Ask(() => Timestamp.Now);
        player = await StartAt(now + Duration.Days(7), player);
        await player.Play(new EndSeries());

        player = await StartAt(now, player);

        Assert.True(player.Ask(() => ArchitectureBureau.InstanceReadonly.CooldownTime) <= now + ArchitectureBureauData.Instance.ordersCooldown);
    }

    /// <summary>The client asks the server to end events that are over. If the server disagreed, the request would fail at each start of the game.</summary>
    /// <param name="days">By how many days the wrong clock is ahead. Negative if it is behind.</param>
    [Theory]
    [InlineData(28), InlineData(84), InlineData(392), InlineData(-28), InlineData(-392)]
    public async Task ClientAndServerAgreeWhenSeasonTownWeekAndTaleEnd(int days)
    {
        var season = ContentFiles.Get<SeasonPassData>("lanternWalk");
        var week = ContentFiles.Get<CoreEventPromoData>("townWeek");
        TestServices.Use(new TestAccounts().Service);
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildFullTown { level = 20, storage = 500 });
        await player.Play(new Tales.StartTale { id = TestTales.Fair });
        var right = player.Ask(() => week.NearestSchedule.startTime) + Duration.Days(2);
        foreach (var time in (Timestamp[])[right, right + Duration.Days(days), right + Duration.Hours(1)])
        {
            player = await StartAt(time, player);
            await player.Play(new Tales.UpdateActions { expireActions = true });
            while (player.Ask(() => EndAndBeginAnew(season) ?? new SimulatedPlayerEvents().PlayTownWeek()) is { } request)
                await (request.allowOfflineExecution ? player.Play(request) : player.RunOnServer(request));
            Assert.InRange((player.Server<SeasonPass>().EndTime - time) / Duration.Days(1), 0, 28);
            Assert.InRange((((CoreEventPromoProgress)player.Server<Promotions>().progress[week]!).EndTime - time) / Duration.Days(1), 0, 7);
        }
    }

    /// <summary>A wrong clock ends the season. After the correction, the player has all progress and the golden pass back, but gets no award twice.</summary>
    [Fact]
    public async Task SeasonProgressReturnsAfterAWrongClock()
    {
        var season = ContentFiles.Get<SeasonPassData>("lanternWalk");
        var (ticket, point) = (ItemStack.SpecialItem(season.goldenPassItem, 1), ItemStack.SpecialItem(season.pointsItem, 1));
        TestServices.Use(new TestAccounts().Service);
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildFullTown { level = 20, storage = 500 });
        var right = player.Ask(() => season.NearestSchedule.startTime) + Duration.Days(2);
        player = await Visit(season, right, player);
        await player.Give(ticket, point.WithAmount(season.awardsData.awards.Take(3).Sum(stage => stage.points) + 7));
        await player.Play(new SeasonPass.GetAward { index = 2, isGolden = true });
        Assert.Equal((2, 7, 1, 1), State());

        (int, int) earned = default;
        for (int trip = 0; trip < 3; trip++)
        {
            player = await Visit(season, right + Duration.Days(28), player);
            Assert.Equal((0, 0, 0, 0), State());
            player = await Visit(season, right + Duration.Hours(trip), player);
            Assert.Equal((2, 7, 1, 1), State());
            Assert.Empty(player.Ask(() => SeasonPass.InstanceReadonly.progress!.GetAvailableAwards().ToArray()));
            // Each time the clock is wrong, the season ends. Only the first end gives the awards that the player hadn't collected yet.
            if (trip > 0)
                Assert.Equal(earned, (player.Inventory.money, player.Inventory.cash));
            earned = (player.Inventory.money, player.Inventory.cash);
        }

        (int stage, int points, int tickets, int storagePerk) State() => (player.Server<SeasonPass>().progress!.lastCompletedStage,
            player.Inventory.Count(point), player.Inventory.Count(ticket), player.Server<Perks>().GetState(PerkType.StorageLimit)?.level ?? 0);
    }

    /// <summary>After the correction, long-term quests keep their progress, and daily quests give no reward twice.</summary>
    [Fact]
    public async Task SeasonQuestsReturnAfterAWrongClock()
    {
        var season = ContentFiles.Get<SeasonPassData>("lanternWalk");
        TestServices.Use(new TestAccounts().Service);
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildFullTown { level = 20, storage = 500 });
        var right = player.Ask(() => season.NearestSchedule.startTime) + Duration.Days(2);
        player = await Visit(season, right, player);
        await player.Play(new WorkForSeason());
        var before = State();
        Assert.True(before is { large: > 0, small: > 0, done: 1 });

        for (int trip = 1; trip < 4; trip++)
        {
            player = await Visit(season, right + Duration.Days(28), player);
            player = await Visit(season, right + Duration.Hours(trip), player);
            // The first end of the season has completed the finished quest.
            Assert.Equal(before with { small = before.small - 1, done = 0, points = before.points + 10 }, State());
        }
        player = await Visit(season, right + Duration.Days(1), player);
        await player.Play(new SeasonPass.UpdateDailyQuests());

        (float large, int small, int done, int points) State() => player.Ask(() =>
        {
            var (progress, daily) = (SeasonPass.InstanceReadonly.progress!, SeasonPass.InstanceReadonly.progress!.dailyQuests);
            return (
                progress.GetActiveLongTermQuests().Sum(quest => quest.GetProgress()),
                daily.quests.Count,
                daily.quests.Count(daily.CanCompleteQuest),
                progress.CurrentStagePoints);
        });
    }

    /// <summary>The player loses the race's progress if the wrong clock shows a time after this race, or during an earlier one.</summary>
    /// <param name="days">By how many days the wrong clock is ahead. Negative if it is behind.</param>
    /// <param name="goesOn">Whether the player can continue the race once the clock is right again.</param>
    [Theory]
    [InlineData(-7, true), InlineData(-400, true), InlineData(-28, false), InlineData(7, false)]
    public async Task RaceSurvivesAWrongClockUnlessItHadEnded(int days, bool goesOn)
    {
        var race = ContentFiles.Get<PlaneEventData>("riverRace");
        TestServices.Use(new TestAccounts().Service);
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildFullTown { level = 20, storage = 500 });
        var right = player.Ask(() => race.NearestSchedule.startTime) + Duration.Days(2);
        player = await StartAt(right, player);
        await player.RunOnServer(new Promotions.StartPromo { data = race });
        await player.RunOnServer(new Score { race = race, score = 30 });
        foreach (var time in (Timestamp[])[right + Duration.Days(days), right + Duration.Hours(1)])
            player = await StartAt(time, player);
        Assert.Equal(goesOn ? 30 : null, player.Ask(() => ((IEventPromoProgress?)Promotions.InstanceReadonly.progress[race])?.Score));
    }

    /// <summary>The player got the last reward and quests while the clock was ahead, so their stored days are in the future.</summary>
    [Fact]
    public async Task DailyRewardsAndQuestsReturnAfterAClockThatWasAhead()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildFullTown { level = 20, storage = 500 });
        await player.Play(new TestRequests.BefriendDog());
        var season = ContentFiles.Get<SeasonPassData>("lanternWalk");
        player.MoveTo(player.Ask(() => season.NearestSchedule.EndTime));
        await player.Play(new SeasonPass.Start { item = season });
        await player.PlayForRewards(new FarmDog.TryClaimDailyReward());

        byte[] stored = StoredProfile.Edit(player.Stored, dog => dog["day"] = dog["day"].AsInt32 + 400, nameof(FarmDog));
        stored = StoredProfile.Edit(stored,
            pass => pass["progress"]["dailyQuests"]["day"] = pass["progress"]["dailyQuests"]["day"].AsInt32 + 400, nameof(SeasonPass));
        var now = player.Ask(() => Timestamp.Now);
        player = await GamePlayer.Create(stored);
        player.MoveTo(now + Duration.Days(2));

        Assert.NotEmpty(await player.PlayForRewards(new FarmDog.TryClaimDailyReward()));
        await player.Play(new SeasonPass.UpdateDailyQuests());
    }

    /// <summary>Restarts the game and logs in while the device's clock shows the given time.</summary>
    static async Task<GamePlayer> StartAt(Timestamp time, GamePlayer player)
    {
        player = await GamePlayer.Create(StoredProfile.Edit(player.Stored, status => status["frozenTime"] = time.value, nameof(Status)));
        player.MoveTo(time);
        await player.LogIn(new Status.AuthRequest { auth = Status.AuthData.Device("phone") });
        return player;
    }

    /// <summary>Restarts the game like <see cref="StartAt"/>. If the stored season is over, ends it and starts the given one.</summary>
    static async Task<GamePlayer> Visit(SeasonPassData season, Timestamp time, GamePlayer player)
    {
        player = await StartAt(time, player);
        while (player.Ask(() => EndAndBeginAnew(season)) is { } request)
            await player.Play(request);
        return player;
    }

    /// <summary>Returns the request with which the client ends a season or starts the next one, or null if the current one continues.</summary>
    static RequestBase? EndAndBeginAnew(SeasonPassData season) => SeasonPass.InstanceReadonly switch
    {
        { CanReceiveFinalAwards: true } => new SeasonPass.Finish(),
        { CanBeCompleted: true, progress.CanCompleteAnyQuest: true } => new SeasonPass.FinishReadyQuests(),
        { CanBeCompleted: true } => new SeasonPass.CompleteProgress(),
        { IsActive: false } => new SeasonPass.Start { item = season },
        _ => null,
    };

    /// <summary>Starts production in every building that can start.</summary>
    sealed class BeginEverywhere : Module<Recipes>.Request
    {
        protected override void Process(Recipes recipes)
        {
            int level = Inventory.InstanceReadonly.level;
            foreach (var sceneId in PlayerMap.InstanceReadonly.objects.Keys.ToArray())
                if (recipes.buildings[sceneId, readOnly: false] is { CanStart: true } host)
                    host.AddRecipe(host.data.elements.Last(recipe => recipe.level <= level).fileId, host.FindFreeSlot());
        }
    }

    sealed class EndSeries : Module<ArchitectureBureau>.Request
    {
        protected override void Process(ArchitectureBureau bureau) => (bureau.completed, bureau.endTime) = (bureau.targetCount, Timestamp.Now);
    }

    sealed class Score : Module<Promotions>.Request
    {
        public EventData? race;
        public int score;

        protected override void Process(Promotions promotions) => ((TLEEventPromoProgress)promotions.progress[race]!).Score = score;
    }

    /// <summary>Finishes the task of one daily quest, and half of each long-term quest.</summary>
    sealed class WorkForSeason : Module<Quests>.Request
    {
        protected override void Process(Quests quests)
        {
            quests.progress.Values.First(quest => quest.data is SeasonPassDailyQuestData).ForceReachTargetValue();
            foreach (var quest in quests.progress.Values.Where(quest => quest.data is LongTermQuestData))
            {
                var step = quest.GetStep(quest.data.elements[0]);
                step.progress = MathF.Floor(step.GetTargetValue() / 2);
                quest.Store(step);
            }
        }
    }
}
