using Corvane.Modules;

namespace Corvane.Tests;

public class ProductionTests
{
    [Fact]
    public async Task AFullShelfHaltsTheFactory()
    {
        var (player, bakery) = await WithBakery();
        var bread = player.Ask(() => Host<RecipeHostFactory>(bakery).data.elements[0]);
        int shelf = player.Ask(() => Host<RecipeHostFactory>(bakery).GetUpgradedStorageCount());
        for (int i = 0; i <= shelf; i++)
        {
            await player.Play(new Recipes.AddRecipe { building = bakery, recipe = bread });
            player.Wait(bread.duration);
        }
        Assert.True(player.Ask(() => Host<RecipeHostFactory>(bakery).IsFullStorage));

        // A full shelf stops the production. The last bread is baked only after another one has been collected.
        player.Wait(Duration.Hours(5));
        await player.Play(new Recipes.CollectRecipe { building = bakery, slot = 0 });
        Assert.Equal(shelf - 1, player.Ask(() => Host<RecipeHostFactory>(bakery).SnapState().readyBuffer.Count(good => good != null)));
        player.Wait(bread.duration);
        Assert.True(player.Ask(() => Host<RecipeHostFactory>(bakery).IsFullStorage));
    }

    /// <summary>In the stored profile, the bakery has fewer slots than today and makes something that no longer exists.</summary>
    [Fact]
    public async Task FactoryWithADeletedRecipeAndFewerSlotsKeepsWorking()
    {
        var (player, bakery) = await WithBakery();
        var bread = player.Ask(() => Host<RecipeHostFactory>(bakery).data.elements[0]);
        int slotCount = player.Ask(() => Host<RecipeHostFactory>(bakery).slotCount);
        await player.Play(new Recipes.AddRecipe { building = bakery, recipe = bread });
        player = await GamePlayer.Create(StoredProfile.Edit(player.Stored, recipes =>
        {
            var queue = recipes["buildings"][$"{(int)bakery}"]["queue"].AsBsonArray;
            while (queue.Count > 1)
                queue.RemoveAt(1);
            queue[0]["fileId"] = 12345;
        }, nameof(Recipes)));
        player.Wait(Duration.Days(1));
        Assert.True(player.Ask(() => Host<RecipeHostFactory>(bakery).CanStart));

        Assert.Empty(await player.PlayForRewards(new Recipes.CollectRecipe { building = bakery, slot = 0 }));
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
        int[] before = CountSlots();
        SceneId[] houses = [bakery, pen];
        foreach (var house in houses)
            await player.Play(new Recipes.UpgradeQueue { building = house });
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
        for (int i = 0; i <= before[0]; i++)
            await player.Play(new Recipes.AddRecipe { building = bakery, recipe = bread });
        foreach (var house in houses)
            await player.Play(new Recipes.UpgradeQueue { building = house });
        Assert.Equal([before[0] + 2, before[1] + 1], CountSlots());

        int[] CountSlots() => player.Ask(() => (int[])[Host<RecipeHostFactory>(bakery).slotCount, Host<RecipeHostAnimals>(pen).slotCount]);
    }

    /// <summary>The stored farm contains a building that no longer exists in the game. The next building that the player buys gets its id.</summary>
    [Fact]
    public async Task BuildingWithTheIdOfADeletedOneGetsItsOwnRecipes()
    {
        var (player, bakery) = await WithBakery();
        player = await GamePlayer.Create(StoredProfile.Edit(player.Stored, map => map["objects"][$"{(int)bakery}"]["id"] = 12345, nameof(PlayerMap)));
        var offer = player.Ask(() => (ShopEntityItemData)ShopData.Instance.GetAvailableItem(GlobalConfigs.Instance.entities.field)!);
        var field = new PlayerMap.SpawnFromShopRequest { itemData = offer, x = 3, y = 3 };
        await player.Play(field);
        Assert.Equal(bakery, field.GetResult().sceneId);
        Assert.IsType<RecipeHostFarm>(player.Ask(() => Recipes.InstanceReadonly.buildings[bakery]));
    }

    [Fact]
    public async Task ARecipeOfAnotherBuildingIsRefused()
    {
        var (player, bakery) = await WithBakery();
        var wheat = player.Ask(() => ItemsMap.Instance.GetRecipe(GlobalConfigs.Instance.items.wheat.itemId)!);
        await player.Refused(new Recipes.AddRecipe { building = bakery, recipe = wheat });
        await player.Refused(new Recipes.AddRecipes { recipe = wheat, list = [new(bakery, 0)] });
    }

    [Theory]
    [InlineData(0), InlineData(-1), InlineData(3), InlineData(99)]
    public async Task CollectingFromAnEmptySlotIsRefused(int slot)
    {
        var (player, bakery) = await WithBakery();
        Assert.Equal("Recipe not ready", (await player.Refused(new Recipes.CollectRecipe { building = bakery, slot = slot, cash = 5 })).Message);
    }

    [Fact]
    public async Task DecayedTreeBearsFruitAgainOnlyAfterItsRestoration()
    {
        var player = await Rich();
        var (tree, host) = player.Ask(() => Recipes.InstanceReadonly.buildings.First(pair => pair.Value is RecipeHostTree));
        int harvests = player.Ask(() => ((RecipeHostTree)host).data.totalHarvestingBeforeDecay);
        for (int i = 0; i < harvests; i++)
        {
            player.Wait(Duration.Days(1));
            Assert.NotEmpty(await player.PlayForRewards(new Recipes.CollectRecipes { list = [new(tree, 0)] }));
        }
        player.Wait(Duration.Days(1));
        await player.Refused(new Recipes.CollectRecipes { list = [new(tree, 0)] });
        await player.Refused(new Recipes.AddRecipe { building = tree, recipe = host.data.elements[0] });

        await player.Play(new Recipes.RestoreTree { building = tree });
        player.Wait(Duration.Days(1));
        Assert.NotEmpty(await player.PlayForRewards(new Recipes.CollectRecipes { list = [new(tree, 0)] }));
    }

    [Fact]
    public async Task FeedMillKeepsTheRestThatFillsNoSlot()
    {
        var player = await Rich();
        var (sceneId, mill) = player.Ask(() => Manufacture.InstanceReadonly.buildings.First());
        var settings = mill.Data.manufacture;
        var load = settings.incoming[0];
        int loads = settings.capacity / load.point + 1;
        await player.Give(load.item.WithAmount(load.item.amount * loads * 10));

        await player.Play(new Manufacture.PutItemRequest { sceneId = sceneId, incoming = load.item, multiplier = loads });

        mill = player.Server<Manufacture>().buildings[sceneId]!;
        Assert.Equal(load.point * loads % settings.capacity, mill.fill);
        Assert.Equal(load.point * loads / settings.capacity, settings.slotCount - mill.CountFreeSlots());
        Assert.Equal("not enough free space",
            (await player.Refused(new Manufacture.PutItemRequest { sceneId = sceneId, incoming = load.item, multiplier = loads * 9 })).Message);
    }

    static async Task<(GamePlayer player, SceneId bakery)> WithBakery()
    {
        var player = await Rich();
        var offer = player.Ask(() => (ShopEntityItemData)ShopData.Instance.GetAvailableItem(GlobalConfigs.Instance.entities.bakery)!);
        var spawned = new PlayerMap.SpawnFromShopRequest { itemData = offer, x = 3, y = 3 };
        await player.Play(spawned);
        player.Wait(Duration.Hours(1));
        await player.Play(new PlayerMap.BuildBuildingStepRequest { id = spawned.GetResult().sceneId });
        return (player, spawned.GetResult().sceneId);
    }

    static async Task<GamePlayer> Rich()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = 30 });
        await player.Give([ItemStack.Money(100_000), ItemStack.Cash(100),
            .. new[] { "wheat", "organic", "egg" }.Select(name => ItemStack.Item(GameData.All<ItemData>().Single(item => item.name == name), 15))]);
        return player;
    }

    static T Host<T>(SceneId building) where T : RecipeHost => (T)Recipes.InstanceReadonly.buildings[building]!;
}
