/*
 * Plays farm and town actions for test players and checks what they cost, give, report and refuse.
 * Most tests create a player, build a town for some level, hand over the needed resources and then
 * send requests. Exchange takes the expected price and gains of a request, Refused expects a
 * rejection, and Ask reads the game's state for the player. Two tests need no player, because they
 * check a collection and an analytics record directly. The tests share no state, only the helper
 * Lot.
 */
using Corvane.Modules;
using MongoDB.Bson;

namespace Corvane.Tests;

public class FarmAndCityTests
{
    /// <summary>The price of land depends only on how many pieces the player has bought before, including those still being cleared.</summary>
    [Fact]
    public async Task AllClosedLandHasTheSamePrice()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 39 });
        // The index in this list is the number of pieces bought so far, so the first purchase
        // costs the entry at 0.
        var prices = ExpansionsConfig.Instance.farm;
        for (int bought = 0; bought < 3; bought++)
        {
            // Distinct leaves one element only if all locked pieces have the same requirements.
            // The list is completed inside Ask, because Closed is lazy and would otherwise read
            // the state after Ask has returned.
            var current = player.Ask(() => Closed().Select(id => Expansions.InstanceReadonly.GetRequirements(id)).Distinct().ToArray());
            Assert.Same(prices[bought], Assert.Single(current));
            // Only a piece next to unlocked land is chosen. A neighbour that is still being
            // cleared doesn't count as open here.
            var land = player.Ask(() => Closed().First(id => GlobalConfigs.Instance.homeScene.expansions[(int)id].neighbours.Any(IsOpen)));
            await player.Give(prices[bought].cost);
            await player.Exchange(new Expansions.BeginUnlockExpansion { id = land }, prices[bought].cost, []);
            // With the first piece unfinished, the second purchase must still cost the entry at 1,
            // which shows that land being cleared counts as bought.
            if (bought == 0)
                continue; // The first piece is still being cleared when the player buys the others.
            var open = new Expansions.EndUnlockExpansion { id = land };
            await player.WaitFor(open, prices[bought].time);
            await player.Exchange(open, [], []);
            Assert.Equal("FarmExtension 1", player.Reported);
            Assert.True(player.Ask(() => IsOpen((int)land)));
        }
        Assert.Equal("Undefined expansion id 999", (await player.Refused(new Expansions.BeginUnlockExpansion { id = (ExpansionId)999 })).Message);

        // Treats each index in the home scene's expansions as an id and keeps the locked ones.
        // Land being cleared has another state, so it drops out of the price comparison.
        static IEnumerable<ExpansionId> Closed() => Enumerable.Range(0, GlobalConfigs.Instance.homeScene.expansions.Length)
            .Select(id => (ExpansionId)id).Where(id => Expansions.InstanceReadonly.GetState(id) == Expansions.UnlockState.Locked);

        static bool IsOpen(int id) => Expansions.InstanceReadonly.GetState((ExpansionId)id) == Expansions.UnlockState.Unlocked;
    }

    /// <summary>The player opens another piece of land first, and starts the game again.</summary>
    [Fact]
    public async Task ClearedLandWaitsForThePlayer()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 39 });
        var land = new List<ExpansionId>();
        foreach (var price in ExpansionsConfig.Instance.farm.Take(2))
        {
            await player.Give(price.cost);
            var clear = (Expansions.BeginUnlockExpansion)player.Ask(new SimulatedPlayerTown().OpenLand)!;
            await player.Play(clear);
            land.Add(clear.id);
            // Waiting after each purchase means that both pieces are past their clearing time when
            // the loop ends.
            player.Wait(price.time);
        }
        // The piece bought second is opened first, so finishing land must not depend on the order
        // of purchase.
        await player.Play(new Expansions.EndUnlockExpansion { id = land[1] });
        await player.RunOnServer(new Status.ValidateModules { validateList = [nameof(Expansions)] });
        // Neither the other piece's opening nor the validation may finish this land, although its
        // time is over. Only the player's own request does that.
        Assert.Equal(Expansions.UnlockState.InProgress, player.Ask(() => Expansions.InstanceReadonly.GetState(land[0])));
        await player.Play(new Expansions.EndUnlockExpansion { id = land[0] });
    }

    /// <summary>Each copy of a building has its own price and reward, and its animals have their own price, too.</summary>
    [Fact]
    public async Task BuildingsCanBeBoughtAndFinishedUpToTheirLimit()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 39 });
        await player.Give(ItemStack.Money(100_000));
        var coop = ContentFiles.Get<ProductionBuildingData>("chickenCoop");
        // One request serves for all purchases. After each of them, its result names the building
        // that was just placed.
        var buy = player.Buy(coop);
        var animals = ContentFiles.Get<AnimalsRecipesData>("chickenCoop");
        // The town may already contain some copies, so the loop starts at the current number. With
        // two coops and a limit of four, it would buy those at index 2 and 3, each with its own
        // entry in perInstanceData.
        for (int i = player.Ask(() => buy.itemData!.Current); i < coop.perInstanceData.Length; i++)
        {
            var copy = coop.perInstanceData[i];
            await player.Exchange(buy, copy.shopCost, []);
            Assert.Equal("StartBuild 1", player.Reported);
            var finish = new PlayerMap.BuildBuildingStepRequest { id = buy.GetResult().sceneId };
            await player.WaitFor(finish, copy.buildDuration);
            await player.Exchange(finish, [], copy.finishBuildingReward);
            Assert.Equal("EndBuild 1", player.Reported);
            Assert.True(player.Server<PlayerMap>().objects[finish.id] is PlayerBuilding { IsBuilt: true });
            // The first additional animal of this copy is paid from the coins given at the
            // beginning. The building must be finished before, as its id comes from the finished
            // request.
            await player.Exchange(new Recipes.UpgradeQueue { building = finish.id }, [animals.perInstanceData[i].upgradeQueueCost[0]], []);
        }
        Assert.Equal(coop.perInstanceData.Length, player.Server<PlayerMap>().objects.CountOf(coop.itemId));
        // The player now owns as many copies as there are entries, so the same request fails
        // because of the limit and not because of its price.
        Assert.Equal($"{Requirement.Limit}", (await player.Refused(buy)).Message);
    }

    /// <summary>The new district already contains the port, whose first ship is there at once.</summary>
    [Fact]
    public async Task DistrictOpensForItsPrice()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 6 });
        // Only the level rises here, without building the town for it. The district is therefore
        // still closed and can be bought.
        await player.Play(new TestRequests.SetLevel { level = 7 });
        var harbour = ContentFiles.Get<CityDistrictData>("harbourSteps");
        await player.Give(harbour.cost);
        await player.Exchange(new PlayerCity.UnlockDistrict { districtIndex = 1 }, harbour.cost, []);
        Assert.Equal("OpenDistrict 1", player.Reported);
        Assert.True(player.Ask(() => PlayerCity.InstanceReadonly.IsSlotUnlocked(Lot("port"))));
        // Single requires exactly one place for a ship, and NotNull requires that a ship is in it.
        Assert.NotNull(Assert.Single(player.Server<Cargoport>().ships!));
    }

    /// <summary>The house has a skin and brings residents, and the café brings prosperity.</summary>
    [Theory]
    [InlineData("lilyHouse"), InlineData("kettleCafe")]
    public async Task UpgradedBuildingGivesItsRewardAndKeepsItsSkins(string name)
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 5 });
        var sceneId = Lot(name);
        var building = player.Ask(() => (PlayerCitySlotBuilding)PlayerCity.InstanceReadonly.slots[sceneId]!);
        // The level rises only after the town was built, so the building keeps its low level and
        // still has an upgrade ahead.
        await player.Play(new TestRequests.SetLevel { level = 39 });
        // Levels count from 1 but the array from 0: for a building at level 1, the current data is
        // levels[0]. Both values are read now, because the upgrade changes the building's level.
        var (last, next) = player.Ask(() => (building.data!.levels[building.level - 1], building.LevelData!));
        // A building without skins gives an empty array. The request then has no groups, and the
        // last assertion compares two empty lists.
        CitySlotSkinData[] skins = [.. building.data!.SlotSkins.Take(1)];
        await player.Give([.. skins.Select(skin => ItemStack.CitySlotSkin(skin, 1)), .. next.cost, .. next.finishCost]);
        List<PlayerCity.SetSlotSkin.SkinGroup> groups = [.. skins.Select(skin => new PlayerCity.SetSlotSkin.SkinGroup { skin = skin })];
        await player.Play(new PlayerCity.SetSlotSkin { sceneId = sceneId, groups = groups });

        var upgrade = new PlayerCity.UpgradeBuilding { sceneId = sceneId };
        // The same request starts the upgrade and, once its time is over, finishes it. The start
        // takes the cost, the end takes the finishing cost and gives the reward.
        await player.Exchange(upgrade, next.cost, []);
        Assert.Equal("StartBuild 1", player.Reported);
        await player.WaitFor(upgrade, next.duration);
        // Residents and prosperity are expected as differences, because the previous level has
        // already brought its share. From 10 to 14 residents, for example, the player gains 4.
        await player.Exchange(upgrade, next.finishCost,
            [.. next.reward, ItemStack.Population(next.population - last.population), ItemStack.Prosperity(next.prosperity - last.prosperity)]);
        Assert.Contains("EndBuild 1", player.Reported);
        Assert.Equal(skins, player.Ask(() => PlayerCity.InstanceReadonly.slots[sceneId]!.GetCurrentSkins().ToArray()));
    }

    [Theory]
    [InlineData("market", 4), InlineData("hydroplanePier", 12), InlineData("bureau", 15)]
    public async Task FinishedBuildingOpensAtOnce(string name, int level)
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = level });
        // The town stops one level before the player's, so the building isn't there yet. The
        // market, for example, is bought at level 5 in a town built for level 4.
        await player.Play(new TestRequests.SetLevel { level = level + 1 });
        var plan = ContentFiles.Get<CityBuildingSlotData>(name).levels[0];
        await player.Give(plan.cost);
        await player.Exchange(new PlayerCity.UpgradeBuilding { sceneId = Lot(name) }, plan.cost, []);
        player.Wait(plan.duration);
        await player.Exchange(new PlayerCity.UpgradeBuilding { sceneId = Lot(name) }, [], plan.reward);
        // Each building has its own sign of being open: a full list of offers, a free plane at
        // index 0, or an order without a cooldown. The last case catches every other name, so a
        // further building needs its own case.
        Assert.True(player.Ask(() => name switch
        {
            "market" => Market.InstanceReadonly.slots is { Length: > 0 } offers && !offers.Contains(null),
            "hydroplanePier" => Hydroplanes.InstanceReadonly.GetFreePlaneIndex() == 0,
            _ => ArchitectureBureau.InstanceReadonly is { IsCooldown: false, order: not null },
        }));
    }

    /// <summary>The sign is finished at once, and the fountain after an hour.</summary>
    [Theory]
    [InlineData("loveCitySign"), InlineData("squareFountain")]
    public async Task TownDecorationCostsItsPriceAndGivesItsReward(string name)
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 39 });
        var decoration = ContentFiles.Get<CityDecorationSlotData>(name);
        await player.Give(decoration.cost);
        var (start, finish) = (new PlayerCity.StartBuildDecor { sceneId = Lot(name) }, new PlayerCity.CompleteBuildDecor { sceneId = Lot(name) });
        // Without a duration, the start request alone takes the price and gives the reward.
        // Otherwise the reward comes only with the second request.
        if (decoration.duration.IsZero)
        {
            await player.Exchange(start, decoration.cost, decoration.reward);
        }
        else
        {
            await player.Exchange(start, decoration.cost, []);
            await player.WaitFor(finish, decoration.duration);
            await player.Exchange(finish, [], decoration.reward);
        }
        // A finished decoration can be neither bought again nor completed a second time, whichever
        // way it was built.
        await player.Refused(start);
        await player.Refused(finish);
    }

    /// <summary>Grass grows only until the farm has the maximum for the player's level, and one tuft after another.</summary>
    [Fact]
    public async Task GrassGrowsAgainAfterItWasCut()
    {
        var player = await GamePlayer.Create();
        var config = GrassData.Instance!;
        var flowers = ContentFiles.Get<GrassEntityData>("meadowFlowers");
        var grow = new Grass.Spawn { data = flowers, x = 2, y = 3 };
        // A new player has to wait for the first tuft, too.
        await player.Refused(grow);
        for (int i = 0; i < config.maxCount.GetAtLevel(1); i++)
        {
            // Waits for the longest possible delay, so that the next tuft is due whatever delay
            // applies.
            player.Wait(config.spawnDelay.max);
            await player.Exchange(grow, [], []);
            // Each new tuft starts the delay again, so a second one at the same moment is refused.
            await player.Refused(grow);
        }
        player.Wait(config.spawnDelay.max);
        // The delay is over here, so only the maximum can be the reason. The message makes sure of
        // that.
        Assert.Equal("Max grass count", (await player.Refused(grow)).Message);

        await player.Exchange(new Grass.Harvest { sceneId = grow.GetResult().sceneId }, [], flowers.reward);
        Assert.Equal("Grass 1", player.Reported);
        // Cutting frees one place, and after a full delay the same request succeeds again.
        player.Wait(config.spawnDelay.max);
        await player.Play(grow);

        // Buildings and roads replace the grass.
        await player.Play(new Roads.SetRoad { GrassForRemove = [.. player.Server<Grass>().entities.Keys] });
        Assert.Empty(player.Server<Grass>().entities);
    }

    /// <summary>The price of land depends on its position in the order of purchase. Older builds didn't store that for land being cleared.</summary>
    [Fact]
    public async Task LandBeingClearedInAnOldProfileHasAPriceAndDuration()
    {
        var player = await GamePlayer.Create();
        // The end lies ahead of the player's clock, so the land is still being cleared when the
        // profile is loaded.
        int end = player.Ask(() => Timestamp.Now).value + 600;
        // Loads a second player from the first one's profile. Land 4 is the only entry in progress
        // and has only an end time, with nothing about its position in the order of purchase.
        player = await GamePlayer.Create(
            StoredProfile.Edit(player.Stored, land => land["inProgress"] = new BsonDocument("4", new BsonDocument("endTime", end)), nameof(Expansions)));
        Assert.Equal(Expansions.UnlockState.InProgress, player.Ask(() => Expansions.InstanceReadonly.GetState((ExpansionId)4)));
        Assert.NotNull(player.Ask(() => Expansions.InstanceReadonly.GetRequirements((ExpansionId)4)));
    }

    /// <summary>A building's order is its index among the buildings of the same kind. It determines the price and the number of slots.</summary>
    [Fact]
    public void BuildingOrderIsUpdatedAfterEachChange()
    {
        var (mill, field) = ((ItemId)1, (ItemId)2);
        var farm = new PlayerMapCollection();
        foreach (var (key, kind) in new[] { (5, mill), (2, mill), (3, field), (9, mill) })
            farm.AddEntity((SceneId)key, new() { id = kind });
        // The order follows the scene ids and not the time of adding: the mills 2, 5 and 9 get 0,
        // 1 and 2. The keys come as they were added (5, 2, 3, 9), which gives 1, 0, 0, 2.
        Assert.Equal([1, 0, 0, 2], farm.Keys.Select(farm.GetEntityOrder));
        Assert.Equal(3, farm.CountOf(mill));

        farm.Remove((SceneId)2);
        // Replacing a building by another kind must update both kinds. Mill 5 is now the only mill
        // and gets 0, while the fields 3 and 9 get 0 and 1.
        farm[(SceneId)9] = new() { id = field };

        Assert.Equal([0, 0, 1], farm.Keys.Select(farm.GetEntityOrder));
        Assert.Equal([(SceneId)3, (SceneId)9], farm.GetAllEntityById(field).Select(pair => pair.Key));
    }

    /// <summary>The deficit is the total price of everything that the player could buy or build next. Offers of coins depend on it.</summary>
    [Fact]
    public async Task DeficitOfAFarmIncludesAnimalsAndProductions()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 25 });
        var missing = player.Ask(DeficitCalculator.CalculateDeficit);
        // Only the sign is checked, because the amounts depend on the prices in the game's
        // content.
        Assert.True(missing[DeficitSourceType.Animals][ItemStackCurrency.Money] > 0);
        Assert.True(missing[DeficitSourceType.Productions][ItemStackCurrency.Money] > 0);
    }

    [Fact]
    public void MoneyDeficitAnalyticsListTheCostOfEachSource()
    {
        var plans = new Dictionary<DeficitSourceType, ItemStackCollection>
        {
            [DeficitSourceType.Houses] = new() { ItemStack.Money(300) },
            [DeficitSourceType.Slots] = new() { ItemStack.Money(200) },
        };
        // Each deficit equals the money minus the plans' total. Before the level-up there are no
        // plans, so 100 - 0 = 100. After it, 400 - (300 + 200) = -100.
        var details = new AnalyticsMoneyDeficitDetails([], plans, 100, 400);
        Assert.Equal("""{"before_lvlup":{"deficit":100},"after_lvlup":{"houses":300,"slots":200,"deficit":-100}}""", details.ToJsonString().Replace(" ", ""));
    }

    [Fact]
    public async Task RoadsCanBeBuiltReplacedAndRemoved()
    {
        var player = await GamePlayer.Create();
        Roads.RoadsForSet Road(sbyte level, params List<byte> cells) => new() { RoadBlockId = 99, RoadLevel = level, RoadIndexes = cells };
        await player.Exchange(new Roads.SetRoad { roadsForSet = [Road(0, 2), Road(1, 3, 4, 5)] }, [], []);
        // Cell 2 rises to level 1, cell 4 falls to level 0, and level -1 removes the road from
        // cell 5. Cell 3 isn't mentioned and must keep its level.
        await player.Exchange(new Roads.SetRoad { roadsForSet = [Road(1, 2), Road(0, 4), Road(-1, 5)] }, [], []);
        Assert.Equal((1, 1, 0, -1), player.Ask(() => (GetLevel(2), GetLevel(3), GetLevel(4), GetLevel(5))));

        // Returns -1 for a cell without a road, the same number that removes one in a request.
        static int GetLevel(int cell) => Roads.InstanceReadonly.TryGetRoadLevel(99, cell, out int level) ? level : -1;
    }

    /// <summary>
    /// The first two cases combine a usable level with a cell that is too high, up to the largest
    /// byte. The third has a usable cell and a level that is too high.
    /// </summary>
    [Theory]
    [InlineData(0, 32), InlineData(0, 255), InlineData(2, 1)]
    public async Task RoadsWithInvalidCellsOrLevelsAreRefused(sbyte level, byte cell)
    {
        var player = await GamePlayer.Create();
        await player.Refused(new Roads.SetRoad { roadsForSet = [new() { RoadBlockId = 1, RoadLevel = level, RoadIndexes = [cell] }] });
    }

    /// <summary>A player who changes the time zone gets no second reward on the same day.</summary>
    [Fact]
    public async Task DogGivesOneRewardADayInAnyTimeZone()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BefriendDog());
        Assert.NotEmpty(await player.PlayForRewards(new FarmDog.TryClaimDailyReward { timezone = Duration.Hours(14) }));
        // Includes the outermost real time zones and impossible ones. The requests are accepted
        // but must bring nothing.
        foreach (int hours in (int[])[-12, 14, 0, -1000, 1000])
            Assert.Empty(await player.PlayForRewards(new FarmDog.TryClaimDailyReward { timezone = Duration.Hours(hours) }));
        // One day might not be enough. A claim at noon on the 1st with an offset of 14 hours falls
        // on the 2nd, and a day later it is still the 2nd at offset 0. After two days, the date is
        // new in either case.
        player.Wait(Duration.Days(2));
        Assert.NotEmpty(await player.PlayForRewards(new FarmDog.TryClaimDailyReward()));
    }

    /// <summary>The dog comes some time after the quest for it. It then waits for its doghouse, which brings a reward.</summary>
    [Fact]
    public async Task DogArrivesAfterItsQuestAndGetsADoghouse()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = 9 });
        var config = FarmDogData.Instance;
        await player.Play(new Quests.StartQuest { quest = config.dogRequiredQuest });
        var milk = ContentFiles.Get<ItemData>("milk");
        // Ten collected bottles fulfil the quest, which must be running already for them to count.
        await player.Play(new TestRequests.ReportAction { collected = [.. Enumerable.Repeat(milk, 10)] });
        // A running quest has its own id, so it can be looked up only after the quest was started.
        var id = player.Ask(() => Quests.InstanceReadonly.Find(config.dogRequiredQuest!)!.questId);
        await player.Exchange(new Quests.CompleteQuest { questId = id }, [], config.dogRequiredQuest!.awards);

        await player.WaitFor(new FarmDog.UnlockDog(), config.dogUnlockTime);
        await player.Play(new FarmDog.UnlockDog());
        await player.Play(new FarmDog.SetName { newName = " rex " });
        // The name loses its outer spaces and gets a capital letter.
        Assert.Equal("Rex", player.Server<FarmDog>().DogName);
        await player.WaitFor(new FarmDog.BuildDefaultDoghouse(), config.doghouseBuildTime);
        await player.Play(new FarmDog.BuildDefaultDoghouse());
        Assert.True(player.Ask(() => FarmDog.DoghouseSlot(PlayerCity.InstanceReadonly)!.IsBuilt));
        // The reward is a separate request after the doghouse is built, and it can be claimed only
        // once.
        await player.Exchange(new FarmDog.TryClaimDefaultDoghouseReward(), [], config.doghouseReward);
        await player.Refused(new FarmDog.TryClaimDefaultDoghouseReward());
    }

    [Fact]
    public async Task NewPlayerStartsWithAValidCityAndOrders()
    {
        var player = await GamePlayer.Create();
        Assert.False(player.Ask(() => PlayerCity.InstanceReadonly.NeedValidate));
        Assert.NotEmpty(player.Ask(() => PlayerCity.InstanceReadonly.AvailableCharacters));
        // An empty place on the board would appear as null, so each place must hold an order from
        // the beginning.
        Assert.DoesNotContain(null, player.Server<Orderboard>().orders);
        Assert.Equal("Invalid district index", (await player.Refused(new PlayerCity.UnlockDistrict { districtIndex = 3 })).Message);
    }

    /// <summary>
    /// Finds the scene id of a lot by its content name. Requests and the city's slots use this id,
    /// not the name.
    /// </summary>
    static SceneId Lot(string name) => ContentFiles.Get<CitySlotInstanceData>(name).sceneId;
}
