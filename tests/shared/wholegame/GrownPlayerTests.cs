/*
 * Puts a grown player into one situation per test and checks what the requests cost, give and
 * change. Each test makes its own player, usually with Create, which also fills the market, port,
 * planes and bureau that many tests then read. Play sends a request that must succeed and Refused
 * one that must fail, while Exchange also names the exact payment and then the exact gain. Results
 * are read with Ask or from the server's modules, and Wait and MoveTo change the time. Begin
 * supplies pairs of speedup and finishing requests, and the two request classes at the end create
 * situations that ordinary requests can't produce on demand.
 */
using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Tests;

/// <summary>Checks what only advanced players do, such as upgrading factories, setting skins and paying for speedups.</summary>
public class GrownPlayerTests
{
    /// <summary>
    /// The same recipe is started before the upgrades and again after them. The first run shows
    /// that a started recipe keeps its time, the second that a new one is faster.
    /// </summary>
    [Fact]
    public async Task FactoryCanBeUpgradedLevelByLevelToTheLastOne()
    {
        var player = await Create();
        var factory = player.Ask(() => (RecipeHostFactory)Recipes.InstanceReadonly.buildings.First(pair => pair.Value is RecipeHostFactory).Value);
        var (recipe, levels) = player.Ask(() => (factory.data.elements[0], factory.data.levels));
        int shelf = player.Ask(factory.GetUpgradedStorageCount);
        // This pays for the first recipe and all levels. The cost of level 0 is left over, because
        // the loop below starts with level 1.
        await player.Give([.. recipe.cost, .. levels.SelectMany(level => level.cost)]);
        await player.Play(new Recipes.AddRecipe { building = factory.sceneId, recipe = recipe });
        var ready = player.Ask(() => factory.FinishTime);
        player.Wait(Duration.Seconds(1));

        var upgrade = player.Ask(Next);
        // Next is asked again after each upgrade, because the factory then offers another one.
        // With three levels, the loop pays for levels 1 and 2 and ends with no upgrade left.
        for (int level = 1; level < levels.Length; level++, upgrade = player.Ask(Next))
            await player.Exchange(new Recipes.UpgradeRecipes { recipesId = factory.id, upgradeId = upgrade!.fileId }, levels[level].cost, []);
        Assert.Equal("UpgradeFactory 1", player.Reported);

        // An upgrade that is still offered here would have no entry in the list of levels.
        Assert.Null(upgrade);
        Assert.Equal(player.Ask(() => factory.data.MaxStorageCount), player.Ask(factory.GetUpgradedStorageCount));
        Assert.True(player.Ask(factory.GetUpgradedStorageCount) > shelf);
        // The upgrades don't change the duration of a recipe that has already started.
        Assert.Equal(ready, player.Ask(() => factory.FinishTime));
        // The first recipe ends at this moment, so the time left after the next request belongs to
        // the second recipe alone.
        player.MoveTo(ready);
        await player.Give(recipe.cost);
        await player.Play(new Recipes.AddRecipe { building = factory.sceneId, recipe = recipe });
        Assert.True(player.Ask(() => factory.FinishTime.TimeLeft) < recipe.duration);
        // The start of the message shows that the reached level is the reason for the refusal,
        // whatever the id 1 stands for.
        Assert.StartsWith("Max level", (await player.Refused(new Recipes.UpgradeRecipes { recipesId = factory.id, upgradeId = (FileId)1 })).Message);

        var product = recipe.rewards[0].item!;
        // With multipliers that start at 1 and no conversion between experience and coins, an
        // order should pay just the product's own values. If a product is worth 20 coins and 3
        // experience, anything above these numbers comes from the upgrades.
        LevelDependency one = new() { starting = 1 };
        var pay = new DefaultOrderGenerator { moneyMultiplier = one, expMultiplier = one, maxExpMoneyConversionFactor = 0 };
        var income = player.Ask(() => OrderAwardGenerator.GenerateAward([ItemStack.Item(product, 1)], pay));
        Assert.True(income[0].amount > product.moneyCount && income[1].amount > product.expCount, "The upgrades don't raise the income from orders.");

        // Returns null when the factory can't be upgraded further, which ends the series above.
        RecipesUpgradeData? Next() => Recipes.InstanceReadonly.CanUpgrade(factory.data, out var next, out _) ? next : null;
    }

    /// <summary>
    /// The timers are measured while production is running in all buildings, because an idle
    /// building could return early without doing the work that might allocate.
    /// </summary>
    [Fact]
    public async Task ReadingProductionTimersAllocatesNoMemory()
    {
        var player = await Create();
        long allocated = player.Ask(() =>
        {
            // The array is made before the measurement. Going through an array needs no enumerator
            // object, so the loop itself adds nothing to the result.
            var hosts = Recipes.InstanceReadonly.buildings.Values.ToArray();
            // Buildings that can't start anything are left out here, but ReadTimers expects them
            // to be producing already. The recipes are added directly to the buildings, without a
            // request.
            foreach (var host in hosts.Where(host => host.CanStart))
                host.AddRecipe(host.data.elements[0].fileId, host.FindFreeSlot());
            return Allocations.Measure(() => ReadTimers(hosts));
        });
        Assert.Equal(0, allocated);

        // The function is static, so it can't capture variables by accident and thereby allocate a
        // closure.
        static void ReadTimers(RecipeHost[] hosts)
        {
            foreach (var host in hosts)
                Assert.True(host.FinishTime.IsActive && !host.Finished && !host.IsEmpty);
        }
    }

    /// <summary>Compost shortens the growing time of a field by a fixed duration. It can't speed up other buildings.</summary>
    [Fact]
    public async Task FieldsCanBeSpedUpWithCompostAndDiamonds()
    {
        var player = await Create();
        var fields = player.Ask(() => Recipes.InstanceReadonly.buildings.Values.OfType<RecipeHostFarm>().Take(2).ToArray());
        var field = fields[0];
        // The crop that grows longest leaves time over after the compost. If it takes 8 hours and
        // compost saves 2, diamonds still have 6 hours to pay for. A crop shorter than the
        // compost's effect would leave nothing to test.
        var crop = player.Ask(() => field.data.elements.MaxBy(recipe => recipe.duration.value)!);
        // The seeds are for both fields, the compost only for the first one.
        await player.Give([.. crop.cost.Multiply(2), .. field.data.speedupCost]);
        await player.Play(new Recipes.AddRecipes { recipe = crop, list = [.. fields.Select(sown => new Recipes.BuildingSlotInfo(sown.sceneId, 0))] });
        var ripe = player.Ask(() => field.FinishTime);

        // An amount of -1 means that the player pays with the field's own speedup item and not
        // with diamonds.
        await player.Exchange(new Recipes.SpeedupRecipe { building = field.sceneId, cash = -1 }, field.data.speedupCost, []);
        Assert.Equal(ripe - field.data.speedupDuration, player.Ask(() => field.FinishTime));

        var cash = new Recipes.SpeedupRecipes();
        // The prices are calculated only now, because the compost has changed the time left on the
        // first field. Each field therefore has its own price, and the request is charged with the
        // sum.
        int[] prices = player.Ask(() => fields.Select(sown => SharedUtils.GetSpeedupCashCost(sown.FinishTime)).ToArray());
        for (int i = 0; i < fields.Length; i++)
            cash.Add(fields[i].sceneId, prices[i]);
        await player.Exchange(cash, [ItemStack.Cash(prices.Sum())], []);
        Assert.True(player.Ask(() => fields.All(sown => sown.Finished)));

        // A tree also grows over time, but compost must be refused for it.
        var tree = player.Ask(() => Recipes.InstanceReadonly.buildings.First(pair => pair.Value is RecipeHostTree).Key);
        Assert.Equal("Not a farm", (await player.Refused(new Recipes.SpeedupRecipe { building = tree, cash = -1 })).Message);
    }

    /// <summary>
    /// The crop is sown before the perks are given, while the coop and the house are started after
    /// them. So the test covers both growth that is under way and construction that is still to
    /// come.
    /// </summary>
    [Fact]
    public async Task PerksEnlargeTheBarnAndShortenGrowthAndConstruction()
    {
        var player = await Create();
        var field = player.Ask(() => Recipes.InstanceReadonly.buildings.Values.OfType<RecipeHostFarm>().First());
        var coop = ContentFiles.Get<ProductionBuildingData>("chickenCoop");
        var lily = ContentFiles.Get<CityBuildingInstanceData>("lilyHouse");
        // The town already has this house. At level 0 it can be built again, and its duration can
        // be compared with the first level of the configuration.
        await player.Play(new TestRequests.SetCityLevel { sceneId = lily.sceneId, level = 0 });
        await player.Play(new Recipes.AddRecipe { building = field.sceneId, recipe = field.data.elements[0] });
        int barn = player.Ask(() => Inventory.InstanceReadonly.storageLimit);
        var ripe = player.Ask(() => field.FinishTime);

        // The empty lists check that a perk takes nothing from the inventory and puts nothing into
        // it.
        foreach (string perk in (string[])["roomyBarn", "warmSoil", "manyHands"])
            await player.Exchange(new TestRequests.GivePerk { perk = ContentFiles.Get<PerkData>(perk) }, [], []);
        Assert.True(player.Ask(() => Inventory.InstanceReadonly.storageLimit) > barn);
        // Unlike the upgrades of a factory, this perk also shortens what is already growing.
        Assert.True(player.Ask(() => field.FinishTime) < ripe);

        var buy = player.Buy(coop);
        await player.Play(buy);
        // The building stores its own duration, which must be below the configured one.
        Assert.True(((PlayerBuilding)player.Server<PlayerMap>().objects[buy.GetResult().sceneId]!).buildDuration < coop.perInstanceData[1].buildDuration);
        await player.Play(new PlayerCity.UpgradeBuilding { sceneId = lily.sceneId });
        Assert.True(player.Server<PlayerCity>().slots[lily.sceneId]!.buildDuration < lily.SlotData!.levels[0].duration);
    }

    /// <summary>
    /// The finishing request is refused first, which proves that there is something to wait for.
    /// After exactly 50 diamonds have been paid, the same request must succeed.
    /// </summary>
    [Theory]
    [InlineData("building on the farm"), InlineData("land"), InlineData("house"), InlineData("decoration in the town"), InlineData("fruit")]
    public async Task DiamondsFinishWhatTakesTime(string what)
    {
        var player = await Create();
        var (speedup, finish) = await Begin(player, what);
        await player.Refused(finish);
        await player.Exchange(speedup, [ItemStack.Cash(50)], []);
        await player.Play(finish);
    }

    /// <summary>Starts something that takes time.</summary>
    /// <returns>The request that ends the wait for 50 diamonds, and one that is possible only afterwards.</returns>
    static async Task<(RequestBase speedup, RequestBase finish)> Begin(GamePlayer player, string what)
    {
        // The texts are only labels for the test cases. Fruit has no case of its own, so a
        // misspelled label would end up there too.
        switch (what)
        {
            case "building on the farm":
                var buy = player.Buy(ContentFiles.Get<ProductionBuildingData>("chickenCoop"));
                await player.Play(buy);
                // The result contains the id of the new building, so it can be read only after the
                // request has been played.
                var building = buy.GetResult().sceneId;
                return (new PlayerMap.SpeedupBuildingStepRequest { id = building, cash = 50 }, new PlayerMap.BuildBuildingStepRequest { id = building });
            case "land":
                var land = (ExpansionId)2;
                // The first entry of the farm's configuration belongs to expansion 2, so its cost
                // is what the next request needs.
                await player.Give(ExpansionsConfig.Instance.farm[0].cost);
                await player.Play(new Expansions.BeginUnlockExpansion { id = land });
                return (new Expansions.SpeedupUnlockExpansion { id = land, cash = 50 }, new Expansions.EndUnlockExpansion { id = land });
            case "house":
                var house = ContentFiles.Get<CityBuildingInstanceData>("lilyHouse").sceneId;
                await player.Play(new TestRequests.SetCityLevel { sceneId = house, level = 0 });
                // One request serves for both steps: played once it starts the construction, and
                // played again after the wait it completes the house.
                var upgrade = new PlayerCity.UpgradeBuilding { sceneId = house };
                await player.Play(upgrade);
                return (new PlayerCity.SpeedupUpgradeBuilding { sceneId = house, cash = 50 }, upgrade);
            case "decoration in the town":
                // The town's decoration has two records with the same name: one gives its place in
                // the scene, the other its cost.
                var fountain = ContentFiles.Get<CityDecorationInstanceData>("squareFountain").sceneId;
                await player.Give(ContentFiles.Get<CityDecorationSlotData>("squareFountain").cost);
                await player.Play(new PlayerCity.StartBuildDecor { sceneId = fountain });
                return (new PlayerCity.SpeedupDecorRequest { sceneId = fountain, cash = 50 }, new PlayerCity.CompleteBuildDecor { sceneId = fountain });
            default:
                // A tree needs no start, because its fruit is already growing in the new town.
                var tree = player.Ask(() => Recipes.InstanceReadonly.buildings.First(pair => pair.Value is RecipeHostTree).Key);
                return (new Recipes.SpeedupRecipe { building = tree, cash = 50 }, new Recipes.CollectRecipe { building = tree });
        }
    }

    /// <summary>The player gives a building a skin, collects the skin's first reward, removes the skin and sets it again.</summary>
    [Fact]
    public async Task SkinMovesBetweenInventoryAndBuilding()
    {
        var player = await Create();
        // The skin needs both properties, because the test collects a reward and later takes the
        // skin off.
        var skin = player.Ask(() => GameData.All<CitySlotSkinData>().First(skin => skin is { hasReward: true, removable: true }));
        var sceneId = player.Ask(() => PlayerCity.InstanceReadonly.slots.Values.First(slot => slot.data!.SlotSkins.Contains(skin)).sceneId);
        var on = new PlayerCity.SetSlotSkin { sceneId = sceneId, groups = [new() { index = 0, skin = skin }] };
        // The player doesn't own the skin yet. The same request is used again below, once the skin
        // is in the inventory.
        await player.Refused(on);
        await player.Give(ItemStack.CitySlotSkin(skin, 1));

        await player.Play(on);
        // A skin that is worn is no longer in the inventory, so it can't be used on a second
        // building.
        Assert.Equal(0, player.Inventory.Count(skin.itemId));
        Assert.Equal([skin.rewardInfo.item], await player.PlayForRewards(new SkinReward.Collect { sceneId = sceneId, skin = skin }));
        // No time has passed since the first reward, so the next one isn't due.
        Assert.Equal("Cannot collect a skin reward yet.", (await player.Refused(new SkinReward.Collect { sceneId = sceneId, skin = skin })).Message);

        // A group without a skin takes off the current one, which must come back as an item.
        await player.Exchange(new PlayerCity.SetSlotSkin { sceneId = sceneId, groups = [new() { index = 0 }] }, [], [ItemStack.CitySlotSkin(skin, 1)]);
        Assert.False(player.Ask(() => PlayerCity.InstanceReadonly.HasSkin(skin)));
        Assert.StartsWith("Skin index 1", (await player.Refused(new PlayerCity.SetSlotSkin { sceneId = sceneId, groups = [new() { index = 1 }] })).Message);

        await player.Exchange(on, [ItemStack.CitySlotSkin(skin, 1)], []);
        // The history of rewards must outlast the removal. Otherwise a player could take the skin
        // off and on again to collect the first reward each time.
        Assert.False(player.Ask(() => SkinReward.InstanceReadonly.skinRewards[sceneId]!.CanCollectAny), "The skin's rewards have started again.");
    }

    /// <summary>
    /// Both skins come from the same group, so they compete for one place. Setting the second must
    /// return the first in the same step, or the player would lose it.
    /// </summary>
    [Fact]
    public async Task ReplacedSkinReturnsToTheInventory()
    {
        var player = await Create();
        var board = ContentFiles.Get<CityBuildingInstanceData>("orderboard");
        ItemStack[] skins = [.. board.SlotData!.skinGroups[0].skins.Take(2).Select(skin => ItemStack.CitySlotSkin(skin, 1))];
        await player.Give(skins);
        await player.Exchange(Wear(0), [skins[0]], []);
        await player.Exchange(Wear(1), [skins[1]], [skins[0]]);
        // The server must hold only the new skin. If the old one stayed in the list, it would
        // exist both here and in the inventory.
        Assert.Equal([skins[1].itemId], player.Server<PlayerCity>().slots[board.sceneId]!.skins);

        // The group's index is left out and is therefore 0, which matches the group that the skins
        // are taken from.
        PlayerCity.SetSlotSkin Wear(int index) => new() { sceneId = board.sceneId, groups = [new() { skin = board.SlotData!.skinGroups[0].skins[index] }] };
    }

    /// <summary>New players can't upgrade this house yet, but they must be able to change its skin.</summary>
    [Fact]
    public async Task SkinCanBeSetWhileTheNextLevelOfTheHouseIsLocked()
    {
        // The player is new on purpose: a grown player may have unlocked the next level of the
        // house already.
        var player = await GamePlayer.Create();
        var house = player.Ask(() => PlayerCity.InstanceReadonly.slots.Values
            .First(slot => slot is PlayerCitySlotBuilding { IsBuilt: true, Unlocked: false } && slot.data!.SlotSkins.Any()));
        var skin = player.Ask(() => house.data!.SlotSkins.First());
        await player.Give(ItemStack.CitySlotSkin(skin, 1));
        await player.Play(new PlayerCity.SetSlotSkin { sceneId = house.sceneId, groups = [new() { skin = skin }] });
        Assert.True(player.Ask(() => PlayerCity.InstanceReadonly.HasSkin(skin)));
    }

    /// <summary>The clock is 1000 days ahead when the player gets the skin, and is then corrected.</summary>
    [Fact]
    public async Task SkinGivesNoExtraRewardsAfterAWrongClock()
    {
        var player = await Create();
        var skin = player.Ask(() => CityData.Instance.GetSlotData(FarmDogData.Instance.doghouseSlot)!.SlotSkins.First());
        var now = player.Ask(() => Timestamp.Now);
        player.MoveTo(now + Duration.Days(1000));
        // The skin is obtained while the clock is wrong, so any time stored with it lies 1000 days
        // in the future when the clock is set back.
        await player.Play(new TestRequests.PayForSkin { skin = skin });
        player.Reload();
        player.MoveTo(now);
        var present = new SkinReward.Collect { sceneId = FarmDogData.Instance.doghouseSlot, skin = skin };
        int presents = 0;
        // TrySend returns null on success, so the loop counts presents until the first refusal.
        // With 10 days of rewards and one present a day, 11 are expected. The limit of 100 only
        // keeps the loop from running on if the presents never end.
        for (; presents < 100 && await player.TrySend(present) == null; presents++)
            player.Wait(skin.rewardInfo.nextItemDuration);
        // The first reward is available immediately, and each further one after a fixed time.
        Assert.Equal(1 + (int)(skin.rewardInfo.availableDuration / skin.rewardInfo.nextItemDuration), presents);
    }

    /// <summary>A player who collects the rewards only once a day gets the full amount that the skin's offer promises.</summary>
    [Fact]
    public async Task OneVisitADayIsEnoughForAllRewardsOfASkin()
    {
        var player = await Create();
        var skin = player.Ask(() => CityData.Instance.GetSlotData(FarmDogData.Instance.doghouseSlot)!.SlotSkins.First());
        await player.Play(new TestRequests.PayForSkin { skin = skin });
        // The amount is noted after the skin has been paid for, so that the difference at the end
        // consists of rewards alone.
        int money = player.Inventory.money;
        // The loop visits once a day until nothing is left. If several presents fall due within a
        // day, one visit must bring them all, or the total below isn't reached.
        for (int day = 0; day < 100 && await player.TrySend(new SkinReward.Collect { sceneId = FarmDogData.Instance.doghouseSlot, skin = skin }) == null; day++)
            player.Wait(Duration.Days(1));
        Assert.Equal(skin.rewardInfo.Total.amount, player.Inventory.money - money);
    }

    /// <summary>The player can buy a doghouse for real money, whether or not the ordinary one has already been built.</summary>
    [Theory]
    [InlineData(1), InlineData(40)]
    public async Task BoughtDoghouseIsBuiltAtOnceAndGivesItsRewards(int level)
    {
        var player = await GamePlayer.Create();
        // The two levels stand for a player without the ordinary doghouse and one who has it.
        await player.Play(new TestRequests.BuildTown { level = level });
        var skin = player.Ask(() => CityData.Instance.GetSlotData(FarmDogData.Instance.doghouseSlot)!.SlotSkins.First());

        // Real money pays for the skin, so the inventory must neither lose nor gain anything.
        await player.Exchange(new TestRequests.PayForSkin { skin = skin }, [], []);

        Assert.True(player.Server<FarmDog>().BuiltPremiumDoghouse);
        Assert.NotEmpty(await player.PlayForRewards(new FarmDog.TryClaimDefaultDoghouseReward()));
        var premium = player.Ask(() => FarmDogData.Instance.premiumDailyReward.currency);
        // The very first daily reward must already be in the premium currency. Single also makes
        // sure that it is the only reward.
        Assert.True(Assert.Single(await player.PlayForRewards(new FarmDog.TryClaimDailyReward())).IsCurrency(premium));
        Assert.Equal([skin.rewardInfo.item], await player.PlayForRewards(new SkinReward.Collect { sceneId = FarmDogData.Instance.doghouseSlot, skin = skin }));
    }

    /// <summary>The chance for diamonds instead of coins rises each day, and is certain on the last one.</summary>
    [Fact]
    public async Task DogInAPremiumDoghouseBringsDiamondsAtLeastOnceAWeek()
    {
        var player = await Create();
        await player.Play(new TestRequests.PayForSkin { skin = ContentFiles.Get<CitySlotSkinData>("doghouseRoyal") });
        var (ordinary, premium) = (FarmDogData.Instance.dailyReward, FarmDogData.Instance.premiumDailyReward);
        int daysWithout = 0;
        for (int day = 0; day < 60; day++)
        {
            // The reward is random, so the expected gain is taken from the response. Exchange thus
            // checks that the inventory received what the server announced, and the lines below
            // check whether that was allowed.
            var given = Assert.Single((await player.Exchange(new FarmDog.TryClaimDailyReward(), [], response => response.rewards!)).rewards!);
            // Counts the days since the last premium reward. With a MaxDay of 7, values up to 6
            // are valid, because the seventh day must bring the premium currency and set the count
            // back to 0.
            daysWithout = given.IsCurrency(premium.currency) ? 0 : daysWithout + 1;
            var expected = daysWithout == 0 ? premium : ordinary;
            Assert.True(given.IsCurrency(expected.currency));
            Assert.InRange(given.amount, expected.count.min, expected.count.max);
            Assert.InRange(daysWithout, 0, premium.MaxDay - 1);
            player.Wait(Duration.Days(1));
        }
    }

    /// <summary>A chest adds a new decoration to the town. If it contains a duplicate, the player gets something else instead.</summary>
    [Fact]
    public async Task BureauChestAddsADecorationUntilItIsADuplicate()
    {
        var player = await Create();
        var chest = player.Ask(() => GameData.All<SurpriseDecorChest>().First(chest => chest.CanDropDecor));
        // This is enough for all 100 rounds of the loop, so a chest is never refused for its
        // price.
        await player.Give(chest.cost.WithAmount(chest.cost.amount * 100));
        bool duplicate = false;
        for (int i = 0; i < 100 && !duplicate; i++)
        {
            int decorations = player.Ask(Levels);
            // The content of a chest can't be predicted, so the expected gain comes from the
            // response.
            var opened = await player.Exchange(new PlayerCity.BuyBureauChest { chest = chest }, [chest.cost], response => response.rewards);
            Assert.Equal("BureauChestOpened", player.Reported);
            duplicate = opened.duplicate;
            // A new decoration raises the sum of levels by exactly 1, and a duplicate must leave
            // the town unchanged.
            Assert.Equal(duplicate ? 0 : 1, player.Ask(Levels) - decorations);
            // The substitute depends on the rarity of the decoration that was drawn.
            if (duplicate)
                Assert.Contains(ArchitectureBureauData.Instance.GetExchange(opened.decorData!.rarity), opened.rewards);
        }
        // Without a duplicate, the exchange above would never have been checked.
        Assert.True(duplicate);

        static int Levels() => PlayerCity.InstanceReadonly.slots.Values.OfType<PlayerCitySlotSurpriseDecor>().Sum(slot => slot.level);
    }

    /// <summary>
    /// The decoration goes from the shop to the farm, into the inventory and back. It must come
    /// back finished, without another construction time.
    /// </summary>
    [Fact]
    public async Task StoredDecorationIsBuiltWhenItIsPlacedAgain()
    {
        var player = await Create();
        // Shop pages can contain further pages, so each page is searched together with its own
        // subpages. The offer must also be available to this player, or the purchase below would
        // be refused.
        var offer = player.Ask(() => ShopData.Instance.pages.SelectMany(page => page.pages.Prepend(page)).SelectMany(page => page.availableElements)
            .OfType<ShopEntityItemData>().First(offer => offer.EntityData is DecorData && offer.GetRequirement().Satisfied()));
        var bought = new PlayerMap.SpawnFromShopRequest { itemData = offer, x = 2, y = 3 };
        await player.Play(bought);
        var decor = player.Ask(() => offer.EntityData!);

        var stored = ItemStack.FarmDecor((DecorData)decor, 1);
        await player.Exchange(new PlayerMap.MoveToInventoryRequest { sceneId = bought.GetResult().sceneId, entityData = decor }, [], [stored]);
        var placed = new PlayerMap.SpawnFromInventoryRequest { entityData = decor, x = 5, y = 6, flip = true };
        await player.Exchange(placed, [stored], []);
        // The only copy stands on the farm now, so the same request can't place another.
        await player.Refused(placed);

        // The decoration gets its old id again, because no other object has taken that id.
        Assert.Equal(bought.GetResult().sceneId, placed.GetResult().sceneId);
        Assert.True(player.Server<PlayerMap>().objects[placed.GetResult().sceneId] is PlayerBuilding { IsBuilt: true, x: 5, y: 6, d: true });
        // Moving the decoration is free, and it stays built.
        await player.Exchange(new PlayerMap.EditEntityRequest { id = placed.GetResult().sceneId, x = 7, y = 8 }, [], []);
        Assert.True(player.Server<PlayerMap>().objects[placed.GetResult().sceneId] is PlayerBuilding { IsBuilt: true, x: 7, y: 8, d: false });
    }

    /// <summary>Tickets replace the items that a ship asks for, and diamonds end the journeys of ships and planes.</summary>
    [Fact]
    public async Task ShipsAndPlanesCanBeSpedUp()
    {
        var player = await Create();
        var ticket = ItemStack.Ticket(player.Ask(() => CargoportConfig.Instance.Ticket), 1);
        await player.Give(ticket.WithAmount(20));
        // The list is read before loading, because the experience for each slot depends on the
        // item that the ship asked for, even when a ticket replaces it.
        var required = player.Server<Cargoport>().ships![0]!.required;
        int slotCount = required.Length;
        for (int i = 0; i < slotCount; i++)
        {
            var load = new Cargoport.AddItemsRequest { itemIndex = i, useTicket = true };
            await player.Exchange(load, [ticket], [ItemStack.Experience(Cargoport.GetExperience(required[i].item))]);
        }
        var unload = new Cargoport.GetItemsRequest { ships = [new() { shipId = 0, items = [.. Enumerable.Range(0, slotCount)] }] };
        // The ship is full and has left, so its cargo can't be collected until it is back.
        Assert.Equal("The cargo 0 hasn't arrived yet", (await player.Refused(unload)).Message);
        Assert.Equal("Not enough cash to speed up", (await player.Refused(new Cargoport.SpeedupShipRequest { cash = 1 })).Message);
        // The whole amount named in the request is charged.
        await player.Exchange(new Cargoport.SpeedupShipRequest { cash = 1000 }, [ItemStack.Cash(1000)], []);
        await player.RunOnServer(unload);
        // After unloading, the ship asks for new items, none of which may count as loaded.
        Assert.All(player.Server<Cargoport>().ships![0]!.required, item => Assert.False(item.done));

        var island = ContentFiles.Get<HydroplaneIslandData>("starfishIsland");
        await player.Give(island.flyCost);
        await player.Exchange(new Hydroplanes.SendPlaneRequest { itemId = island.itemId }, island.flyCost, []);
        await player.Refused(new Hydroplanes.GetItemsRequest());
        await player.Exchange(new Hydroplanes.SpeedupPlaneRequest { cash = 1000 }, [ItemStack.Cash(1000)], []);
        // The cargo is read before it is collected, because each slot's gain is compared with it
        // below.
        var cargo = player.Server<Hydroplanes>().planes![0]!.award!;
        // The first flight brings everything that the island has, even what is rare.
        Assert.Equal(island.award.Select(good => good.award), cargo.Select(slot => slot.award));
        for (int i = 0; i < cargo.Length; i++)
        {
            // Experience is given per piece: 3 pieces at 4 points each make 12.
            int experience = cargo[i].award.amount * island.award[i].expForEachItem;
            await player.Exchange(new Hydroplanes.GetItemsRequest { slotIndex = i }, [], [cargo[i].award, ItemStack.Experience(experience)]);
        }
        // The plane becomes free only when its last slot has been emptied.
        Assert.True(player.Server<Hydroplanes>().planes![0]!.IsReadyToFly);
    }

    /// <summary>The first ship is half loaded and the first plane is on its way, while the player uses the second ones.</summary>
    [Fact]
    public async Task SecondShipAndPlaneLeaveTheFirstOnesAlone()
    {
        var player = await Create();
        var island = ContentFiles.Get<HydroplaneIslandData>("starfishIsland");
        // The tickets are enough for one item of the first ship and all of the second. The flight
        // is paid twice, once per plane.
        await player.Give([ItemStack.Ticket(player.Ask(() => CargoportConfig.Instance.Ticket), 20), .. island.flyCost.Multiply(2)]);
        // The ship and the item are left out, so this loads only the first item of the first ship.
        await player.Play(new Cargoport.AddItemsRequest { useTicket = true });
        await player.RunOnServer(new Cargoport.BuyNextShipRequest());
        await player.Play(new Hydroplanes.BuyNextPlaneRequest());
        for (int plane = 0; plane < 2; plane++)
            await player.Play(new Hydroplanes.SendPlaneRequest { planeId = plane, itemId = island.itemId });
        // These are noted before the second ship and plane are used. The first plane's finish time
        // serves as the reference at the end.
        var (ship, flight) = (player.Server<Cargoport>().ships![1]!, player.Server<Hydroplanes>().planes![0]!.finishTime);

        for (int i = 0; i < ship.required.Length; i++)
            await player.Play(new Cargoport.AddItemsRequest { shipId = 1, itemIndex = i, useTicket = true });
        await player.Play(new Cargoport.SpeedupShipRequest { shipId = 1, cash = 1000 });
        await player.RunOnServer(new Cargoport.GetItemsRequest { ships = [new() { shipId = 1, items = [.. Enumerable.Range(0, ship.award.Length)] }] });
        await player.Play(new Hydroplanes.SpeedupPlaneRequest { planeId = 1, cash = 1000 });
        await player.Play(new Hydroplanes.GetItemsRequest { planeId = 1 });

        // The first ship keeps its loaded item, while the second has been unloaded and waits for
        // new ones.
        Assert.Equal([true, false], player.Server<Cargoport>().ships!.Select(loaded => loaded!.required[0].done));
        Assert.Equal(flight, player.Server<Hydroplanes>().planes![0]!.finishTime);
    }

    /// <summary>The player quits in the middle of everything. At the next start, modules may repair only what is damaged.</summary>
    [Fact]
    public async Task StartingTheGameAgainChangesNothing()
    {
        var player = await Create();
        var (island, journey) = (ContentFiles.Get<HydroplaneIslandData>("starfishIsland"), ContentFiles.Get<ExpeditionEventData>("riverReturns"));
        // The expedition event can be started only during its schedule.
        player.MoveTo(player.Ask(() => journey.NearestSchedule.startTime));
        await PromotionTests.Start(player, journey);
        await player.RunOnServer(new Status.ValidateModules { validateList = [nameof(Modules.Tutorial), nameof(Blast), nameof(ArchitectureBureau)] });
        player.Reload();
        var (sceneId, mill) = player.Ask(() => Manufacture.InstanceReadonly.buildings.First());
        var crops = mill.Data.manufacture.incoming[0].item;
        var ticket = ItemStack.Ticket(player.Ask(() => CargoportConfig.Instance.Ticket), 1);
        // Everything that the requests below consume is given at once. The crops are enough for 8
        // portions, matching the multiplier of the mill's request.
        await player.Give([ticket, crops.WithAmount(crops.amount * 8), .. island.flyCost, .. player.Server<ArchitectureBureau>().order!.required]);
        await Begin(player, "land");
        // The time for the land is over, but nothing ends the expansion. So the profile holds one
        // that is finished and not yet collected.
        player.Wait(ExpansionsConfig.Instance.farm[0].time);
        // Most of these leave something unfinished, such as a partly loaded ship, a plane in the
        // air or a running quest. A check that resets or completes such a state would show up in
        // the comparison.
        foreach (var request in (RequestBase[])
        [
            new Cargoport.AddItemsRequest { useTicket = true },
            new Hydroplanes.SendPlaneRequest { itemId = island.itemId },
            new ArchitectureBureau.CompleteOrder(),
            new Market.PurchaseSlot(),
            new Manufacture.PutItemRequest { sceneId = sceneId, incoming = crops, multiplier = 8 },
            new Quests.StartQuest { quest = ContentFiles.Get<StoryQuestData>("firstLoaves") },
            new Blast.Start(),
            new ExpeditionScenes.Warp { access = journey.expedition!.AllSceneNodes.First() },
            new ExpeditionScenes.Warp(), // Returns to the farm.
        ])
            await player.Play(request);

        var before = StoredProfile.Read(player.Stored);
        string[] modules = [.. Module.allModules.Where(module => module.type.IsAssignableTo(typeof(IModuleValidate))).Select(module => module.name)];
        await player.RunOnServer(new Status.ValidateModules { validateList = [.. modules] });
        var after = StoredProfile.Read(player.Stored);
        // Compares the stored bytes of each module. The expected list is empty, so a failure names
        // the modules that have changed.
        Assert.Equal([], modules.Where(module => !before[module].AsSpan().SequenceEqual(after[module])));
    }

    /// <summary>
    /// The ship is loaded with real items and sent off. The video then ends the journey without
    /// costing anything or adding anything to the inventory.
    /// </summary>
    [Fact]
    public async Task VideoBringsAShipBackAtOnce()
    {
        var player = await Create();
        await player.RunOnServer(new Cargoport.BuyNextShipRequest());
        var ship = player.Server<Cargoport>().ships![1]!;
        await player.Give([.. ship.RequiredItems]);
        for (int i = 0; i < ship.required.Length; i++)
            await player.Play(new Cargoport.AddItemsRequest { shipId = 1, itemIndex = i });
        var video = CargoportConfig.Instance.speedupAdvertisementData;
        // The 1 in the parameters selects the second ship, the one that has just been loaded.
        await player.Exchange(new Advertisement.ShowAndTakeReward { data = video, adsViewed = true, rewardParams = new(1) }, [], []);
        Assert.True(player.Ask(() => Cargoport.GetShip(1)!.IsFinish));
    }

    /// <summary>
    /// Buys everything in the order of the configured prices, so each purchase must cost exactly
    /// the next entry. Once the prices are used up, another purchase must be refused.
    /// </summary>
    [Fact]
    public async Task BoughtShipsAndPlanesAreThereAtOnce()
    {
        var player = await Create();
        foreach (var price in CargoportConfig.Instance.shipCost)
        {
            await player.Exchange(new Cargoport.BuyNextShipRequest(), price.cost, []);
            // Ships that haven't been bought can be null in the list, and OfType skips them. A
            // bought ship without an object would make the two counts differ.
            Assert.Equal(player.Server<Cargoport>().CurrentShipCount, player.Server<Cargoport>().ships!.OfType<CargoportShip>().Count());
        }
        foreach (var price in HydroplaneData.Instance.planeCosts)
        {
            int planes = player.Server<Hydroplanes>().planes!.Length;
            await player.Exchange(new Hydroplanes.BuyNextPlaneRequest(), price.cost, []);
            // No plane has been sent away, so all earlier ones and the new one must be ready.
            Assert.Equal(planes + 1, player.Server<Hydroplanes>().planes!.Count(plane => plane is { IsReadyToFly: true }));
        }
        Assert.Equal("All ships bought", (await player.Refused(new Cargoport.BuyNextShipRequest())).Message);
        Assert.Equal("All planes bought", (await player.Refused(new Hydroplanes.BuyNextPlaneRequest())).Message);
    }

    [Fact]
    public async Task PlaneIsSoldOnlyToTownsWithEnoughCitizens()
    {
        // The town is built for level 17, and then only the level is raised. The player thus has
        // the level for the second plane, but still the citizens of a smaller town.
        var player = await Create(17);
        await player.Play(new TestRequests.SetLevel { level = 26 });
        await player.Play(new Hydroplanes.BuyNextPlaneRequest());
        Assert.Equal("This plane is locked", (await player.Refused(new Hydroplanes.BuyNextPlaneRequest())).Message);
    }

    /// <summary>The player reaches the level for the island and buys it. Planes can fly there after a while, or at once for diamonds.</summary>
    [Theory]
    [InlineData(0), InlineData(50)]
    public async Task BoughtIslandCanBeReachedAfterItsTimeOrForDiamonds(int cash)
    {
        // The player starts one level too low, so the first refusal is due to the level. The
        // refusals of the flight below come before the purchase and during the wait after it.
        var player = await Create(21);
        var island = ContentFiles.Get<HydroplaneIslandData>("cocoaIsland");
        await player.Refused(new Hydroplanes.BuyIslandRequest { itemId = island.itemId });
        await player.Play(new TestRequests.SetLevel { level = 22 });
        var fly = new Hydroplanes.SendPlaneRequest { itemId = island.itemId };
        await player.Refused(fly);
        await player.Exchange(new Hydroplanes.BuyIslandRequest { itemId = island.itemId }, island.islandCost, []);
        await player.Refused(fly);
        // Zero stands for waiting the full time, any other amount for paying.
        if (cash > 0)
            await player.Exchange(new Hydroplanes.SpeedupIslandRequest { itemId = island.itemId, cash = cash }, [ItemStack.Cash(cash)], []);
        else
            player.Wait(island.unlockTime);
        await player.Exchange(fly, island.flyCost, []);
        await player.WaitFor(new Hydroplanes.GetItemsRequest(), island.deliveryTime);
        await player.Play(new Hydroplanes.GetItemsRequest());

        await player.Play(new TestRequests.SetLevel { level = 25 });
        await player.Play(new Hydroplanes.BuyIslandRequest { itemId = ContentFiles.Get<HydroplaneIslandData>("vanillaIsland").itemId });
        Assert.True(player.Ask(() => Hydroplanes.InstanceReadonly.IsIslandReady(island)), "The player has lost the first island by buying another.");
    }

    /// <summary>The orders of a series ask for different items, and the last one gives a chest. Diamonds end the pause before the next series.</summary>
    [Fact]
    public async Task BureauGivesAChestForAWholeSeries()
    {
        var player = await Create();
        // The number of orders in a series is read before the first one is completed.
        int count = player.Server<ArchitectureBureau>().targetCount;
        var items = new List<ItemId>();
        for (int i = 1; i <= count; i++)
        {
            // The order is read again in each round, because completing one puts another in its
            // place.
            var order = player.Server<ArchitectureBureau>().order!;
            items.AddRange(order.required.Select(stack => stack.itemId));
            await player.Give(order.required);
            // The chest's reward is missing except on the last order, and then counts as an empty
            // list.
            var completed = await player.Exchange(
                new ArchitectureBureau.CompleteOrder(), order.required, response => [.. order.award, .. response.chestReward ?? []]);
            Assert.Equal("BureauOrderCompleted", player.Reported);
            // In a series of 3 orders, the first two responses have no chest and the third has
            // one.
            Assert.Equal(i == count, completed.chestReward != null);
        }
        Assert.Distinct(items);
        Assert.Equal("Time Passed", (await player.Refused(new ArchitectureBureau.CompleteOrder())).Message);

        // The pause begins only with this request, although the series is already complete.
        await player.Play(new ArchitectureBureau.Update());
        Assert.True(player.Server<ArchitectureBureau>().IsCooldown);
        await player.Exchange(new ArchitectureBureau.SpeedupCooldown { cash = 1000 }, [ItemStack.Cash(1000)], []);
        Assert.Equal(0, player.Server<ArchitectureBureau>().completed);
        await player.Give(player.Server<ArchitectureBureau>().order!.required);
        // One completed order gives the new series some progress, which must be gone when the next
        // series begins.
        await player.Play(new ArchitectureBureau.CompleteOrder());

        // This series isn't completed in time. The next one begins after the same pause.
        player.Wait(ArchitectureBureauData.Instance.ordersDuration);
        Assert.Equal("Time Passed", (await player.Refused(new ArchitectureBureau.CompleteOrder())).Message);
        player.Wait(ArchitectureBureauData.Instance.ordersCooldown);
        await player.Play(new ArchitectureBureau.Update());
        // The count is back at 0 although one order had been completed, and the pause has ended.
        Assert.Equal((0, false), player.Ask(() => (ArchitectureBureau.InstanceReadonly.completed, ArchitectureBureau.InstanceReadonly.IsCooldown)));
    }

    /// <summary>An order can be missing after loading, because its items no longer exist in the configuration.</summary>
    [Fact]
    public async Task BureauReplacesAMissingOrderOfASeries()
    {
        var player = await Create();
        await player.Give(player.Server<ArchitectureBureau>().order!.required);
        await player.Play(new ArchitectureBureau.CompleteOrder());
        // The order is deleted from the stored profile and the game is started with the result.
        // Loading must create another order.
        player = await GamePlayer.Create(StoredProfile.Edit(player.Stored, bureau => bureau.Remove("order"), nameof(ArchitectureBureau)));
        await player.Give(player.Server<ArchitectureBureau>().order!.required);
        await player.Play(new ArchitectureBureau.CompleteOrder());
        // The order completed before the restart still counts, so the series goes on instead of
        // starting again.
        Assert.Equal(2, player.Server<ArchitectureBureau>().completed);
    }

    /// <summary>The server must load the bureau at login. During an upgrade, loading it would start orders that the client doesn't predict.</summary>
    [Fact]
    public async Task ClientAndServerAgreeAfterThePauseOfTheBureau()
    {
        // A new game is started from the stored profile, so that nothing from the first session
        // has the bureau loaded already.
        var player = await GamePlayer.Create((await Create()).Stored);
        // This is long enough for both the orders and the pause to be over, so the update below
        // must not end in a pause.
        player.Wait(Duration.Days(10));
        await player.Play(new Improve { sceneId = player.Ask(() => CityData.Instance.AllSlots.OfType<CityBuildingInstanceData>().First().sceneId) });
        await player.Play(new ArchitectureBureau.Update());
        Assert.False(player.Server<ArchitectureBureau>().IsCooldown);
    }

    /// <summary>When the player pays for new offers, the wait for the next free ones starts over.</summary>
    [Fact]
    public async Task MarketSlotsAndRefreshesCanBeBought()
    {
        var player = await Create();
        var config = MarketData.Instance;
        for (int bought = 0; bought < 3; bought++)
        {
            var offers = player.Server<Market>().slots!;
            // The price rises with each slot. With a first price of 10 and an increase of 5, the
            // three slots cost 10, 15 and 20 diamonds.
            await player.Exchange(new Market.PurchaseSlot(), [ItemStack.Cash(config.firstSlotCost + bought * config.slotCostIncrease)], []);
            // A new slot must leave the existing offers as they are and come with an offer of its
            // own.
            Assert.Equal(offers, player.Server<Market>().slots![..^1]);
            Assert.NotNull(player.Server<Market>().slots![^1]);
        }

        player.Wait(Duration.Minutes(1));
        // The price depends on the time left, so it is calculated just before it is paid.
        int price = player.Ask(() => SharedUtils.GetSpeedupCashCost(Market.InstanceReadonly.UpdateTime, SpeedupType.Market));
        await player.Exchange(new Market.SpeedupUpdate { cash = price }, [ItemStack.Cash(price)], []);
        // The full delay counts from the paid refresh, not from the earlier free one.
        await player.WaitFor(new Market.UpdateOffers(), config.updateDelay);
        await player.Exchange(new Market.UpdateOffers(), [], []);
        // OfType skips empty slots, so this checks that the bought slots are filled again too.
        Assert.Equal(config.baseSlotCount + 3, player.Server<Market>().slots!.OfType<MarketOffer>().Count());
    }

    /// <summary>
    /// Buying empties a slot until the next offers arrive. So the second purchase is refused, and
    /// the update must fill all slots again.
    /// </summary>
    [Fact]
    public async Task MarketOfferCanBeBoughtOnceUntilTheNextOffersCome()
    {
        var player = await Create();
        for (int i = 0; i < MarketData.Instance.baseSlotCount; i++)
        {
            // The offer is read before the purchase, because its cost and reward are needed for
            // the comparison and the slot is empty afterwards.
            var offer = player.Server<Market>().slots![i]!;
            await player.Exchange(new Market.BuyOffer { index = i }, offer.cost, offer.reward);
            await player.Refused(new Market.BuyOffer { index = i });
        }
        player.Wait(MarketData.Instance.updateDelay);
        await player.RunOnServer(new Market.UpdateOffers());
        Assert.DoesNotContain(null, player.Server<Market>().slots!);
    }

    /// <summary>Special offers are paid with diamonds, so the player can always buy them.</summary>
    [Fact]
    public async Task FullBarnPreventsOnlyOrdinaryMarketOffers()
    {
        var player = await Create();
        var wheat = GlobalConfigs.Instance.items.wheat;
        // An amount equal to the limit fills the barn, whatever it contained before.
        await player.Give(ItemStack.Item(wheat, player.Ask(() => Inventory.InstanceReadonly.storageLimit)));
        var offer = new MarketOffer { cost = [ItemStack.Cash(5)], reward = [ItemStack.Item(wheat, 1)] };
        await player.Play(new SetOffer { offer = offer });
        Assert.Equal("Out of space in the storage", (await player.Refused(new Market.BuyOffer())).Message);

        // Cost and reward stay the same, so only the type can explain why the second purchase
        // succeeds.
        offer.type = MarketGeneratorType.Special;
        await player.Play(new SetOffer { offer = offer });
        await player.Exchange(new Market.BuyOffer(), offer.cost, offer.reward);
    }

    /// <summary>Creates a player with all buildings of the level and plenty of coins and diamonds.</summary>
    /// <param name="level">The player's level. On the last one, 40, players get no experience.</param>
    static async Task<GamePlayer> Create(int level = 39)
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = level });
        await player.Give(ItemStack.Money(1_000_000), ItemStack.Cash(20_000));
        // The server checks these modules here so that offers, ships, planes and orders exist. The
        // tests read them without testing for null, so they rely on this step.
        await player.RunOnServer(new Status.ValidateModules { validateList = [nameof(Market), nameof(Cargoport), nameof(Hydroplanes), nameof(ArchitectureBureau)] });
        return player;
    }

    /// <summary>Replaces the first offer of the market.</summary>
    sealed class SetOffer : Module<Market>.Request
    {
        public MarketOffer? offer;

        /// <summary>
        /// This needs a market that already has slots, so the player must come from Create.
        /// Requests to buy an offer without an index then refer to this one.
        /// </summary>
        protected override void Process(Market market) => market.slots![0] = offer;
    }

    /// <summary>Reports that a building in the town has been upgraded.</summary>
    sealed class Improve : Module<PlayerCity>.Request
    {
        public SceneId sceneId;

        /// <summary>
        /// Only the event is sent, with a fixed level of 2. The building itself isn't changed, but
        /// modules that listen for upgrades react.
        /// </summary>
        protected override void Process(PlayerCity city) => Module.DispatchServerEvent(new PlayerCity.UpgradeBuildingEvent(sceneId, 2));
    }
}
