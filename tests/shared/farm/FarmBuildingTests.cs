using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks how players buy and build the buildings of the farm.</summary>
public class FarmBuildingTests
{
    /// <summary>Each copy of a building has its own price and reward, and its animals have their own price, too.</summary>
    [Fact]
    public async Task BuildingsCanBeBoughtAndFinishedUpToTheirLimit()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 39 });
        await player.Give(ItemStack.Money(100_000));
        var coop = ContentFiles.Get<ProductionBuildingData>("chickenCoop");
        var animals = ContentFiles.Get<AnimalsRecipesData>("chickenCoop");
        var buy = player.Buy(coop);

        int owned = player.Ask(() => buy.itemData!.Current);
        for (int i = owned; i < coop.perInstanceData.Length; i++)
        {
            var copy = coop.perInstanceData[i];
            await player.Exchange(buy, copy.shopCost, reward: []);
            Assert.Equal("StartBuild 1", player.Reported);
            var id = buy.GetResult().sceneId;
            await WaitAndFinish(player, id, copy);
            var firstAnimal = animals.perInstanceData[i].upgradeQueueCost[0];
            await player.Exchange(new Recipes.UpgradeQueue { building = id }, [firstAnimal], reward: []);
        }
        Assert.Equal(coop.perInstanceData.Length, player.Server<PlayerMap>().objects.CountOf(coop.itemId));
        await player.Refused(buy, $"{Requirement.Limit}");
    }

    /// <summary>A building's order is its index among the buildings of the same kind. It determines the price and the number of slots.</summary>
    [Fact]
    public void BuildingOrderIsUpdatedAfterEachChange()
    {
        var (mill, field) = ((ItemId)1, (ItemId)2);
        var farm = new PlayerMapCollection();
        foreach (var (key, kind) in new[] { (5, mill), (2, mill), (3, field), (9, mill) })
            farm.AddEntity((SceneId)key, new() { id = kind });
        Assert.Equal([1, 0, 0, 2], farm.Keys.Select(farm.GetEntityOrder));
        Assert.Equal(3, farm.CountOf(mill));

        farm.Remove((SceneId)2);
        farm[(SceneId)9] = new() { id = field };

        Assert.Equal([0, 0, 1], farm.Keys.Select(farm.GetEntityOrder));
        Assert.Equal([(SceneId)3, (SceneId)9], farm.GetAllEntityById(field).Select(pair => pair.Key));
    }

    /// <summary>Finishes a building as soon as possible, and checks that this gives its reward.</summary>
    static async Task WaitAndFinish(GamePlayer player, SceneId id, EntityPerInstanceData building)
    {
        var finish = new PlayerMap.BuildBuildingStepRequest { id = id };
        await player.WaitFor(finish, building.buildDuration);
        await player.Exchange(finish, price: [], building.finishBuildingReward);
        Assert.Equal("EndBuild 1", player.Reported);
        Assert.True(player.Server<PlayerMap>().objects[id] is PlayerBuilding { IsBuilt: true });
    }
}
