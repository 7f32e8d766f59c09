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
        var data = Returns;
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = 16 });
        player.MoveTo(player.Ask(() => data.NearestSchedule.startTime) + Duration.Hours(8));
        await player.RunOnServer(new Promotions.StartPromo { data = data });
        player.Reload();
        // Removes the energy from before the event, with which the player would finish the expedition sooner.
        await player.Play(new TestRequests.Take { stacks = [ItemStack.ExpeditionEnergy(40)] });
        await Travel(player, data.expedition!, least: .75, most: 1.25);

        var running = player.Ask(() => Promotions.InstanceReadonly.GetTimedEventProgress<ExpeditionEventPromoProgress>(data));
        // Only players who clear most of the island reach the last award, so half of the points are enough here.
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
        var (player, lenses) = await OpenWorkshop();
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

    /// <summary>Diamonds finish the lens in progress. The next one in the queue then needs its full time.</summary>
    [Fact]
    public async Task DiamondsFinishOneStepOfTheWorkshopAndTheNextOneStarts()
    {
        var (player, lenses) = await OpenWorkshop();
        for (int i = 0; i < 2; i++)
            await player.Play(new Expeditions.CompleteNeedResourcesNode { node = lenses, cash = -1 });
        player.Wait(Duration.Minutes(1));
        for (int made = 1; made <= 2; made++)
        {
            Assert.Equal(lenses.steps[0].duration - (made == 1 ? Duration.Minutes(1) : Duration.Zero), player.Ask(() => Progress().finishTime.TimeLeft));
            int price = player.Ask(() => SharedUtils.GetSpeedupCashCost(Progress().finishTime, SpeedupType.Expedition));
            Assert.True(price > 0);
            var speedup = new Expeditions.CompleteNeedResourcesNode { node = lenses, cash = price, needFinishTimer = true };
            await player.Exchange(speedup, [ItemStack.Cash(price)], lenses.steps[0].rewards);
            Assert.Equal((made, 0), (Progress().progress, Progress().craftQueueLength));
        }
        Assert.True(Progress().finishTime.IsNull);

        ENodeNeedResourcesProgress Progress() => (ENodeNeedResourcesProgress)player.Server<Expeditions>().progress[Upriver]!.progress[lenses.fileId]!;
    }

    /// <summary>The player has found glass for two lenses.</summary>
    [Fact]
    public async Task MaterialsOfTheWorkshopAreUsedOnlyOnce()
    {
        var player = await SetOff();
        var lenses = (ENodeNeedResources)Upriver[(FileId)172]!;
        var (glass, resin) = ((ENodeClearObstacle)Upriver[(FileId)161]!, Upriver[(FileId)131]!);
        await player.Play(new CompleteNodes { nodes = [.. lenses.parents.Cast<ExpeditionNode>(), .. glass.parents.Cast<ExpeditionNode>(), resin] });
        var access = Upriver.AllSceneNodes.First();
        await player.Play(new ExpeditionScenes.Warp { access = access });
        var found = glass.obstacles.Take(2 * lenses.steps[0].resources[0].amount).Select(place => place.id);
        await player.Play(new ClearAll { scene = access.scene, kind = ContentFiles.Get<ExpeditionObstacleData>("riverGlass"), ids = [.. found] });

        var make = new Expeditions.CompleteNeedResourcesNode { node = lenses, cash = -1 };
        for (int i = 0; i < 2; i++)
            await player.Play(make);
        player.Wait(lenses.steps[0].duration * 2);
        await player.Play(new Expeditions.CompleteNeedResourcesNode { node = lenses, cash = -1, needFinishTimer = true });
        Assert.StartsWith("Not enough", (await player.Refused(make)).Message);
    }

    /// <summary>The lunches that are ready are all collected at once.</summary>
    [Fact]
    public async Task WorkshopTakesItemsForEachStepAndGivesAllFinishedProducts()
    {
        var player = await SetOff();
        var table = (ENodeNeedResources)Upriver[(FileId)42]!;
        var lunch = table.steps[0];
        await player.Play(new CompleteNodes { nodes = [.. table.parents.Cast<ExpeditionNode>()] });
        await player.Give([.. lunch.resources.Multiply(2)]);
        for (int i = 0; i < 2; i++)
            await player.Exchange(new Expeditions.CompleteNeedResourcesNode { node = table, cash = -1 }, lunch.resources, reward: []);
        player.Wait(lunch.duration * 2);
        await player.Exchange(
            new Expeditions.CompleteNeedResourcesNode { node = table, cash = -1, needFinishTimer = true }, price: [], lunch.rewards.Multiply(2));
    }

    /// <summary>The player has too little energy for a rock, pays for it in three parts, and gets its reward only once.</summary>
    [Fact]
    public async Task ObstacleCanBePaidInPartsAndStaysCleared()
    {
        var player = await SetOff();
        var access = Upriver.AllSceneNodes.First();
        await player.Play(new ExpeditionScenes.Warp { access = access });
        var (map, rock) = (access.scene!, ContentFiles.Get<ExpeditionObstacleData>("rock"));
        var id = map.places.Single(kind => kind.entity == rock).ids[0];
        var clear = new ExpeditionScenes.ClearObstacle { scene = map, sceneId = id, obstacle = rock, position = ExpeditionSceneData.GetPosition(id) };
        await player.Play(new Teleport { scene = map, position = clear.position });
        int cost = rock.EnergyCost.amount;
        var given = new List<ItemStack>();
        foreach (int part in (int[])[cost / 2, 1])
        {
            await SetEnergy(part);
            given.AddRange((await player.Exchange(clear, [ItemStack.ExpeditionEnergy(part)], response => response.rewards!)).rewards!);
            await player.Refused(clear);
            player = await GamePlayer.Create(player.Stored);
            cost -= part;
        }
        await SetEnergy(cost + 1);
        await player.Exchange(clear, [ItemStack.ExpeditionEnergy(cost), .. given], rock.reward);
        player = await GamePlayer.Create(player.Stored);
        Assert.StartsWith("Already cleared", (await player.Refused(clear)).Message);

        async Task SetEnergy(int amount)
        {
            await player.Play(new TestRequests.Take { stacks = [ItemStack.ExpeditionEnergy(player.Inventory.expeditionEnergy)] });
            await player.Give(ItemStack.ExpeditionEnergy(amount));
        }
    }

    /// <summary>The profile stores the last cleared obstacles in a list, and moves them to a compact form when the list is full.</summary>
    [Fact]
    public async Task ManyClearedObstaclesStayCleared()
    {
        var player = await SetOff();
        var access = Upriver.AllSceneNodes.First();
        await player.Play(new ExpeditionScenes.Warp { access = access });
        var grass = access.scene!.places.First(kind => kind.entity.name == "tallGrass");
        var cleared = grass.ids[..(2 * access.scene.clearedBufferCapacity + 1)];
        await player.Play(new ClearAll { scene = access.scene, kind = (ExpeditionObstacleData)grass.entity, ids = cleared });
        player = await GamePlayer.Create(player.Stored);
        Assert.Equal(cleared, player.Ask(() => grass.ids.Where(id => ExpeditionScenes.InstanceReadonly.IsCleared(access.scene, id)).ToArray()));
    }

    /// <summary>The player misses the end of the event, with a finished quest and with points for two awards.</summary>
    [Fact]
    public async Task AwardsThatWereNotCollectedComeAtTheEndOfTheExpedition()
    {
        var player = await BeginEvent();
        var quest = (ENodeQuest)Returns.expedition![(FileId)10]!;
        await player.Play(new CompleteNodes { nodes = [.. quest.parents.Cast<ExpeditionNode>(), .. quest.subNodes] });
        await player.Play(new Expeditions.StartNode { node = quest });
        var stages = Returns.awardData.personalAwards;
        await player.Play(new AddScore { score = stages[0].scorePeriod + stages[1].scorePeriod });

        player.MoveTo(player.Ask(() => Returns.NearestSchedule.EndTime));
        await player.Exchange(new Promotions.ExpeditionFinalize { data = Returns }, price: [],
            [.. quest.rewards, .. Returns.awardData.awardBlocks[0].awards, .. Returns.awardData.awardBlocks[1].awards]);
    }

    [Fact]
    public async Task ObstaclesAndQuestsOfTheEventBringPoints()
    {
        var player = await BeginEvent();
        var access = Returns.expedition!.AllSceneNodes.First();
        await player.Play(new ExpeditionScenes.Warp { access = access });
        var (map, grass) = (access.scene!, ContentFiles.Get<ExpeditionObstacleData>("tallGrass"));
        var id = map.places.Single(kind => kind.entity == grass).ids[0];
        var position = ExpeditionSceneData.GetPosition(id);
        await player.Play(new Teleport { scene = map, position = position });
        await player.Play(new ExpeditionScenes.ClearObstacle { scene = map, sceneId = id, obstacle = grass, position = position });
        Assert.Equal(Returns.defaultObstacleScore, Score());

        var quest = (ENodeQuest)Returns.expedition[(FileId)10]!;
        await player.Play(new CompleteNodes { nodes = quest.subNodes });
        await player.Exchange(new Expeditions.CompleteNode { node = quest }, price: [], quest.rewards);
        Assert.EndsWith("is already completed", (await player.Refused(new Expeditions.CompleteNode { node = quest })).Message);
        Assert.Equal(Returns.defaultObstacleScore + Returns.defaultQuestScore, Score());

        int Score() => player.Ask(() => Promotions.InstanceReadonly.GetTimedEventProgress<ExpeditionEventPromoProgress>(Returns).Score);
    }

    /// <summary>Obstacles bring points, so the player needs them again in the next run of the event.</summary>
    [Fact]
    public async Task ClearedObstaclesAreBackAfterTheEvent()
    {
        var player = await BeginEvent();
        var access = Returns.expedition!.AllSceneNodes.First();
        await player.Play(new ExpeditionScenes.Warp { access = access });
        var grass = access.scene!.places.First(kind => kind.entity.name == "tallGrass");
        await player.Play(new ClearAll { scene = access.scene, kind = (ExpeditionObstacleData)grass.entity, ids = grass.ids });
        player.MoveTo(player.Ask(() => Returns.NearestSchedule.EndTime));
        await player.RunOnServer(new Promotions.ExpeditionFinalize { data = Returns });
        Assert.Equal([], player.Ask(() => grass.ids.Where(id => ExpeditionScenes.InstanceReadonly.IsCleared(access.scene, id)).ToArray()));
    }

    [Fact]
    public async Task FreeEnergyOfTheEventComesAfterEachWait()
    {
        var player = await BeginEvent();
        for (int i = 0; i < 2; i++)
        {
            var bonus = new Promotions.EventCollectAccumulatedCurrency { eventData = Returns };
            await player.Exchange(bonus, price: [], [ItemStack.ExpeditionEnergy(Returns.energyBonusCount)]);
            player.Wait(Returns.energyBonusAccumulation - Duration.Seconds(1));
            await player.Refused(bonus);
            player.Wait(Duration.Seconds(1));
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

    static ExpeditionEventData Returns => ContentFiles.Get<ExpeditionEventData>("riverReturns");

    static async Task<GamePlayer> SetOff()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = 16 });
        await player.Play(new Expeditions.StartExpedition { id = Upriver });
        return player;
    }

    /// <summary>Creates a player at the start of the event on the island.</summary>
    static async Task<GamePlayer> BeginEvent()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = 16 });
        player.MoveTo(player.Ask(() => Returns.NearestSchedule.startTime));
        await player.StartPromotion(Returns);
        return player;
    }

    /// <summary>Creates a player whose workshop makes lenses. All their materials are available.</summary>
    static async Task<(GamePlayer player, ENodeNeedResources lenses)> OpenWorkshop()
    {
        var player = await SetOff();
        var lenses = (ENodeNeedResources)Upriver[(FileId)172]!;
        var materials = lenses.steps[0].resources.Select(stack => stack.expeditionItemNode!);
        await player.Play(new CompleteNodes { nodes = [.. lenses.parents.Cast<ExpeditionNode>(), .. materials] });
        return (player, lenses);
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

    sealed class CompleteNodes : Module<Expeditions>.Request
    {
        public ExpeditionNode[] nodes = [];

        protected override void Process(Expeditions expeditions)
        {
            foreach (var node in nodes)
                expeditions.progress[node.owner]!.completed[node.fileId] = true;
        }
    }

    /// <summary>Clears obstacles of one kind without their costs.</summary>
    sealed class ClearAll : Module<ExpeditionScenes>.Request
    {
        public ExpeditionSceneData? scene;
        public ExpeditionObstacleData? kind;
        public SceneId[] ids = [];

        protected override void Process(ExpeditionScenes scenes)
        {
            foreach (var id in ids)
                scenes.progress[scene!]!.Clear(id, kind!, ExpeditionSceneData.GetPosition(id));
        }
    }

    /// <summary>Moves the avatar to a position that the player may not reach yet.</summary>
    sealed class Teleport : Module<ExpeditionScenes>.Request
    {
        public ExpeditionSceneData? scene;
        public Vector2Int position;

        protected override void Process(ExpeditionScenes scenes) => scenes.progress[scene!]!.MoveTo(position);
    }

    sealed class AddScore : Module<Promotions>.Request
    {
        public int score;

        protected override void Process(Promotions promotions) => promotions.GetTimedEventProgress<ExpeditionEventPromoProgress>(Returns).Score += score;
    }
}
