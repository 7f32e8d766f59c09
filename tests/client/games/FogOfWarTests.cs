using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Tests how much of an expedition's map the player sees.</summary>
/// <remarks>
/// Each picture shows a map on the left. A dot is free ground, ~ water, # a cleared obstacle and = a bridge. Letters are objects, which cover two by two cells
/// and begin in an even row and column. On the right is what the player sees: a dot is revealed land, - land under thin clouds, and ? hidden land.
/// </remarks>
public sealed class FogOfWarTests : IDisposable
{
    readonly TestApp _app = TestApp.Start();

    public void Dispose() => _app.Dispose();

    public static TheoryData<string, int, string> Lands => new()
    {
        {
            "The player sees an object in the way, and a little land behind it through thin clouds", 3,
            """
            ..AA......  ....---???
            ..AA......  ....---???
            """
        },
        {
            "An object at the edge of the thin clouds is seen as a whole", 1,
            """
            ..AABB....  ....--????
            ..AABB....  ....--????
            """
        },
        {
            "A path that is too narrow stays closed", 1,
            """
            ....~~~~..  ........??
            ......~~..  ....--..??
            ....~~~~..  ........??
            """
        },
        {
            "Water is seen as far as it reaches", 1,
            """
            ..~~~~....  ......????
            ..~~~~....  ......????
            """
        },
        {
            "A cleared obstacle opens the land behind it", 1,
            """
            ..##..AA..  ........-?
            ..##..AA..  ........-?
            """
        },
        {
            "The avatar can cross a bridge, however narrow it is", 1,
            """
            ..==..AA..  ........-?
            ..~~..AA..  ........-?
            """
        },
    };

    /// <summary>The avatar stands in the upper left corner, and can walk along paths that are at least two cells wide.</summary>
    /// <param name="rule">What the picture shows.</param>
    /// <param name="frontierSize">How far thin clouds extend beyond the revealed land, in cells.</param>
    /// <param name="picture">The map, and what the player must see of it.</param>
    [Theory, MemberData(nameof(Lands))]
    public void LandIsRevealedAsFarAsTheAvatarCouldWalk(string rule, int frontierSize, string picture)
    {
        var (map, expected) = Split(picture);
        var grid = CreateGrid(map);
        var fog = new FogOfWar(grid, passSize: 2, frontierSize);
        fog.Open(default);
        fog.Reveal(default);
        string seen = Draw(grid);
        Assert.True(seen == expected, $"{rule}:\n{seen}");

        // Objects are visible through thin clouds, too. But the player has discovered them only when their land is revealed.
        foreach (var thing in grid.gridRect.Cells.Select(cell => grid[cell].Entity).OfType<ExpeditionEntityBehaviour>())
        {
            var cell = grid[thing.Position];
            Assert.Equal(!cell.HasClouds || cell.HasFlag(ExpeditionSceneGrid.Flags.Frontier), thing.IsVisible);
            Assert.Equal(!cell.HasClouds, thing.IsDiscovered);
        }
    }

    /// <summary>The land on both sides of the route stays hidden, except for a strip under thin clouds.</summary>
    [Fact]
    public void RouteOfABoatIsRevealedCompletely()
    {
        const string picture =
            """
            ~~~~  ....
            ~~~~  ....
            ~~~~  ....
            ....  ----
            ....  ----
            ....  ----
            ....  ----
            ....  ????
            """;
        var (map, expected) = Split(picture);
        var grid = CreateGrid(map);
        var fog = new FogOfWar(grid, passSize: 2, frontierSize: 2);
        fog.OpenFairway([FieldSpace.ToWorld(default), FieldSpace.ToWorld(new(2, 0))]);
        Assert.Equal(expected, Draw(grid));
    }

    /// <summary>Separates the rows of the map from what the player must see of it.</summary>
    static (string[] Map, string Expected) Split(string picture)
    {
        string[][] rows = [.. picture.Split('\n').Select(row => row.Split("  "))];
        return ([.. rows.Select(row => row[0])], string.Join('\n', rows.Select(row => row[1])));
    }

    /// <summary>Creates a map that is completely under thick clouds.</summary>
    static ExpeditionSceneGrid CreateGrid(string[] map)
    {
        var grid = new ExpeditionSceneGrid(new(0, 0, map[0].Length, map.Length), cell => map[cell.y][cell.x] != '~');
        foreach (var cell in grid.gridRect.Cells)
        {
            char letter = map[cell.y][cell.x];
            bool beginsObject = char.IsLetter(letter) && cell.x % 2 == 0 && cell.y % 2 == 0;
            if (beginsObject)
                AddObject(grid, cell);
            else if (letter == '#')
                grid[cell].AddFlag(ExpeditionSceneGrid.Flags.Blocked);
            else if (letter == '=')
                grid[cell].AddFlag(ExpeditionSceneGrid.Flags.Gate);
        }
        return grid;
    }

    static void AddObject(ExpeditionSceneGrid grid, Vector2Int cell)
    {
        var id = ExpeditionSceneData.GetObjectId(new(cell.x / 2, cell.y / 2));
        var thing = new ExpeditionBuildingBehaviour(new() { size = new(2, 2) }, id, isLandmark: false);
        foreach (var covered in thing.Cells)
            grid[covered].Add(thing);
    }

    /// <summary>Draws what the player sees now.</summary>
    static string Draw(ExpeditionSceneGrid grid)
    {
        var rows = Enumerable.Range(0, grid.gridRect.height)
            .Select(y => string.Concat(Enumerable.Range(0, grid.gridRect.width).Select(x => DrawCell(grid[new(x, y)]))));
        return string.Join('\n', rows);
    }

    static char DrawCell(ExpeditionSceneGrid.Cell cell) =>
        cell.HasFlag(ExpeditionSceneGrid.Flags.Frontier) ? '-' : cell.HasClouds ? '?' : '.';
}
