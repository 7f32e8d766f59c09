using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the grass that grows on the farm and that players cut for a reward.</summary>
public class GrassTests
{
    static readonly GrassEntityData Flowers = ContentFiles.Get<GrassEntityData>("meadowFlowers");

    /// <summary>A new request for a tuft. The server doesn't check the position, so all tufts may have the same one.</summary>
    static Grass.Spawn Grow => new() { data = Flowers, x = 2, y = 3 };

    /// <summary>The longest time between two tufts.</summary>
    static Duration LongestDelay => GrassData.Instance!.spawnDelay.max;

    [Fact]
    public async Task GrassGrowsOneTuftAfterAnother()
    {
        var player = await GamePlayer.Create();
        await player.Refused(Grow, "Time not passed");
        player.Wait(LongestDelay);
        await player.Exchange(Grow, price: [], reward: []);
        await player.Refused(Grow, "Time not passed");
    }

    [Fact]
    public async Task FarmWithTheMaximumOfGrassGetsMoreOnlyAfterSomeWasCut()
    {
        var player = await GamePlayer.Create();
        // New players are at level 1.
        var maximum = GrassData.Instance!.maxCount.GetAtLevel(1);
        for (int count = 0; count < maximum; count++)
            await GrowTuft(player);
        player.Wait(LongestDelay);
        await player.Refused(Grow, "Max grass count");

        await player.Play(new Grass.Harvest { sceneId = player.Server<Grass>().entities.Keys.First() });
        await GrowTuft(player);
    }

    [Fact]
    public async Task CutGrassGivesItsReward()
    {
        var player = await GamePlayer.Create();
        var tuft = await GrowTuft(player);
        await player.Exchange(new Grass.Harvest { sceneId = tuft }, price: [], Flowers.reward);
        // The town week counts this action.
        Assert.Equal("Grass 1", player.Reported);
    }

    /// <summary>The client tells the server which grass is under a new road. It does the same for buildings.</summary>
    [Fact]
    public async Task RoadsReplaceGrass()
    {
        var player = await GamePlayer.Create();
        SceneId[] tufts = [await GrowTuft(player), await GrowTuft(player)];
        await player.Play(new Roads.SetRoad { GrassForRemove = tufts });
        Assert.Empty(player.Server<Grass>().entities);
    }

    /// <summary>Waits until a tuft can grow, and lets it grow. Returns its id.</summary>
    static async Task<SceneId> GrowTuft(GamePlayer player)
    {
        player.Wait(LongestDelay);
        var request = Grow;
        await player.Play(request);
        return request.GetResult().sceneId;
    }
}
