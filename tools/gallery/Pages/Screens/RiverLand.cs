namespace Corvane.Gallery;

/// <summary>Draws ground for a page: meadow in cells, and a river with sand along it.</summary>
sealed class RiverLand
{
    const float Sand = .012f, Water = .028f, Way = .05f, Foam = .8f;

    readonly LandBuilder _land = new(), _water = new();
    float _level = Water;
    readonly Random _chance = new(7);

    /// <summary>As much of it as the screen shows.</summary>
    /// <param name="seen">Tells where a cell is seen.</param>
    /// <param name="fog">How much of the grass there lies below clouds, from 0 to 1.</param>
    public void AddMeadow(Func<float, float, Vector2> seen, Func<Vector2, float>? fog = null)
    {
        for (int x = -28; x < 28; x++)
            for (int y = -28; y < 28; y++)
                if (seen(x + .5f, y + .5f) is { X: > -80 and < 2000, Y: > -60 and < 1140 } middle)
                    AddGrass(x, y, fog?.Invoke(middle) ?? 0);
    }

    void AddGrass(int x, int y, float fog)
    {
        var green = Color.Hex((x + y & 1) == 0 ? 0x84B657 : 0x7CAE50);
        Square(LandBuilder.Shade(Color.Lerp(green, Color.Hex(0xC3D2EC), fog), .985f + .03f * _chance.NextSingle()), x, y, 1, 0);
    }

    /// <summary>One cell of the way to a goal.</summary>
    public void AddStep(Vector2 corner, float size, float light) =>
        Square(Color.Lerp(Color.Hex(0xEFE79A), Color.Hex(0xFFFDF0), light), corner.X + size * .08f, corner.Y + size * .08f, size * .84f, Way);

    /// <param name="middle">Points along its middle line.</param>
    /// <param name="half">Half its width at each of them.</param>
    /// <param name="shore">Width of the sand.</param>
    /// <param name="sand">Of what the water has left.</param>
    public void AddRiver(IReadOnlyList<Vector2> middle, IReadOnlyList<float> half, float shore, Color? sand = null)
    {
        for (int i = 0; i + 1 < middle.Count; i++)
        {
            Vector2 from = Side(middle, i), to = Side(middle, i + 1);
            float wide = half[i], wideNext = half[i + 1];
            Strip(_land, sand ?? Color.Hex(0xF0DAA2), Sand, middle[i] - from * (wide + shore), middle[i] + from * (wide + shore), middle[i + 1] - to * (wideNext + shore), middle[i + 1] + to * (wideNext + shore));
            foreach (int side in (int[])[-1, 1])
                Strip(_water, Color.Hex(0x4FC0DD), _level, middle[i] + from * (side * (wide - Foam)), middle[i] + from * (side * wide), middle[i + 1] + to * (side * (wideNext - Foam)), middle[i + 1] + to * (side * wideNext), Foam);
            Strip(_water, Color.Hex(0x4FC0DD), _level, middle[i] - from * (wide - Foam), middle[i] + from * (wide - Foam), middle[i + 1] - to * (wideNext - Foam), middle[i + 1] + to * (wideNext - Foam), Foam, Foam);
        }
        // The next one lies a hair above it, where they meet.
        _level += .002f;
    }

    static Vector2 Side(IReadOnlyList<Vector2> middle, int at)
    {
        var along = Vector2.Normalize(middle[Math.Min(at + 1, middle.Count - 1)] - middle[Math.Max(at - 1, 0)]);
        return new(-along.Y, along.X);
    }

    /// <summary>Where rivers meet, it hides the foam of the others along this one's middle.</summary>
    public void AddCalm(IReadOnlyList<Vector2> middle, IReadOnlyList<float> half)
    {
        const float edge = .3f;
        for (int i = 0; i + 1 < middle.Count; i++)
        {
            Vector2 from = Side(middle, i) * (half[i] - edge), to = Side(middle, i + 1) * (half[i + 1] - edge);
            Strip(_water, Color.Hex(0x4FC0DD), _level, middle[i] - from, middle[i] + from, middle[i + 1] - to, middle[i + 1] + to, Foam, Foam);
        }
        _level += .002f;
    }

    /// <summary>Open water where rivers meet.</summary>
    public void AddPool(Vector2 middle, float radius)
    {
        const int sides = 20;
        for (int i = 0; i < sides; i++)
        {
            Vector2 from = At(i), to = At(i + 1);
            Strip(_water, Color.Hex(0x4FC0DD), _level, middle, from, middle, to, Foam, Foam);
        }
        Vector2 At(int side) => middle + new Vector2(MathF.Cos(side * MathF.Tau / sides), MathF.Sin(side * MathF.Tau / sides)) * radius;
    }

    public void Build(SceneObject world, Component owner)
    {
        world.AddChild(new MeshRenderer { Mesh = owner.Own(_land.Build("Upriver")), Material = new Material(Shader.Model), CastsShadow = false });
        world.AddChild(new MeshRenderer { Mesh = owner.Own(_water.Build("River")), Material = owner.Own(LandPage.CreateWater()), CastsShadow = false });
    }

    /// <summary>A smooth line through the points, with many more of them.</summary>
    public static List<Vector3> Smooth(IReadOnlyList<Vector3> points, int steps = 8)
    {
        var line = new List<Vector3>();
        for (int i = 0; i + 1 < points.Count; i++)
        {
            Vector3 before = points[Math.Max(i - 1, 0)], from = points[i], to = points[i + 1], after = points[Math.Min(i + 2, points.Count - 1)];
            for (int step = 0; step < steps; step++)
            {
                float t = step / (float)steps;
                line.Add(.5f * (2 * from + (to - before) * t + (2 * before - 5 * from + 4 * to - after) * (t * t) + (3 * from - before - 3 * to + after) * (t * t * t)));
            }
        }
        line.Add(points[^1]);
        return line;
    }

    void Square(Color color, float x, float y, float size, float height) =>
        Strip(_land, color, height, new(x, y), new(x + size, y), new(x, y + size), new(x + size, y + size));

    /// <summary>In whatever order the corners come, the face looks up.</summary>
    /// <param name="fromShore">How far the side of the a's is from the shore.</param>
    static void Strip(LandBuilder land, Color color, float height, Vector2 a, Vector2 b, Vector2 aNext, Vector2 bNext, float fromShore = 0, float otherFromShore = 0)
    {
        Vector3 At(Vector2 cell) => new(cell.X, height, -cell.Y);
        bool isTurned = Vector3.Cross(At(b) - At(a), At(bNext) - At(a)).Y < 0;
        if (isTurned)
            land.Add(color, At(a), At(aNext), At(bNext), At(b));
        else
            land.Add(color, At(a), At(b), At(bNext), At(aNext));
        land.SetDistances(fromShore, isTurned ? fromShore : otherFromShore, otherFromShore, isTurned ? otherFromShore : fromShore);
    }
}
