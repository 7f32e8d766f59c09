namespace Corvane.Gallery;

/// <summary>The town's shore after the river has dropped: mud, stranded boats, and the gate that nobody knew of.</summary>
/// <param name="middle">The cell in the middle of the screen.</param>
/// <param name="height">Of the land on the screen, in cells.</param>
public abstract class LowRiverPage(Vector2 middle, float height) : TravelPage(height, middle)
{
    const float Foam = .037f, Wet = .039f, Mud = .041f, Puddle = .046f;

    /// <summary>In cells of the farm, as people and things stand around the gate.</summary>
    static readonly (string Model, float X, float Y, float Size, float Turn)[] Things =
    [
        ("boat", -10.2f, 12.5f, 1, 40), ("boat", -12.9f, 11.9f, 1, 15), ("rock1", -3.9f, 11.5f, .7f, 0), ("rock2", -9.2f, 10.9f, .8f, 40), ("reeds1", -9.8f, 10.6f, .9f, 0), ("reeds2", -3.2f, 10.6f, .9f, 0),
        ("reeds1", -.8f, 10.8f, .8f, 30), ("lanternPost", -3.4f, 9.1f, .9f, 0), ("oldWell", -11.4f, 6.9f, .8f, 0), ("woodenBench", -8.2f, 8.5f, 1, 180),
    ];

    /// <summary>Where it stands, as seen on the screen.</summary>
    protected Vector2 GateFoot => Seen(Gate);

    static Vector2 Gate => new(-6.4f, 10.6f);

    /// <param name="gate">The model of the gate.</param>
    /// <param name="people">Who stands where, and which way they look.</param>
    protected async Task AddShore(string gate, params IReadOnlyList<(string Model, float X, float Y, float Turn, string Movement)> people)
    {
        var town = await LandPage.Look(0, 0, 1, 0, 0, ("ted", ""));
        // This page has its own.
        town.Object.GetBelow<Camera>(inactive: true)!.Object.Active = false;
        World.AddChild(town);
        AddMud();
        await Stand(gate, Gate, 1.15f, 0, .04f, "");
        foreach (var (model, x, y, size, turn) in Things)
            await Stand(model, new Vector2(x, y), size, turn, .04f, "");
        foreach (var (model, x, y, turn, movement) in people)
            await Stand(model, new Vector2(x, y), 1.1f, turn, .04f, movement);
    }

    /// <summary>The water has left the bank and a good piece of its bed.</summary>
    void AddMud()
    {
        const float from = -30, to = 8, step = .4f;
        var land = new LandBuilder();
        var chance = new Random(5);
        for (float x = from; x < to; x += step)
        {
            Strip(land, Color.Hex(0xE9F7F6), Foam, x, x + step, 9.6f, Edge(x) + .42f, Edge(x + step) + .42f);
            Strip(land, Color.Hex(0x9C7C58), Wet, x, x + step, 9.6f, Edge(x) + .24f, Edge(x + step) + .24f);
            Strip(land, LandBuilder.Shade(Color.Hex(0xC2A077), .98f + .04f * chance.NextSingle()), Mud, x, x + step, 9.55f + .12f * MathF.Sin(x * 1.3f), Edge(x) - .35f, Edge(x + step) - .35f);
        }
        foreach (var (x, y, wide) in ((float, float, float)[])[(-7.9f, 12.4f, .8f), (-4.6f, 12.9f, .55f), (-11.5f, 11.4f, .6f), (-2.7f, 11.5f, .45f), (-.4f, 12.2f, .7f), (-12.8f, 12.6f, .8f)])
            for (int i = 0; i < 14; i++)
            {
                Vector3 At(int side, float size)
                {
                    var (sin, cos) = MathF.SinCos(side * MathF.Tau / 14);
                    return new(x + cos * wide * size, Puddle + (size > 1 ? -.002f : 0), -(y + sin * wide * .62f * size));
                }
                land.Add(Color.Hex(0x9C7C58), At(0, 0) with { Y = Puddle - .002f }, At(i, 1.2f), At(i + 1, 1.2f), At(i + 1, 1.2f));
                land.Add(Color.Hex(0x62C6DC), At(0, 0), At(i, 1), At(i + 1, 1), At(i + 1, 1));
            }
        World.AddChild(new MeshRenderer { Mesh = Own(land.Build("Mud")), Material = new Material(Shader.Model), CastsShadow = false });
        static float Edge(float x) => 13.3f + .28f * MathF.Sin(x * .9f) + .14f * MathF.Sin(x * 2.3f);
    }

    static void Strip(LandBuilder land, Color color, float height, float left, float right, float near, float far, float farNext) =>
        land.Add(color, new(left, height, -far), new(left, height, -near), new(right, height, -near), new(right, height, -farNext));
}
