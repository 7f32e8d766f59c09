/*
 * Builds the ground as three meshes, each from its own LandBuilder, so that WorldPage can give the
 * sea a separate material. Meadow and Sea both take their edge from Shore, so grass, beach and
 * water follow the same curve. Height keeps the layers apart: the meadow lies at 0, the roads
 * slightly above it, and the water below.
 */
namespace Corvane.Gallery;

/// <summary>Creates the ground of the world page. It consists of three meshes: the meadow with its beach, the sea, and the roads.</summary>
static class Land
{
    const int Reach = 32;
    const float WaterLevel = -.17f;

    /// <summary>Returns the position along x at which the meadow ends and the beach begins.</summary>
    static float Shore(float z) => 15.2f + .7f * MathF.Sin(-z * .55f);

    public static Mesh Meadow()
    {
        // The fixed seed gives each tile the same shade in every build.
        var tint = new Random(11);
        var land = new LandBuilder();
        for (int x = -Reach; x < 15; x++)
            for (int z = -Reach; z < Reach; z++)
            {
                // The colour alternates slightly in squares of two by two units.
                var green = Color.Lerp(Color.Hex(0x79AF46), Color.Hex(0x84B84F), ((x >> 1) + (z >> 1) & 1) * .5f);
                float left = x, right = x + 1, farRight = x + 1;
                // The last column ends at the curve instead of at 15. Shore stays between 14.5 and
                // 15.9, so these tiles always keep some width.
                if (x == 14)
                    (right, farRight) = (Shore(z), Shore(z + 1));
                land.Add(LandBuilder.Shade(green, .985f + .03f * tint.NextSingle()),
                    new(left, 0, z), new(left, 0, z + 1), new(farRight, 0, z + 1), new(right, 0, z));
            }
        for (int z = -Reach; z < Reach; z++)
        {
            // The sand falls by .32 over 1.3 units, so it passes the water level of -.17 about .69
            // from the shore. Sea starts at .7, where the sand is just under water.
            float near = Shore(z), far = Shore(z + 1);
            land.Add(Color.Hex(0xF3DDA2), new(near, 0, z), new(far, 0, z + 1), new(far + 1.3f, -.32f, z + 1), new(near + 1.3f, -.32f, z));
        }
        return land.Build("Meadow");
    }

    public static Mesh Sea()
    {
        var sea = new LandBuilder();
        for (float z = -Reach; z < Reach; z += .5f)
        {
            // The sea begins where the beach slopes down to the water level.
            float near = Shore(z) + .7f, far = Shore(z + .5f) + .7f;
            sea.Add(Color.Hex(0x4CBFDC),
                new(near, WaterLevel, z), new(far, WaterLevel, z + .5f), new(far + 2, WaterLevel, z + .5f), new(near + 2, WaterLevel, z));
            // Applies to the piece added just before, so it must directly follow that Add.
            sea.SetDistances(0, 0, 2, 2);
            sea.Add(Color.Hex(0x4CBFDC), new(near + 2, WaterLevel, z), new(far + 2, WaterLevel, z + .5f), new(48, WaterLevel, z + .5f), new(48, WaterLevel, z));
            sea.SetDistances(2, 2, 30, 30);
        }
        return sea.Build("Sea");
    }

    public static Mesh Roads()
    {
        var roads = new LandBuilder();
        // Each layer lies a little higher than the one before, so that border, surface and dashes
        // don't flicker in one plane.
        AddCross(roads, .15f, .012f, 0xE9DCC0);
        AddCross(roads, 0, .02f, 0xCDBFA9);
        for (int x = -21; x < 14; x += 2)
            if (x is < -2 or > 0)
                AddPlate(roads, new(x, 0), new(.7f, .09f), .026f, 0xFFF7E8);
        // The dashes at -1 and 1 are left out, because they would reach into the crossing, which
        // ends at z = .8.
        for (int z = -21; z < 24; z += 2)
            if (z is < -1 or > 1)
                AddPlate(roads, new(-1, z), new(.09f, .7f), .026f, 0xFFF7E8);
        return roads.Build("Roads");
    }

    static void AddCross(LandBuilder roads, float border, float height, int color)
    {
        AddPlate(roads, new(-9, 0), new(48 + 2 * border, 1.6f + 2 * border), height, color);
        AddPlate(roads, new(-1, 0), new(1.6f + 2 * border, 2 * Reach), height, color);
    }

    static void AddPlate(LandBuilder land, Vector2 center, Vector2 size, float height, int color)
    {
        Vector2 min = center - size / 2, max = center + size / 2;
        land.Add(Color.Hex(color), new(min.X, height, min.Y), new(min.X, height, max.Y), new(max.X, height, max.Y), new(max.X, height, min.Y));
    }
}
