namespace Corvane.Gallery;

/// <summary>Land upriver, with clouds over all that nobody has seen yet.</summary>
public abstract class UpriverPage(float height = 11) : TravelPage(height)
{
    const float Edge = 120;

    static readonly Shader Mist = new("Mist", """
        #pragma light on
        #pragma blend alpha
        #pragma depth on

        vec4 Paint(Point p)
        {
            return p.color * 0.66;
        }
        """);

    /// <summary>Round places that have been explored: their middle and how far one sees.</summary>
    protected virtual IReadOnlyList<(float X, float Y, float Radius)> Explored { get; } = [(500, 900, 700), (1100, 600, 400)];

    /// <summary>The middle line of the river with half its width in cells.</summary>
    protected virtual IReadOnlyList<Vector3> River { get; } = [new(-260, 800, 1.35f), new(760, 690, 1.2f), new(1150, 440, 1.2f), new(2200, 60, 1.3f)];

    /// <param name="ways">From where to where the player is led.</param>
    protected void AddLand(params ReadOnlySpan<(Vector2 From, Vector2 To)> ways)
    {
        var land = new RiverLand();
        land.AddMeadow((x, y) => Seen(x, y), middle => Math.Clamp(Depth(middle) / 100, 0, 1));
        var river = RiverLand.Smooth(River);
        land.AddRiver([.. river.Select(point => Cell(point.X, point.Y))], [.. river.Select(point => point.Z)], .45f);
        foreach (var (from, to) in ways)
            AddWay(land, Cell(from.X, from.Y), Cell(to.X, to.Y));
        land.Build(World, this);
    }

    /// <summary>Land for what lies behind windows.</summary>
    protected async Task AddCamp()
    {
        AddLand();
        await AddThings(("beaconLit", 800, 345, 1, -20), ("camp", 330, 915, 1, -20), ("oak1", 1370, 950, 1, 0));
        await AddClouds();
    }

    protected Task AddThings(params IReadOnlyList<(string Model, float X, float Y, float Size, float Turn)> things) =>
        Task.WhenAll(things.Select(thing => Stand(thing.Model, thing.X, thing.Y, thing.Size, thing.Turn)));

    protected async Task AddClouds()
    {
        const float step = 1.35f;
        var mist = Own(new Material(Mist));
        var chance = new Random(3);
        for (float x = -20; x < 20; x += step)
            for (float y = -20; y < 20; y += step)
            {
                var cell = new Vector2(x + chance.NextSingle() * .7f, y + chance.NextSingle() * .7f);
                float size = .85f + chance.NextSingle() * .4f, turn = chance.NextSingle() * 360;
                int kind = 1 + chance.Next(3);
                var at = Seen(cell);
                float depth = Depth(at);
                if (at.X is < -200 or > 2120 || at.Y is < -60 or > 1330 || depth < 10)
                    continue;
                bool isMist = depth < Edge;
                var cloud = await Stand($"cloudCover{kind}", at.X, at.Y, isMist ? size * .6f : size, turn, movement: "");
                if (!isMist)
                    continue;
                foreach (var part in cloud.AllBelow<MeshRenderer>())
                    (part.Material, part.CastsShadow) = (mist, false);
            }
    }

    /// <summary>How far a place lies below the clouds, in units of the screen. Negative where one can see.</summary>
    float Depth(Vector2 at) => Explored.Min(place => (at - new Vector2(place.X, place.Y)) is var way ? new Vector2(way.X, way.Y * 1.6f).Length() - place.Radius : 0);

    /// <summary>In steps of one cell, brighter towards the goal.</summary>
    static void AddWay(RiverLand land, Vector2 from, Vector2 to)
    {
        const float step = .5f;
        (from, to) = (Round(from), Round(to));
        var corners = new List<Vector2> { from };
        while (from != to && corners.Count < 60)
        {
            var rest = to - from;
            from += MathF.Abs(rest.X) > MathF.Abs(rest.Y) ? new Vector2(MathF.Sign(rest.X) * step, 0) : new(0, MathF.Sign(rest.Y) * step);
            corners.Add(from);
        }
        for (int i = 0; i < corners.Count; i++)
            land.AddStep(corners[i], step, i / (float)corners.Count);
        static Vector2 Round(Vector2 cell) => new(MathF.Floor(cell.X / step) * step, MathF.Floor(cell.Y / step) * step);
    }
}
