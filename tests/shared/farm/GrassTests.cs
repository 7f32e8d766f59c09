using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the grass that grows on the farm and that players cut for a reward.</summary>
public class GrassTests
{
    /// <summary>Grass grows only until the farm has the maximum for the player's level, and one tuft after another.</summary>
    [Fact]
    public async Task GrassGrowsAgainAfterItWasCut()
    {
        var player = await GamePlayer.Create();
        var config = GrassData.Instance!;
        var flowers = ContentFiles.Get<GrassEntityData>("meadowFlowers");
        var grow = new Grass.Spawn { data = flowers, x = 2, y = 3 };
        await player.Refused(grow);

        for (int count = 0; count < config.maxCount.GetAtLevel(1); count++)
        {
            player.Wait(config.spawnDelay.max);
            await player.Exchange(grow, price: [], reward: []);
            await player.Refused(grow);
        }
        player.Wait(config.spawnDelay.max);
        await player.Refused(grow, "Max grass count");

        await player.Exchange(new Grass.Harvest { sceneId = grow.GetResult().sceneId }, price: [], flowers.reward);
        Assert.Equal("Grass 1", player.Reported);
        player.Wait(config.spawnDelay.max);
        await player.Play(grow);

        // Buildings and roads replace the grass.
        await player.Play(new Roads.SetRoad { GrassForRemove = [.. player.Server<Grass>().entities.Keys] });
        Assert.Empty(player.Server<Grass>().entities);
    }
}
