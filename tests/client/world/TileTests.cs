using TileType = Corvane.World.DynamicTile.TileType;

namespace Corvane.Client.Tests;

/// <summary>Tests how the sprite of a tile depends on the neighbouring tiles.</summary>
public class TileTests
{
    static readonly DynamicTile Path = Dynamic(TileType.PathVUpwards, TileType.PathTurnRuUp, TileType.PathCross, TileType.EdgeBUpLeft, TileType.Full);

    /// <summary>Checks the sprite of the tile in the middle.</summary>
    /// <param name="rows">Three rows of tiles, starting with the lowest y.</param>
    /// <param name="look">The name of the expected sprite, or null for none.</param>
    [Theory]
    [InlineData("... .p. ...", "def")]
    [InlineData(".p. .p. .p.", "PathVUpwards")]
    [InlineData("p.p .p. p.p", "def")]
    [InlineData("... .pp .p.", "PathTurnRuUp")]
    [InlineData("ppp ppp ...", "EdgeBUpLeft")]
    [InlineData(".p. ppp .p.", "PathCross")]
    [InlineData("ppp ppp ppp", "Full")]
    // No sprite fits all eight neighbours, so the diagonal ones are ignored.
    [InlineData("pp. ppp .pp", "PathCross")]
    [InlineData("... .pp .pp", "PathTurnRuUp")]
    // Different tiles join each other only if they have the same join type, like the tiles s and f.
    [InlineData(".s. .p. .s.", "def")]
    [InlineData(".s. .f. .s.", "PathVUpwards")]
    [InlineData(".t. .p. .t.", "def")]
    // Tile c uses the variants of its parent, the path tile p, but not its default sprite.
    [InlineData(".c. .c. .c.", "PathVUpwards")]
    [InlineData("... .c. ...", null)]
    // Tile r shows the sprite of its road, which is the path tile p.
    [InlineData(".p. .r. .p.", "PathVUpwards")]
    public void PathTileJoinsItsNeighbours(string rows, string? look)
    {
        DynamicTile stones = Dynamic(), flags = Dynamic(TileType.PathVUpwards), child = Dynamic();
        stones.joinType = flags.joinType = new() { guid = "paved" };
        child.Parent = Path;
        var map = Draw(rows, new()
        {
            ['p'] = Path,
            ['s'] = stones,
            ['f'] = flags,
            ['c'] = child,
            ['t'] = new SimpleTile { sprite = new() { guid = "stone" } },
            ['r'] = new RoadTileSimple { roadTile = new(), Road = Path }
        });
        Assert.Equal(look, map.GetTile(new(1, 1))!.GetTileData(new(1, 1), map)?.guid);
    }

    [Fact]
    public void GrassTilesJoinInGroupsOfFour()
    {
        var grass = new GrassTile
        {
            def = new() { guid = "def" },
            s00 = new() { guid = "00" },
            s01 = new() { guid = "01" },
            s10 = new() { guid = "10" },
            s11 = new() { guid = "11" }
        };
        var map = Draw("gg.g gg.. .... .ggg", new() { ['g'] = grass });
        Assert.Equal(
            ["01", "10", "def", "00", "11", "def", "def", "def"],
            map.EnumTiles<GrassTile>(new(0, 0, 4, 4)).Where(cell => cell.Tile != null).Select(cell => cell.Tile!.GetTileData(new(cell.X, cell.Y), map)!.guid));
    }

    [Fact]
    public void TilesDetermineHowTheirGroundCanBeUsed()
    {
        GameTile?[] ground = [null, new BlockerTile(), new BlockerTile { unpassable = true }, new RoadTile { roads = [] }];
        Assert.Equal([3, 3, 2, 66], ground.Select(tile => (int)HomeSceneGrid.GetFlags(tile)));
    }

    /// <summary>In old saved games, buildings can stand on roads.</summary>
    [Fact]
    public void GroundUnderABuildingStaysOccupiedWhenItsRoadIsRemoved()
    {
        var (cell, building, road) = (new HomeSceneGrid.Cell { flags = HomeSceneGrid.Flags.Free }, new ObstacleBehaviour("shed"), new RoadBehaviour(new()));
        cell.Add(building);
        cell.SetRoad(road, remove: false);
        // Adds the road a second time, as an upgrade does.
        cell.SetRoad(road, remove: false);
        cell.SetRoad(road, remove: true);
        Assert.False(cell.HasFlag(HomeSceneGrid.Flags.Unoccupied));
        cell.Remove(building);
        Assert.Equal(HomeSceneGrid.Flags.FarmFree, cell.flags);
    }

    static DynamicTile Dynamic(params TileType[] looks) =>
        new()
        {
            def = new() { guid = "def" },
            variants = [.. looks.Select(look => new DynamicTile.TileVariant { type = look, sprite = new() { guid = $"{look}" } })]
        };

    static GameTileMap Draw(string rows, Dictionary<char, GameTile> tiles)
    {
        string[] lines = rows.Split(' ');
        var map = new GameTileMap(new(0, 0, lines[0].Length, lines.Length));
        for (int y = 0; y < lines.Length; y++)
            for (int x = 0; x < lines[y].Length; x++)
                map.SetTile(new(x, y), tiles.GetValueOrDefault(lines[y][x]));
        return map;
    }
}
