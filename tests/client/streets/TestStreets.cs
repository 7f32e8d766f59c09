namespace Corvane.Client.Tests;

/// <summary>Builds streets for tests.</summary>
static class TestStreets
{
    /// <summary>The size of the ground on which random streets lie, in world units.</summary>
    const int GroundSize = 40;

    /// <summary>Creates streets with roads between random crossroads. They can have rings, islands and dead ends.</summary>
    /// <param name="hasCrosswalks">Whether crossroads can be crosswalks, on which vehicles can't turn back.</param>
    public static CityBuilder CreateRandom(Random random, int crossroads, int roads, bool hasCrosswalks)
    {
        var streets = new CityBuilder();
        for (int i = 0; i < crossroads; i++)
            streets.AddCrossroads(RandomPosition(random), isCrosswalk: hasCrosswalks && random.Next(2) == 0);
        for (int i = 0; i < roads; i++)
        {
            int from = random.Next(crossroads), to = random.Next(crossroads - 1);
            // Skips the first end, because a road needs two different ones.
            streets.AddRoad(from, to < from ? to : to + 1);
        }
        streets.Rebuild(forceRebuild: true, CityBuilder.VisibleModes.All);
        return streets;
    }

    /// <summary>Returns a random point of a road. Its position beside the road is random, too, which determines the direction of travel there.</summary>
    public static CurvePoint PickPoint(Random random, Node road) => new(RandomPosition(random), road.ToCurve()!, random.NextSingle());

    /// <summary>Adds a crossroads, and returns its index.</summary>
    public static int AddCrossroads(this CityBuilder streets, Vector3 position, bool isCrosswalk = false) =>
        streets.AddNode(position, StreetApp.Surface(isCrosswalk ? "crosswalk" : "crossroads"), reset: false);

    /// <summary>Adds a road between two crossroads, and returns its index.</summary>
    public static int AddRoad(this CityBuilder streets, int from, int to)
    {
        int road = streets.AddNode(default, StreetApp.Surface("street"), reset: false);
        foreach (int end in (ReadOnlySpan<int>)[from, to])
        {
            streets[road]!.AddConnection(end, streets[end]!);
            streets[end]!.AddConnection(road, streets[road]!);
        }
        streets[road]!.Reset(streets);
        return road;
    }

    static Vector3 RandomPosition(Random random) => new(random.NextSingle() * GroundSize, 0, random.NextSingle() * GroundSize);
}
