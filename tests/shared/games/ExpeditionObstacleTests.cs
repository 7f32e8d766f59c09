using Corvane.Modules;
using static Corvane.Tests.ExpeditionSteps;

namespace Corvane.Tests;

/// <summary>Checks the obstacles on the map of an expedition, which players clear for energy.</summary>
public class ExpeditionObstacleTests
{
    /// <summary>The player has too little energy for a rock, and pays for it in three parts. Each part gives its share of the reward.</summary>
    [Fact]
    public async Task ObstacleCanBePaidInPartsAndStaysCleared()
    {
        var player = await SetOff();
        var map = await EnterMap(player, Upriver);
        var clear = await GoToObstacle(player, map, "rock");
        int unpaidEnergy = clear.obstacle!.EnergyCost.amount;
        var earlierRewards = new List<ItemStack>();
        foreach (int part in (int[])[unpaidEnergy / 2, 1])
        {
            await SetEnergy(part);
            var response = await player.Exchange(clear, [ItemStack.ExpeditionEnergy(part)], response => response.rewards!);
            earlierRewards.AddRange(response.rewards!);
            unpaidEnergy -= part;
            await player.Refused(clear);
            player = await GamePlayer.Create(player.Stored);
        }

        await SetEnergy(unpaidEnergy + 1);
        // The last part gives what is left of the reward.
        await player.Exchange(clear, [ItemStack.ExpeditionEnergy(unpaidEnergy), .. earlierRewards], clear.obstacle.reward);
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
        var map = await EnterMap(player, Upriver);
        var allGrass = FindObstacles(map, "tallGrass");
        var cleared = allGrass[..(2 * map.clearedBufferCapacity + 1)];
        await player.Play(new ClearObstacles { map = map, obstacle = "tallGrass", ids = cleared });
        player = await GamePlayer.Create(player.Stored);
        Assert.Equal(cleared, player.Ask(() => allGrass.Where(id => ExpeditionScenes.InstanceReadonly.IsCleared(map, id)).ToArray()));
    }

    /// <summary>Some obstacles give more than they cost, so the server must check which obstacle is really at a position.</summary>
    /// <param name="named">The obstacle that the client names in its request.</param>
    /// <param name="real">The obstacle that is really there.</param>
    [Theory]
    [InlineData("lostPicnic", "tallGrass")]
    [InlineData("tallGrass", "lostPicnic")]
    public async Task ClearingAnotherObstacleThanIsThereIsRefused(string named, string real)
    {
        var player = await SetOff();
        var map = await EnterMap(player, Upriver);
        var clear = new ExpeditionScenes.ClearObstacle
        {
            scene = map,
            sceneId = FindObstacles(map, real)[0],
            obstacle = ContentFiles.Get<ExpeditionObstacleData>(named),
            position = map.avatarSpawn,
        };
        Assert.StartsWith("There is no obstacle", (await player.Refused(clear)).Message);
    }
}
