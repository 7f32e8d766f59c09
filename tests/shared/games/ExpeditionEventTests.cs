using Corvane.Modules;
using static Corvane.Tests.ExpeditionSteps;

namespace Corvane.Tests;

/// <summary>Checks the event that takes place on an expedition. Players get points for obstacles and quests, and awards for the points.</summary>
public class ExpeditionEventTests
{
    static readonly ExpeditionEventData Event = ContentFiles.Get<ExpeditionEventData>("riverReturns");

    static readonly ExpeditionData Island = Event.expedition!;

    /// <summary>The first quest of the event.</summary>
    static readonly ENodeQuest FirstQuest = (ENodeQuest)Island[(FileId)10]!;

    [Fact]
    public async Task EventExpeditionCanBeFinishedInTimeAndGivesItsAwardsOnce()
    {
        var player = await Begin(later: Duration.Hours(8));
        player.Reload();
        // Removes the energy that has grown since the player was created. With it, the player would finish the expedition sooner.
        await player.Play(new TestRequests.Take { stacks = [ItemStack.ExpeditionEnergy(40)] });
        await new ExpeditionPlayer(player, Island).AssertDays(least: .75, most: 1.25);

        var progress = player.Ask(GetProgress);
        // Only players who clear most of the island reach the last award, so half of the points are enough here.
        Assert.InRange(progress.Score, Event.awardData.TotalAwardsScore / 2, Event.awardData.TotalAwardsScore);
        await AssertAwardsAreGivenOnce(player);

        player.MoveTo(progress.FinishTime + Duration.Seconds(1));
        Assert.Empty(await player.PlayForRewards(new Promotions.ExpeditionFinalize { data = Event }));
        Assert.Equal(ExpeditionState.Completed, player.Ask(() => Expeditions.InstanceReadonly.GetExpeditionState(Island)));
        // Items that are useful only on expeditions must be gone afterwards.
        Assert.Empty(player.Inventory.GetItems<ExpeditionCommonItemData>());
    }

    /// <summary>The player misses the end of the event, with a finished quest and with points for two awards.</summary>
    [Fact]
    public async Task AwardsThatWereNotCollectedComeAtTheEndOfTheExpedition()
    {
        var player = await Begin();
        await player.Play(new CompleteGoals { goals = [.. FirstQuest.Parents, .. FirstQuest.subNodes] });
        await player.Play(new Expeditions.StartNode { node = FirstQuest });
        var stages = Event.awardData.personalAwards;
        await player.Play(new AddPoints { points = stages[0].scorePeriod + stages[1].scorePeriod });

        player.MoveTo(player.Ask(() => Event.NearestSchedule.EndTime));
        await player.Exchange(
            new Promotions.ExpeditionFinalize { data = Event },
            price: [],
            [.. FirstQuest.rewards, .. Event.awardData.awardBlocks[0].awards, .. Event.awardData.awardBlocks[1].awards]);
    }

    [Fact]
    public async Task ObstaclesAndQuestsOfTheEventBringPoints()
    {
        var player = await Begin();
        var map = await EnterMap(player, Island);
        await player.Play(await GoToObstacle(player, map, "tallGrass"));
        Assert.Equal(Event.defaultObstacleScore, player.Ask(GetProgress).Score);

        await player.Play(new CompleteGoals { goals = FirstQuest.subNodes });
        var complete = new Expeditions.CompleteNode { node = FirstQuest };
        await player.Exchange(complete, price: [], FirstQuest.rewards);
        Assert.EndsWith("is already completed", (await player.Refused(complete)).Message);
        Assert.Equal(Event.defaultObstacleScore + Event.defaultQuestScore, player.Ask(GetProgress).Score);
    }

    /// <summary>Obstacles bring points, so the player needs them again in the next run of the event.</summary>
    [Fact]
    public async Task ClearedObstaclesAreBackAfterTheEvent()
    {
        var player = await Begin();
        var map = await EnterMap(player, Island);
        var grass = FindObstacles(map, "tallGrass");
        await player.Play(new ClearObstacles { map = map, obstacle = "tallGrass", ids = grass });
        player.MoveTo(player.Ask(() => Event.NearestSchedule.EndTime));
        await player.RunOnServer(new Promotions.ExpeditionFinalize { data = Event });
        Assert.Equal([], player.Ask(() => grass.Where(id => ExpeditionScenes.InstanceReadonly.IsCleared(map, id)).ToArray()));
    }

    [Fact]
    public async Task FreeEnergyOfTheEventComesAfterEachWait()
    {
        var player = await Begin();
        var collect = new Promotions.EventCollectAccumulatedCurrency { eventData = Event };
        var energy = ItemStack.ExpeditionEnergy(Event.energyBonusCount);
        await player.Exchange(collect, price: [], [energy]);
        await player.WaitFor(collect, Event.energyBonusAccumulation);
        await player.Exchange(collect, price: [], [energy]);
        await player.WaitFor(collect, Event.energyBonusAccumulation);
    }

    /// <summary>Creates a player who joins the event.</summary>
    /// <param name="later">How long after the beginning of the event the player joins.</param>
    static async Task<GamePlayer> Begin(Duration later = default)
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = 16 });
        player.MoveTo(player.Ask(() => Event.NearestSchedule.startTime) + later);
        await player.StartPromotion(Event);
        return player;
    }

    static ExpeditionEventPromoProgress GetProgress() => Promotions.InstanceReadonly.GetTimedEventProgress<ExpeditionEventPromoProgress>(Event);

    static async Task AssertAwardsAreGivenOnce(GamePlayer player)
    {
        int chests = player.Inventory.pendingChests.Count;
        Assert.NotEmpty(await player.PlayForRewards(new Promotions.ExpeditionClaimStageReward { data = Event }));
        // Chests aren't opened automatically, so that players see what is in them.
        Assert.True(player.Inventory.pendingChests.Count > chests);
        Assert.Empty(await player.PlayForRewards(new Promotions.ExpeditionClaimStageReward { data = Event }));
    }

    sealed class AddPoints : Module<Promotions>.Request
    {
        public int points;

        protected override void Process(Promotions promotions) =>
            promotions.GetTimedEventProgress<ExpeditionEventPromoProgress>(Event).Score += points;
    }
}
