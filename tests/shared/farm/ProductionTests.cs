/*
 * Drives the game's recipe buildings and its feed mill through requests, and checks prices,
 * yields, timing and refusals. Each test gets a fresh player, usually from Rich or WithBakery, and
 * reads prices, durations and limits from the game's data. Requests then change the state, the
 * player's clock is moved forward by hand, and Exchange, Refused or a look into the modules checks
 * the outcome. Tests about old profiles edit the stored data and create a second player from it,
 * while building ids stay valid across that step.
 */
using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>
/// Expected amounts are calculated from the content, so a new price or duration needs no change
/// here. The fixed numbers do: waits such as five hours must stay longer than the recipes they
/// cover, and the stock from Rich must stay large enough.
/// </summary>
public class ProductionTests
{
    /// <summary>The player starts two recipes together and later another two alone. The last one is finished with diamonds.</summary>
    [Theory]
    [InlineData("carrot", "FieldCrop", "FieldHarvest")]
    [InlineData("milk", "FeedAnimals", "ReceiveAnimals")]
    [InlineData("bread", "Factory", "Factory")]
    public async Task RecipesCostAndGiveTheSameAloneAndTogether(string product, string started, string collected)
    {
        // The bakery is needed only for the bread case, but the other cases use the same player.
        var (player, _) = await WithBakery();
        var item = ContentFiles.Get<ItemData>(product);
        var recipe = player.Ask(() => ItemsMap.Instance.GetRecipe(item.itemId)!);
        // Lists the slots of all buildings that can make the recipe and takes the first two. They
        // may be two slots of one building or one slot each of two buildings, so the test doesn't
        // depend on the kind of building.
        var slots = player.Ask(() => Recipes.InstanceReadonly.buildings.Where(pair => pair.Value.data == recipe.owner)
            .SelectMany(pair => Enumerable.Range(0, pair.Value.slotCount).Select(slot => new Recipes.BuildingSlotInfo(pair.Key, slot))).Take(2).ToArray());
        ItemStack[] yield = [.. recipe.rewards, ItemStack.Experience(item.expCount)];
        // Four portions cover the two recipes started together and the two started alone.
        await player.Give([.. recipe.cost.Multiply(4)]);

        await player.Exchange(new Recipes.AddRecipes { recipe = recipe, list = slots }, recipe.cost.Multiply(2), []);
        Assert.Equal($"{started} 2, StartRecipe 2", player.Reported);
        // A factory makes its products one after another, so the second is ready only after two
        // durations.
        player.Wait(recipe.duration + recipe.duration);
        // Starts with the last slot, because the products of a factory move up.
        await player.Exchange(new Recipes.CollectRecipes { list = [.. slots.Reverse()] }, [], yield.Multiply(2));
        Assert.Equal($"CollectRecipe 2, {collected} 2", player.Reported);

        // Both requests are sent again below, so the second round starts under the same conditions
        // as the first.
        var start = new Recipes.AddRecipe { building = slots[0].building, recipe = recipe };
        var collect = new Recipes.CollectRecipe { building = slots[0].building };
        await player.Exchange(start, recipe.cost, []);
        Assert.Equal($"{started} 1, StartRecipe 1", player.Reported);
        await player.WaitFor(collect, recipe.duration);
        await player.Exchange(collect, [], yield);
        Assert.Contains("CollectRecipe 1", player.Reported);

        await player.Exchange(start, recipe.cost, []);
        // No time passes after the start, so the recipe is still running. The diamonds finish it
        // at once, and the yield must be the same as after waiting.
        await player.Exchange(new Recipes.CollectRecipe { building = slots[0].building, cash = 50 }, [ItemStack.Cash(50)], yield);
        Assert.True(player.Ask(() => Recipes.InstanceReadonly.buildings[slots[0].building]!.IsEmpty));
    }

    /// <summary>While the shelf is full, the next bread isn't baked. When there is room again, it takes its full time.</summary>
    [Fact]
    public async Task AFullShelfHaltsTheFactory()
    {
        var (player, bakery) = await WithBakery();
        var recipes = player.Ask(() => Host<RecipeHostFactory>(bakery).data);
        var bread = recipes.elements[0];
        int shelf = recipes.bufferStorage;
        // Pays in advance for all the bread and for every level of the upgrades, so no request
        // below fails for lack of items.
        await player.Give([.. bread.cost.Multiply(20), .. recipes.levels.SelectMany(level => level.cost)]);
        for (int i = 0; i < shelf; i++)
            await Bake();
        // Two more loaves join the queue behind the full shelf: this one and the one from Bake.
        // The first is for the collecting check, the second for the storage upgrade.
        await player.Play(new Recipes.AddRecipe { building = bakery, recipe = bread });
        await Bake();
        var collect = new Recipes.CollectRecipe { building = bakery };
        // Collecting one leaves shelf - 1 loaves, and one of the two waiting loaves fills the gap.
        await BakesOneMoreAfter(collect, shelf - 1);

        // A larger shelf, which is available after two other upgrades, also makes room.
        await player.Play(Upgrade(RecipesUpgradeType.Exp));
        await player.Play(Upgrade(RecipesUpgradeType.Money));
        // Nothing is collected here, so the count starts at the full old shelf and rises one above
        // it. Only the upgrade can have made that room.
        await BakesOneMoreAfter(Upgrade(RecipesUpgradeType.Storage), shelf);

        // The larger shelf halts the factory, too.
        shelf = player.Ask(() => Host<RecipeHostFactory>(bakery).GetUpgradedStorageCount());
        // Bakes one loaf more than fits. If the shelf grew from 3 to 5, 4 loaves are ready now, so
        // the loop runs for 4 and 5: the first loaf fills the shelf and the second has to wait.
        for (int i = CountReady(); i <= shelf; i++)
            await Bake();
        await BakesOneMoreAfter(collect, shelf - 1);

        // Queues one loaf and lets its baking time pass. With a full shelf, the time passes but
        // the loaf stays in the queue.
        async Task Bake()
        {
            await player.Play(new Recipes.AddRecipe { building = bakery, recipe = bread });
            player.Wait(bread.duration);
        }

        // Expects a full shelf and at least one waiting loaf. The parameter ready is the number of
        // finished loaves right after makeRoom. If the five halted hours counted as baking time,
        // the next loaf would be there at once, and the check one second before its end would
        // fail.
        async Task BakesOneMoreAfter(RequestBase makeRoom, int ready)
        {
            player.Wait(Duration.Hours(5));
            await player.Play(makeRoom);
            player.Wait(bread.duration - Duration.Seconds(1));
            Assert.Equal(ready, CountReady());
            player.Wait(Duration.Seconds(1));
            Assert.Equal(ready + 1, CountReady());
        }

        int CountReady() => player.Ask(() => Host<RecipeHostFactory>(bakery).AllReadyItems.Count());

        // Upgrades are requested by their file id, so this looks up the id by the type of the
        // upgrade.
        Recipes.UpgradeRecipes Upgrade(RecipesUpgradeType type) => new() { recipesId = recipes.itemId, upgradeId = recipes.upgrades!.GetUpgrade(type)!.fileId };
    }

    [Fact]
    public async Task FullBarnAcceptsOnlyWhatThePlayerFinishesWithDiamonds()
    {
        var player = await GamePlayer.Create();
        var wheat = player.Ask(() => ItemsMap.Instance.GetRecipe(GlobalConfigs.Instance.items.wheat.itemId)!);
        var fields = player.Ask(() => Recipes.InstanceReadonly.buildings.Values.OfType<RecipeHostFarm>().Select(field => field.sceneId).Take(2).ToArray());
        // Sows before the barn is filled, so that the price of the seeds can't make room in it
        // later.
        await player.Play(new Recipes.AddRecipes { recipe = wheat, list = [.. fields.Select(field => new Recipes.BuildingSlotInfo(field, 0))] });
        // As much wheat as the storage limit fills the barn, whatever it already contains.
        await player.Give(ItemStack.Cash(50), ItemStack.Item(GlobalConfigs.Instance.items.wheat, player.Ask(() => Inventory.InstanceReadonly.storageLimit)));
        // The barn is full, yet this must succeed because diamonds are paid. The second field is
        // left to ripen, for the refusals without diamonds.
        await player.Play(new Recipes.CollectRecipe { building = fields[0], cash = 50 });
        player.Wait(wheat.duration);
        Assert.Equal("Out of space in the storage", (await player.Refused(new Recipes.CollectRecipe { building = fields[1] })).Message);
        Assert.Equal("Out of space in the storage", (await player.Refused(new Recipes.CollectRecipes { list = [new(fields[1], 0)] })).Message);
    }

    [Fact]
    public async Task QueueingAndCollectingDoNotDelayTheRunningRecipe()
    {
        var (player, bakery) = await WithBakery();
        var bread = new Recipes.AddRecipe { building = bakery, recipe = player.Ask(() => Host<RecipeHostFactory>(bakery).data.elements[0]) };
        await player.Play(bread);
        // The finish time belongs to the loaf in the oven, not to the whole queue.
        var ready = GetFinishTime();
        player.Wait(Duration.Seconds(10));
        await player.Play(bread);
        Assert.Equal(ready, GetFinishTime());

        // The second loaf started when the first was done, ten seconds before the player collects.
        // Its end must therefore be one duration after ready, and not ten seconds later.
        player.MoveTo(ready + Duration.Seconds(10));
        await player.Play(new Recipes.CollectRecipe { building = bakery });
        Assert.Equal(ready + bread.recipe.duration, GetFinishTime());

        Timestamp GetFinishTime() => player.Ask(() => Host<RecipeHostFactory>(bakery).FinishTime);
    }

    [Fact]
    public async Task PenIsReadyWithItsFirstAnimal()
    {
        var player = await Rich();
        var (pen, host) = player.Ask(() => Recipes.InstanceReadonly.buildings.First(pair => pair.Value is RecipeHostAnimals));
        var feed = new Recipes.AddRecipe { building = pen, recipe = host.data.elements[0] };
        await player.Give([.. feed.recipe.cost.Multiply(2)]);
        // Sends the same request for slot 0 and then for slot 1, ten seconds apart.
        for (; feed.slot < 2; feed.slot++)
        {
            await player.Play(feed);
            player.Wait(Duration.Seconds(10));
        }
        // The first animal was fed 20 seconds ago and the second only 10. The time left must be
        // that of the first.
        Assert.Equal(feed.recipe.duration - Duration.Seconds(20), player.Ask(() => Host<RecipeHostAnimals>(pen).FinishTime.TimeLeft));
    }

    [Fact]
    public async Task ProductsLeaveTheShelfInAnyOrder()
    {
        var (player, bakery) = await WithBakery();
        var products = player.Ask(() => Host<RecipeHostFactory>(bakery).data.elements[..2]);
        foreach (var recipe in products)
        {
            await player.Give(recipe.cost);
            await player.Play(new Recipes.AddRecipe { building = bakery, recipe = recipe });
        }
        player.Wait(Duration.Hours(5));
        // Takes slot 1 first, because that leaves the other product in slot 0. After taking slot 0
        // first, the second product would have moved up.
        foreach (int slot in (int[])[1, 0])
            await player.Exchange(new Recipes.CollectRecipe { building = bakery, slot = slot },
                [], [.. products[slot].rewards, ItemStack.Experience(products[slot].rewards[0].item!.expCount)]);
    }

    /// <summary>In the stored profile, the bakery has fewer slots than today and makes something that no longer exists.</summary>
    [Fact]
    public async Task FactoryWithADeletedRecipeAndFewerSlotsKeepsWorking()
    {
        var (player, bakery) = await WithBakery();
        var bread = player.Ask(() => Host<RecipeHostFactory>(bakery).data.elements[0]);
        // Remembers the number of slots before the profile is edited, as the goal that the loaded
        // bakery must reach again.
        int slotCount = player.Ask(() => Host<RecipeHostFactory>(bakery).slotCount);
        await player.Play(new Recipes.AddRecipe { building = bakery, recipe = bread });
        player = await GamePlayer.Create(StoredProfile.Edit(player.Stored, recipes =>
        {
            // Cuts the stored queue down to its first entry, the bread, and gives that entry an id
            // that belongs to no recipe.
            var queue = recipes["buildings"][$"{(int)bakery}"]["queue"].AsBsonArray;
            while (queue.Count > 1)
                queue.RemoveAt(1);
            queue[0]["fileId"] = 12345;
        }, nameof(Recipes)));
        player.Wait(Duration.Days(1));
        // The unknown recipe must not block the factory.
        Assert.True(player.Ask(() => Host<RecipeHostFactory>(bakery).CanStart));

        // Collecting the unknown product is accepted but gives nothing.
        Assert.Empty(await player.PlayForRewards(new Recipes.CollectRecipe { building = bakery, slot = 0 }));
        // As many loaves as the bakery had slots must fit, and one more must not. This shows that
        // the missing slots are back and that the unknown entry has left its slot.
        for (int i = 0; i < slotCount; i++)
            await player.Play(new Recipes.AddRecipe { building = bakery, recipe = bread });
        Assert.Equal("Queue full", (await player.Refused(new Recipes.AddRecipe { building = bakery, recipe = bread })).Message);
    }

    /// <summary>The bakery and the pen come from an older build, where they started with two slots fewer. The player has bought one slot for each.</summary>
    [Fact]
    public async Task OldBuildingsGetTheStartingSlotsOfNewOnes()
    {
        var (player, bakery) = await WithBakery();
        var pen = player.Ask(() => Recipes.InstanceReadonly.buildings.First(pair => pair.Value is RecipeHostAnimals).Key);
        // CountSlots reads the variable player, so after the profile is loaded again it counts the
        // slots of the new player.
        int[] before = CountSlots();
        SceneId[] houses = [bakery, pen];
        foreach (var house in houses)
            await player.Play(new Recipes.UpgradeQueue { building = house });
        // Removes two slots from each building. With 3 starting slots each, buying makes 4 and the
        // edit leaves 2. Loading must then give 4 for the bakery and 3 for the pen.
        player = await GamePlayer.Create(StoredProfile.Edit(player.Stored, recipes =>
        {
            foreach (var (house, property) in (ReadOnlySpan<(SceneId, string)>)[(bakery, "queue"), (pen, "slots")])
                for (int i = 0; i < 2; i++)
                    recipes["buildings"][$"{(int)house}"][property].AsBsonArray.RemoveAt(0);
        }, nameof(Recipes)));
        // The bakery keeps its bought slot. The pen loses it, because profiles don't store how many slots of a pen were bought.
        Assert.Equal([before[0] + 1, before[1]], CountSlots());

        var feed = player.Ask(() => Host<RecipeHostAnimals>(pen).data.elements[0]);
        await player.Give([.. feed.cost.Multiply(before[1])]);
        for (int i = 0; i < before[1]; i++)
            await player.Play(new Recipes.AddRecipe { building = pen, recipe = feed, slot = i });
        var bread = player.Ask(() => Host<RecipeHostFactory>(bakery).data.elements[0]);
        // Runs once more than the bakery's starting slots, because the bought slot has to be
        // filled, too.
        for (int i = 0; i <= before[0]; i++)
            await player.Play(new Recipes.AddRecipe { building = bakery, recipe = bread });
        // The bakery still counts one bought slot, so the next one has the second price.
        await player.Exchange(new Recipes.UpgradeQueue { building = bakery }, GlobalConfigs.Instance.factorySlotCosts[1].cost, []);
        Assert.Equal("BuyFactorySlot 1", player.Reported);
        // The pen's purchase is forgotten, so its next slot has the first price again.
        var price = player.Ask(() => Host<RecipeHostAnimals>(pen).data.perInstanceData[0].upgradeQueueCost[0]);
        await player.Exchange(new Recipes.UpgradeQueue { building = pen }, [price], []);
        Assert.Contains("Slots 1", player.Reported);
        Assert.Equal([before[0] + 2, before[1] + 1], CountSlots());
        // The new slots are empty, and the others keep what they contain.
        Assert.Equal(
            [before[0] + 1, before[1]], player.Ask(() => houses.Select(house => Recipes.InstanceReadonly.buildings[house]!.AllPendingItems.Count()).ToArray()));

        int[] CountSlots() => player.Ask(() => (int[])[Host<RecipeHostFactory>(bakery).slotCount, Host<RecipeHostAnimals>(pen).slotCount]);
    }

    /// <summary>The stored farm contains a building that no longer exists in the game. The next building that the player buys gets its id.</summary>
    [Fact]
    public async Task BuildingWithTheIdOfADeletedOneGetsItsOwnRecipes()
    {
        var (player, bakery) = await WithBakery();
        // Changes only the map. The recipes in the profile stay as they were, so the bakery's
        // entry there can meet the new field under the same id.
        player = await GamePlayer.Create(StoredProfile.Edit(player.Stored, map => map["objects"][$"{(int)bakery}"]["id"] = 12345, nameof(PlayerMap)));
        var field = player.Buy(GlobalConfigs.Instance.entities.field);
        await player.Play(field);
        Assert.Equal(bakery, field.GetResult().sceneId);
        Assert.IsType<RecipeHostFarm>(player.Ask(() => Recipes.InstanceReadonly.buildings[bakery]));
    }

    [Fact]
    public async Task ARecipeOfAnotherBuildingIsRefused()
    {
        var (player, bakery) = await WithBakery();
        var wheat = player.Ask(() => ItemsMap.Instance.GetRecipe(GlobalConfigs.Instance.items.wheat.itemId)!);
        // Starting one recipe and starting several are separate requests, so both must refuse it.
        await player.Refused(new Recipes.AddRecipe { building = bakery, recipe = wheat });
        await player.Refused(new Recipes.AddRecipes { recipe = wheat, list = [new(bakery, 0)] });
    }

    [Theory]
    [InlineData(0), InlineData(-1), InlineData(3), InlineData(99)]
    public async Task CollectingFromAnEmptySlotIsRefused(int slot)
    {
        var (player, bakery) = await WithBakery();
        // Slot numbers outside the queue must give the same message as an empty slot, and offering
        // diamonds doesn't help.
        Assert.Equal("Recipe not ready", (await player.Refused(new Recipes.CollectRecipe { building = bakery, slot = slot, cash = 5 })).Message);
    }

    /// <summary>Fruit grows again after each harvest, until the tree decays. The player restores it once, and chops it down the second time.</summary>
    [Fact]
    public async Task DecayedTreeBearsFruitAgainOnlyAfterItsRestoration()
    {
        var player = await Rich();
        var (tree, host) = player.Ask(() => Recipes.InstanceReadonly.buildings.First(pair => pair.Value is RecipeHostTree));
        var recipes = player.Ask(() => ((RecipeHostTree)host).data);
        var fruit = recipes.elements[0];
        // A tree that still bears fruit can't be chopped down.
        await player.Refused(new Recipes.ChopTree { building = tree });
        await HarvestUntilItDecays();
        await player.Refused(new Recipes.AddRecipe { building = tree, recipe = fruit });

        await player.Exchange(new Recipes.RestoreTree { building = tree }, recipes.restorePrice, []);
        await HarvestUntilItDecays();
        // Chopping is free and gives nothing.
        await player.Exchange(new Recipes.ChopTree { building = tree }, [], []);
        Assert.Null(player.Server<PlayerMap>().objects[tree]);

        // Harvests exactly as often as the tree allows, without starting a recipe in between. Then
        // even a whole day brings no more fruit. It works for a new tree and for one just
        // restored.
        async Task HarvestUntilItDecays()
        {
            var harvest = new Recipes.CollectRecipes { list = [new(tree, 0)] };
            for (int i = 0; i < recipes.totalHarvestingBeforeDecay; i++)
            {
                await player.WaitFor(harvest, fruit.duration);
                await player.Exchange(harvest, [], [.. fruit.rewards, ItemStack.Experience(fruit.rewards[0].item!.expCount)]);
            }
            player.Wait(Duration.Days(1));
            await player.Refused(harvest);
        }
    }

    [Fact]
    public async Task FeedMillKeepsTheRestThatFillsNoSlot()
    {
        var player = await Rich();
        var (sceneId, mill) = player.Ask(() => Manufacture.InstanceReadonly.buildings.First());
        var settings = mill.Data.manufacture;
        var load = settings.incoming[0];
        // The smallest number of loads that is more than one portion. With a capacity of 100 and
        // 30 points per load, it is 100 / 30 + 1 = 4 loads, or 120 points.
        int loads = settings.capacity / load.point + 1;
        // Two fills and the refused one of nine times the size make eleven. The player has enough
        // items for all, so the refusal can only be about space.
        await player.Give(load.item.WithAmount(load.item.amount * loads * 11));

        var fill = new Manufacture.PutItemRequest { sceneId = sceneId, incoming = load.item, multiplier = loads };
        for (int i = 0; i < 2; i++)
            await player.Exchange(fill, [load.item.WithAmount(load.item.amount * loads)], []);

        mill = player.Server<Manufacture>().buildings[sceneId]!;
        // In the example, two fills give 240 points: 2 portions, each in its own slot, and a rest
        // of 40 that stays in the mill.
        int points = 2 * load.point * loads, portions = points / settings.capacity;
        Assert.Equal(points % settings.capacity, mill.fill);
        Assert.Equal(portions, settings.slotCount - mill.CountFreeSlots());
        Assert.Equal("not enough free space",
            (await player.Refused(new Manufacture.PutItemRequest { sceneId = sceneId, incoming = load.item, multiplier = loads * 9 })).Message);

        var collect = new Manufacture.CollectItemsRequest { sceneId = sceneId, slots = [.. Enumerable.Range(0, portions)] };
        await player.Exchange(collect, [], settings.reward.Multiply(portions));
        Assert.Equal($"MillCollect {portions}", player.Reported);
        Assert.Equal(settings.slotCount, player.Server<Manufacture>().buildings[sceneId]!.CountFreeSlots());
    }

    /// <summary>
    /// Creates a rich player with a finished bakery. The hour must be at least as long as the
    /// bakery's construction, which has to be completed by a request before the bakery can be used.
    /// </summary>
    static async Task<(GamePlayer player, SceneId bakery)> WithBakery()
    {
        var player = await Rich();
        var spawned = player.Buy(GlobalConfigs.Instance.entities.bakery);
        await player.Play(spawned);
        player.Wait(Duration.Hours(1));
        await player.Play(new PlayerMap.BuildBuildingStepRequest { id = spawned.GetResult().sceneId });
        return (player, spawned.GetResult().sceneId);
    }

    /// <summary>
    /// Creates a player with the level, barn space and stock that most tests here need. Single
    /// fails if an item name is missing or not unique.
    /// </summary>
    static async Task<GamePlayer> Rich()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = 30 });
        await player.Play(new TestRequests.EnlargeBarn());
        await player.Give([ItemStack.Money(100_000), ItemStack.Cash(100),
            .. new[] { "wheat", "organic", "egg" }.Select(name => ItemStack.Item(GameData.All<ItemData>().Single(item => item.name == name), 15))]);
        return player;
    }

    /// <summary>
    /// Call this inside player.Ask, as the tests do, because it reads that player's recipes. The
    /// cast fails if the building is of another kind.
    /// </summary>
    static T Host<T>(SceneId building) where T : RecipeHost => (T)Recipes.InstanceReadonly.buildings[building]!;
}
