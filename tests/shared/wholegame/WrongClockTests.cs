using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks that players can continue normally after the clock of their device was wrong for a while.</summary>
/// <remarks><see cref="WrongClockSeasonTests"/> checks the same for seasons.</remarks>
public class WrongClockTests
{
    public WrongClockTests() => TestServices.Use(new TestAccounts().Service);

    /// <param name="days">By how many days the clock was ahead.</param>
    [Theory]
    [InlineData(1), InlineData(400)]
    public async Task TimersFromAClockThatWasAheadDoNotBlockThePlayer(int days)
    {
        var now = Timestamp.Now;
        var ahead = now + Duration.Days(days);
        var simulatedPlayer = await SimulatedPlayer.Start(time: ahead);
        await Play(simulatedPlayer, actions: 200, limit: Duration.Days(5));

        byte[] stored = StoredProfile.Edit(simulatedPlayer.Game.Stored, status =>
        {
            status["lastAuth"] = ahead.value;
            status["frozenTime"] = now.value;
        }, nameof(Status));
        simulatedPlayer = await SimulatedPlayer.Start(stored);

        Assert.True(simulatedPlayer.Game.Ask(() => Orderboard.InstanceReadonly.collectTime.Passed));
        var waitingTimes = simulatedPlayer.Game.Ask(() => Recipes.InstanceReadonly.buildings.Values.Select(host => host.FinishTime.TimeLeft).ToArray());
        Assert.DoesNotContain(waitingTimes, left => left > Duration.Days(1));
        await Play(simulatedPlayer, actions: 100, limit: Duration.Hours(12));
    }

    /// <summary>Once the clock is right again, the stored starts of production and of the last regeneration of energy lie in the future.</summary>
    [Fact]
    public async Task ProductionStartedWithAClockAheadIsFinished()
    {
        var player = await DeviceClock.CreatePlayer();
        var now = player.Ask(() => Timestamp.Now);
        player = await DeviceClock.RestartAt(now + Duration.Days(1), player);
        await player.Play(new StartProduction());
        await player.Play(new TestRequests.Take { stacks = [ItemStack.BlastEnergy(2)] });

        player = await DeviceClock.RestartAt(now + Duration.Minutes(1), player);

        var started = player.Ask(() => Recipes.InstanceReadonly.buildings.Values.Where(host => !host.IsEmpty && host is not RecipeHostTree).ToArray());
        Assert.Equal(3, started.Select(host => host.GetType()).Distinct().Count()); // Fields, pens and factories
        Assert.Empty(player.Ask(() => started.Where(host => !host.Finished).Select(host => $"{host.data}").ToArray()));
        Assert.True(player.Ask(() => Inventory.InstanceReadonly.currency[CurrencyType.BlastEnergy].IsFilled));
    }

    /// <summary>The player has completed a series of orders while the clock was a week ahead. The next series must not come a week late.</summary>
    [Fact]
    public async Task BureauPauseIsNotLongerAfterAClockThatWasAhead()
    {
        var player = await DeviceClock.CreatePlayer();
        var now = player.Ask(() => Timestamp.Now);
        player = await DeviceClock.RestartAt(now + Duration.Days(7), player);
        await player.Play(new EndSeries());

        player = await DeviceClock.RestartAt(now, player);

        Assert.True(player.Ask(() => ArchitectureBureau.InstanceReadonly.CooldownTime) <= now + ArchitectureBureauData.Instance.ordersCooldown);
    }

    /// <summary>The player loses the race's progress if the wrong clock shows a time after this race, or during an earlier one.</summary>
    /// <param name="days">By how many days the wrong clock is ahead. Negative if it is behind.</param>
    /// <param name="goesOn">Whether the player can continue the race once the clock is right again.</param>
    [Theory]
    [InlineData(-7, true), InlineData(-400, true), InlineData(-28, false), InlineData(7, false)]
    public async Task RaceIsLostIfTheClockShowsItsEndOrAnEarlierRace(int days, bool goesOn)
    {
        const int score = 30;
        var race = ContentFiles.Get<PlaneEventData>("riverRace");
        var player = await DeviceClock.CreatePlayer();
        var now = player.Ask(() => race.NearestSchedule.startTime) + Duration.Days(2);
        player = await DeviceClock.RestartAt(now, player);
        await player.RunOnServer(new Promotions.StartPromo { data = race });
        await player.RunOnServer(new SetScore { race = race, score = score });

        player = await DeviceClock.RestartAt(now + Duration.Days(days), player);
        player = await DeviceClock.RestartAt(now + Duration.Hours(1), player);

        var progress = player.Ask(() => (IEventPromoProgress?)Promotions.InstanceReadonly.progress[race]);
        Assert.Equal(goesOn ? score : null, player.Ask(() => progress?.Score));
    }

    /// <summary>The player got the last reward and quests while the clock was ahead, so their stored days are in the future.</summary>
    [Fact]
    public async Task DailyRewardsAndQuestsReturnAfterAClockThatWasAhead()
    {
        const int daysAhead = 400;
        var player = (await SeasonRun.Begin()).Player;
        await player.Play(new TestRequests.BefriendDog());
        await player.PlayForRewards(new FarmDog.TryClaimDailyReward());

        byte[] stored = StoredProfile.Edit(player.Stored, dog => dog["day"] = dog["day"].AsInt32 + daysAhead, nameof(FarmDog));
        stored = StoredProfile.Edit(stored, season =>
        {
            var quests = season["progress"]["dailyQuests"];
            quests["day"] = quests["day"].AsInt32 + daysAhead;
        }, nameof(SeasonPass));
        var now = player.Ask(() => Timestamp.Now);
        player = await GamePlayer.Create(stored);
        player.MoveTo(now + Duration.Days(2));

        Assert.NotEmpty(await player.PlayForRewards(new FarmDog.TryClaimDailyReward()));
        await player.Play(new SeasonPass.UpdateDailyQuests());
    }

    static Task Play(SimulatedPlayer simulatedPlayer, int actions, Duration limit) => simulatedPlayer.PlayUntil(() => actions-- == 0, limit);

    /// <summary>Starts production in every building that can start.</summary>
    sealed class StartProduction : Module<Recipes>.Request
    {
        protected override void Process(Recipes recipes)
        {
            int level = Inventory.InstanceReadonly.level;
            foreach (var sceneId in PlayerMap.InstanceReadonly.objects.Keys.ToArray())
                if (recipes.buildings[sceneId, readOnly: false] is { CanStart: true } host)
                    host.AddRecipe(host.data.elements.Last(recipe => recipe.level <= level).fileId, host.FindFreeSlot());
        }
    }

    /// <summary>Completes the bureau's current series of orders. A pause follows.</summary>
    sealed class EndSeries : Module<ArchitectureBureau>.Request
    {
        protected override void Process(ArchitectureBureau bureau)
        {
            bureau.completed = bureau.targetCount;
            bureau.endTime = Timestamp.Now;
        }
    }

    sealed class SetScore : Module<Promotions>.Request
    {
        public EventData? race;
        public int score;

        protected override void Process(Promotions promotions) => ((TLEEventPromoProgress)promotions.progress[race]!).Score = score;
    }
}
