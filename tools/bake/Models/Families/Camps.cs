namespace Corvane.Bake.Models;

/// <summary>Builds a camp on an expedition, before and after it is set up.</summary>
/// <remarks>Both models stand on y = 0 and face +z. A farm cell is 1.65 units wide.</remarks>
static class Camps
{
    const int TentRed = 0xE2574C;

    /// <summary>Builds the site of <see cref="Camp"/> or <see cref="ExpeditionStalls.LostProperty"/> before it is set up, with a rolled-up tent.</summary>
    public static void CampSite(this Kit kit)
    {
        const float ground = .03f;
        kit.TroddenGround(1.62f, 1.45f, .035f, .04f);
        using (kit.At(-.5f, ground, -.4f, yaw: 20))
        {
            TentPlot(kit);
            RolledTent(kit);
            TentPoles(kit);
        }
        using (kit.At(1.1f, ground, .55f))
        {
            FireStones(kit);
            Firewood(kit);
        }
    }

    /// <summary>Builds a camp with a tent, and a kettle over a fire.</summary>
    public static void Camp(this Kit kit)
    {
        using (kit.At(-.5f, 0, -.4f, yaw: 20)) Tent(kit);
        using (kit.At(1.1f, 0, .55f))
        {
            FireStones(kit);
            Flames(kit);
            Kettle(kit);
        }
    }

    /// <summary>Builds a low round patch of bare earth, on which people walk a lot.</summary>
    /// <param name="radius">The radius at the ground.</param>
    /// <param name="topRadius">The radius of the almost flat top.</param>
    /// <param name="edge">The height at the edge of the top.</param>
    /// <param name="middle">The height in the middle.</param>
    public static void TroddenGround(this Kit kit, float radius, float topRadius, float edge = .03f, float middle = .035f, int facets = 11) =>
        kit.Lathe([(radius, 0), (topRadius, edge), (0, middle)], facets, 0xD9B884);

    /// <summary>Builds four pegs with cords between them. They mark the place of the tent.</summary>
    static void TentPlot(Kit kit)
    {
        const float halfWidth = .95f, halfDepth = .97f, cordHeight = .24f;
        foreach (int x in Solids.Sides)
            foreach (int z in Solids.Sides)
                kit.Beam(new(x * .92f, 0, z * .95f), new(x * .98f, .34f, z), .08f, .08f, Palette.Red);
        foreach (int side in Solids.Sides)
        {
            Cord(new(-halfWidth, cordHeight, side * halfDepth), new(halfWidth, cordHeight, side * halfDepth));
            Cord(new(side * halfWidth, cordHeight, -halfDepth), new(side * halfWidth, cordHeight, halfDepth));
        }

        void Cord(Vector3 from, Vector3 to) => kit.Beam(from, to, .03f, .03f, Palette.White);
    }

    static void RolledTent(Kit kit)
    {
        const float stripe = .25f, radius = .23f;
        using (kit.At(-.62f, .22f, .1f, yaw: 12, roll: -90))
            for (int i = 0; i < 5; i++)
                using (kit.At(0, i * stripe, 0))
                    kit.Lathe([(0, 0), (radius, 0), (radius, stripe), (0, stripe)], 9, i % 2 == 0 ? TentRed : Palette.White);
    }

    static void TentPoles(Kit kit)
    {
        for (int i = 0; i < 3; i++)
        {
            float height = .05f + i % 2 * .05f;
            kit.Limb(new(-.7f + i * .05f, height, -.55f + i * .12f), new(.75f, height, -.4f + i * .1f), .04f, .04f, Palette.Wood, 5);
        }
    }

    /// <summary>Builds a striped tent whose ridge runs along z.</summary>
    static void Tent(Kit kit)
    {
        const float halfWidth = .95f, ridge = 1.35f, stripe = .4f;
        for (int i = 0; i < 5; i++)
            using (kit.At(0, 0, -.8f + i * stripe))
                foreach (int side in Solids.Sides)
                    kit.Sheet(i % 2 == 0 ? TentRed : Palette.White,
                        new(side * halfWidth, 0, -stripe / 2), new(side * halfWidth, 0, stripe / 2), new(0, ridge, stripe / 2), new(0, ridge, -stripe / 2));
        // The triangle at the back closes the tent. The dark one at the front is its entrance.
        using (kit.At(0, 0, -.95f)) kit.Extrude([new(-.9f, 0), new(.9f, 0), new(0, 1.3f)], .04f, 0xF3DDB2);
        using (kit.At(0, 0, .7f)) kit.Extrude([new(-.8f, 0), new(.8f, 0), new(0, 1.2f)], .04f, 0x8A4A3A);
        kit.Limb(new(0, 0, 1.02f), new(0, 1.42f, 1.02f), .04f, .04f, Palette.Wood, 6);
    }

    /// <summary>Builds a ring of stones around a fire.</summary>
    static void FireStones(Kit kit)
    {
        const float radius = .38f;
        for (int i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos(i * .9f);
            using (kit.At(cos * radius, 0, sin * radius)) kit.Ball(.13f, .1f, .13f, Palette.StoneDark, lumps: .2f);
        }
    }

    static void Firewood(Kit kit)
    {
        for (int i = 0; i < 3; i++)
            using (kit.At(0, .06f, 0, yaw: i * 60)) kit.Limb(new(-.24f, 0, 0), new(.24f, .06f, 0), .05f, .05f, Palette.Wood, 5);
    }

    static void Flames(Kit kit)
    {
        using (kit.At(0, .2f, 0)) kit.Ball(.17f, .26f, .17f, 0xFF9D3C, lumps: .15f);
        using (kit.At(.02f, .2f, .08f)) kit.Ball(.1f, .17f, .1f, 0xFFE28A, lumps: .1f);
    }

    /// <summary>Builds a kettle that hangs between two leaning sticks.</summary>
    static void Kettle(Kit kit)
    {
        foreach (int side in Solids.Sides) kit.Limb(new(side * .5f, 0, 0), new(side * .08f, .95f, 0), .03f, .03f, Palette.Wood, 5);
        using (kit.At(0, .5f, 0)) kit.Lathe([(.12f, 0), (.19f, .08f), (.15f, .22f), (0, .26f)], 8, 0x3E8E86);
    }
}
