using Corvane.Modules;
using MongoDB.Bson;

namespace Corvane.Tests;

public sealed class ExpeditionTests
{
    /// <summary>The expedition is planned for about twelve days. The simulated player may need up to a quarter more or less.</summary>
    [Fact]
    public async Task ExpeditionUpriverTakesAboutTwelveDays()
    {
        await Travel(await SetOff(), Upriver, least: 9.2, most: 15.4);
    }

    [Fact]
    public async Task EventExpeditionCanBeFinishedInTimeAndGivesItsAwardsOnce()
    {
        var data = ContentFiles.Get<ExpeditionEventData>("riverReturns");
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = 16 });
        player.MoveTo(player.Ask(() => data.NearestSchedule.startTime) + Duration.Hours(8));
        await player.Ask(new Promotions.StartPromo { data = data });
        player.Reload();
        // Removes the energy from before the event, with which the player would finish the expedition sooner.
        await player.Play(new TestRequests.Take { stacks = [ItemStack.ExpeditionEnergy(40)] });
        await Travel(player, data.expedition!, least: .75, most: 1.25);

        var running = player.Ask(() => Promotions.InstanceReadonly.GetTimedEventProgress<ExpeditionEventPromoProgress>(data));
        // Only players who clear the whole island reach the last award, so half of the points are enough here.
        Assert.InRange(running.Score, data.awardData.TotalAwardsScore / 2, data.awardData.TotalAwardsScore);
        // The awards are given once. Items that are useful only on expeditions must be gone afterwards.
        int chests = player.Inventory.pendingChests.Count;
        Assert.NotEmpty(await player.PlayForRewards(new Promotions.ExpeditionClaimStageReward { data = data }));
        // Chests aren't opened automatically, so that players see what is in them.
        Assert.True(player.Inventory.pendingChests.Count > chests);
        Assert.Empty(await player.PlayForRewards(new Promotions.ExpeditionClaimStageReward { data = data }));
        player.MoveTo(running.FinishTime + Duration.Seconds(1));
        Assert.Empty(await player.PlayForRewards(new Promotions.ExpeditionFinalize { data = data }));
        Assert.Equal(ExpeditionState.Completed, player.Ask(() => Expeditions.InstanceReadonly.GetExpeditionState(data.expedition)));
        Assert.Empty(player.Inventory.GetItems<ExpeditionCommonItemData>());
    }

    /// <summary>A player who could complete the expedition too early would start it again and get its first rewards twice.</summary>
    [Fact]
    public async Task UnfinishedExpeditionCannotBeCompleted()
    {
        var player = await SetOff();
        await player.Play(new Expeditions.CompleteExpedition { id = Upriver });
        Assert.Equal(ExpeditionState.Active, player.Ask(() => Expeditions.InstanceReadonly.GetExpeditionState(Upriver)));
    }

    [Fact]
    public async Task ExpeditionWorkshopAcceptsNoMorePaymentsThanItCanUse()
    {
        var player = await SetOff();
        var lenses = (ENodeNeedResources)Upriver[(FileId)172]!;
        await player.Play(new CompleteNodes { nodes = [.. lenses.parents.Select(parent => (int)parent.fileId)], free = lenses });
        var pay = () => new Expeditions.CompleteNeedResourcesNode { node = lenses, cash = -1 };
        for (int paid = 0; paid < lenses.StepCount; paid += 2)
        {
            await player.Play(pay());
            await player.Play(pay());
            Assert.Equal("Cannot add more in craft queue", (await player.Refused(pay())).Message);
            if (paid + 2 == lenses.StepCount)
                break;
            player.Wait(lenses.steps[0].duration * 2);
            await player.Play(new Expeditions.CompleteNeedResourcesNode { node = lenses, cash = -1, needFinishTimer = true });
        }
    }

    /// <summary>Some obstacles give more than they cost, so the server must check which obstacle is really at a position.</summary>
    /// <param name="told">The obstacle that the client names in its request.</param>
    /// <param name="standing">The obstacle that is really there.</param>
    [Theory]
    [InlineData("lostPicnic", "tallGrass")]
    [InlineData("tallGrass", "lostPicnic")]
    public async Task ClearingAnotherObstacleThanIsThereIsRefused(string told, string standing)
    {
        var player = await SetOff();
        var access = Upriver.AllSceneNodes.First();
        await player.Play(new ExpeditionScenes.Warp { access = access });
        var id = access.scene!.places.First(kind => kind.entity.name == standing).ids[0];
        var clear = new ExpeditionScenes.ClearObstacle
        {
            scene = access.scene,
            sceneId = id,
            obstacle = ContentFiles.Get<ExpeditionObstacleData>(told),
            position = access.scene.avatarSpawn
        };
        Assert.StartsWith("There is no obstacle", (await player.Refused(clear)).Message);
    }

    /// <summary>The stored position can't be reached, for example because the map has changed since then.</summary>
    [Fact]
    public async Task AvatarAtAnUnreachablePositionReturnsToTheStart()
    {
        var player = await SetOff();
        var access = Upriver.AllSceneNodes.First();
        await player.Play(new ExpeditionScenes.Warp { access = access });
        player = await GamePlayer.Create(StoredProfile.Edit(player.Stored,
            scenes => scenes["progress"][access.scene!.itemId.ToKeyString()]["avatarPosition"] = new BsonDocument { { "x", 1 }, { "y", 1 } },
            nameof(ExpeditionScenes)));
        await player.Play(new ExpeditionScenes.Warp { access = access });
        var here = player.Ask(() => ExpeditionScenes.InstanceReadonly.GetAvatarPosition(access.scene!));
        Assert.Equal(access.scene!.avatarSpawn, here);
        await player.Play(new ExpeditionScenes.MoveAvatar { scene = access.scene, position = here });
    }

    static ExpeditionData Upriver => ContentFiles.Get<ExpeditionData>("upriver");

    static async Task<GamePlayer> SetOff()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = 16 });
        await player.Play(new Expeditions.StartExpedition { id = Upriver });
        return player;
    }

    /// <summary>Plays an expedition to its end. Checks how many days that takes, and that each quest has given its rewards once.</summary>
    static async Task Travel(GamePlayer player, ExpeditionData journey, double least, double most)
    {
        var expeditionPlayer = new ExpeditionPlayer(player, journey);
        Assert.InRange(await expeditionPlayer.PlayToEnd(days: 20) ?? double.PositiveInfinity, least, most);
        Assert.Equal(
            journey.elements.OfType<ENodeQuest>().SelectMany(quest => quest.rewards).Group().Order(ByText),
            expeditionPlayer.Rewards.Group().Order(ByText));
    }

    static Comparer<ItemStack> ByText => Comparer<ItemStack>.Create((a, b) => string.CompareOrdinal(a.ToString(), b.ToString()));

    /// <summary>Makes a node available by completing the nodes before it.</summary>
    sealed class CompleteNodes : Module<Expeditions>.Request
    {
        public int[] nodes = [];

        /// <summary>The node to make available. The nodes that provide the items for its first step are completed, too.</summary>
        public ExpeditionNode free = null!;

        protected override void Process(Expeditions expeditions)
        {
            foreach (int node in nodes)
                expeditions.progress[Upriver]!.completed[(FileId)node] = true;
            foreach (var resource in ((ENodeNeedResources)free).steps[0].resources)
                expeditions.progress[Upriver]!.completed[(FileId)resource.index] = true;
        }
    }
}
