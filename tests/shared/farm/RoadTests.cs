using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the roads that players build on the farm. The land consists of blocks, and a block of numbered cells.</summary>
public class RoadTests
{
    /// <summary>The level with which the client removes a road.</summary>
    const sbyte NoRoad = -1;

    [Fact]
    public async Task RoadsCanBeBuiltReplacedAndRemoved()
    {
        const int block = 99;
        var player = await GamePlayer.Create();
        await player.Exchange(new Roads.SetRoad { roadsForSet = [Road(level: 0, 2), Road(level: 1, 3, 4, 5)] }, price: [], reward: []);
        await player.Exchange(new Roads.SetRoad { roadsForSet = [Road(level: 1, 2), Road(level: 0, 4), Road(NoRoad, 5)] }, price: [], reward: []);
        int[] levels = player.Ask(() => new[] { 2, 3, 4, 5 }.Select(GetLevel).ToArray());
        Assert.Equal([1, 1, 0, NoRoad], levels);

        static Roads.RoadsForSet Road(sbyte level, params List<byte> cells) => new() { RoadBlockId = block, RoadLevel = level, RoadIndexes = cells };

        static int GetLevel(int cell) => Roads.InstanceReadonly.TryGetRoadLevel(block, cell, out int level) ? level : NoRoad;
    }

    /// <summary>The first two cases have an unknown cell, the last one an unknown level.</summary>
    [Theory]
    [InlineData(0, 32), InlineData(0, 255), InlineData(2, 1)]
    public async Task RoadsWithInvalidCellsOrLevelsAreRefused(sbyte level, byte cell)
    {
        var player = await GamePlayer.Create();
        await player.Refused(new Roads.SetRoad { roadsForSet = [new() { RoadBlockId = 1, RoadLevel = level, RoadIndexes = [cell] }] });
    }
}
