using Engine.Testing;

namespace Corvane.Client.Tests;

public sealed class FogOfWarTests : IDisposable
{
    readonly TestApp _app = TestApp.Start();

    public void Dispose() => _app.Dispose();

    /// <summary>Reveals all land that an avatar in the upper left corner of a map can reach.</summary>
    /// <param name="passSize">The minimum width of a path, in cells.</param>
    /// <param name="frontierSize">How far thin clouds extend beyond the revealed land, in cells.</param>
    /// <param name="map">The rows of the map. A dot is free ground, ~ water, a letter an object, # a cleared obstacle, and = a gate.</param>
    /// <returns>The rows as the player sees them. A dot is revealed land, - land under thin clouds, and a space hidden land.</returns>
    static string[] Reveal(int passSize, int frontierSize, params string[] map)
    {
        var things = new List<ExpeditionEntityBehaviour>();
        var grid = CreateGrid(map, things);
        var fog = new FogOfWar(grid, passSize, frontierSize);
        fog.Open(default);
        fog.Reveal(default);
        foreach (var thing in things)
            Assert.Equal(
                (grid[thing.Position].HasFlag(ExpeditionSceneGrid.Flags.Frontier) || !grid[thing.Position].HasClouds, !grid[thing.Position].HasClouds),
                (thing.IsVisible, thing.IsDiscovered));
        return Draw(grid);
    }

    static string[] Draw(ExpeditionSceneGrid grid) => [.. Enumerable.Range(0, grid.gridRect.height)
        .Select(y => new string([.. Enumerable.Range(0, grid.gridRect.width)
            .Select(x => grid[new(x, y)] switch
            {
                var cell when cell.HasFlag(ExpeditionSceneGrid.Flags.Frontier) => '-',
                { HasClouds: true } => ' ',
                _ => '.',
            })]))];

    static ExpeditionSceneGrid CreateGrid(string[] map, List<ExpeditionEntityBehaviour> things)
    {
        var grid = new ExpeditionSceneGrid(new(0, 0, map[0].Length, map.Length), cell => map[cell.y][cell.x] != '~');
        for (int y = 0; y < map.Length; y += 2)
            for (int x = 0; x < map[0].Length; x += 2)
                if (char.IsLetter(map[y][x]))
                {
                    var thing = new ExpeditionBuildingBehaviour(
                        new() { size = new(2, 2) }, ExpeditionSceneData.GetObjectId(new(x / 2, y / 2)), isLandmark: false);
                    things.Add(thing);
                    foreach (var cell in thing.Cells)
                        grid[cell].Add(thing);
                }
        foreach (var cell in grid.gridRect.Cells)
            if (map[cell.y][cell.x] is '#' or '=')
                grid[cell].AddFlag(map[cell.y][cell.x] == '#' ? ExpeditionSceneGrid.Flags.Blocked : ExpeditionSceneGrid.Flags.Gate);
        return grid;
    }

    public static TheoryData<string, int, string, string> Lands => new()
    {
        { "One sees what is in the way, and through thin clouds a little of what lies behind", 3, "..AA....../..AA......", "....---   /....---   " },
        { "A thing at the edge of the thin clouds is seen as a whole", 1, "..AABB..../..AABB....", "....--    /....--    " },
        { "A way that is too narrow stays closed", 1, "....~~~~../......~~../....~~~~..", "........  /....--..  /........  " },
        { "Water is seen as far as it reaches", 1, "..~~~~..../..~~~~....", "......    /......    " },
        { "What was cleared opens the land behind it", 1, "..##..AA../..##..AA..", "........- /........- " },
        { "A bridge is crossed however narrow it is", 1, "..==..AA../..~~..AA..", "........- /........- " },
    };

    [Theory, MemberData(nameof(Lands))]
    public void LandIsRevealedAsFarAsTheAvatarCouldWalk(string why, int frontierSize, string map, string seen)
    {
        string opened = string.Join('/', Reveal(2, frontierSize, map.Split('/')));
        Assert.True(opened == seen, $"{why}: {opened}");
    }

    /// <summary>The land on both sides of the route stays hidden, except for a strip under thin clouds.</summary>
    [Fact]
    public void RouteOfABoatIsRevealedCompletely()
    {
        var grid = CreateGrid(["~~~~", "~~~~", "~~~~", "....", "....", "....", "....", "...."], []);
        var fog = new FogOfWar(grid, passSize: 2, frontierSize: 2);
        fog.OpenFairway([FieldSpace.ToWorld(default), FieldSpace.ToWorld(new(2, 0))]);
        Assert.Equal("..../..../..../----/----/----/----/    ", string.Join('/', Draw(grid)));
    }
}
