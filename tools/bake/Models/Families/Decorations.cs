namespace Corvane.Bake.Models;

/// <summary>Builds decorations for gardens and meadows.</summary>
/// <remarks>The models stand on y = 0, with their middle at x = z = 0, and face +z. A farm cell is 1.65 units wide.</remarks>
static class Decorations
{
    /// <summary>Builds a square bed with six rows of flowers.</summary>
    public static void FlowerBed(this Kit kit)
    {
        const int rows = 6;
        const float gap = .44f, first = -(rows - 1) * gap / 2;
        kit.Box(3, .2f, 3, Palette.Stone, .06f);
        using (kit.At(0, .14f, 0)) kit.Box(2.66f, .1f, 2.66f, Palette.Soil, .02f);
        for (int x = 0; x < rows; x++)
            for (int z = 0; z < rows; z++)
                using (kit.At(first + x * gap + kit.Random(-.06f, .06f), .22f, first + z * gap + kit.Random(-.06f, .06f)))
                {
                    // Every second flower has leaves on the ground.
                    if ((x + z) % 2 == 0)
                        kit.Ball(.15f, .1f, .15f, Palette.Leaf, 0);
                    // The colours of the flowers form square rings around the middle of the bed.
                    int ring = Math.Max(Math.Abs(x * 2 - (rows - 1)), Math.Abs(z * 2 - (rows - 1))) / 2;
                    kit.Flower(ring);
                }
    }

    /// <summary>The heights in the pond: of the water, of the leaves that lie on it, and of the ducks and plants that stand out of it.</summary>
    const float PondWater = .05f, LilyLeaves = .06f, AbovePond = PondWater + .05f;

    /// <summary>Builds a pond with two ducks, reeds and water lilies.</summary>
    public static void DuckPond(this Kit kit)
    {
        PondBasin(kit);
        WaterLilies(kit);
        using (kit.At(-1.3f, AbovePond, -1.1f, scale: .7f)) kit.Reeds();
        using (kit.At(.35f, AbovePond, .3f, yaw: 30, scale: .8f)) Birds.SwimmingDuck(kit);
        using (kit.At(1.05f, AbovePond, .75f, yaw: 60, scale: .45f)) Birds.SwimmingDuck(kit);
    }

    /// <summary>Builds the water with a light edge, and a rim of twenty stones.</summary>
    static void PondBasin(Kit kit)
    {
        // The basin has one side for each stone.
        const int stones = 20;
        const float rimHeight = .16f, rimInside = 1.95f, rimMiddle = 2.12f, waterRadius = 1.9f;
        kit.Lathe([(2.35f, 0), (2.28f, rimHeight), (rimInside, rimHeight)], stones, Palette.Stone);
        kit.Lathe([(rimInside, rimHeight), (waterRadius, PondWater)], stones, 0xA5E6EE);
        kit.Lathe([(waterRadius, PondWater), (0, PondWater)], stones, Palette.Water);
        for (int i = 0; i < stones; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / stones);
            // The lower part of each stone is inside the rim.
            using (kit.At(cos * rimMiddle, .06f, sin * rimMiddle, yaw: -i * 360 / stones))
                kit.Box(.3f, kit.Random(.12f, .2f), .5f, ((Paint)Palette.StoneDark).Mix(Palette.Stone, kit.Random(.2f, 1)), .05f);
        }
    }

    /// <summary>Builds three round leaves. The first one has a pink blossom.</summary>
    static void WaterLilies(Kit kit)
    {
        const float blossomX = -.9f, blossomZ = .6f;
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(blossomX, blossomZ), (-1.2f, .1f), (.9f, -1)])
            using (kit.At(x, LilyLeaves, z)) kit.Lathe([(.28f, 0), (.26f, .03f), (0, .03f)], 8, Palette.Leaf);
        using (kit.At(blossomX, AbovePond, blossomZ)) kit.Lathe([(.04f, 0), (.14f, .12f), (0, .1f)], 6, Palette.Pink);
    }

    /// <summary>Builds a well with a bucket, below a tiled roof.</summary>
    public static void Well(this Kit kit)
    {
        const float innerRadius = .74f, water = .6f, postX = .88f, axle = 1.6f, ropeX = .1f, roof = 2.05f;
        // The stones have two alternating colours. Their profile leads up the outside, over the rim, and down to the water.
        kit.Lathe([(1, 0), (1, .3f), (1, .6f), (1.04f, .86f), (innerRadius, .88f), (innerRadius, water)], 12,
            ring => ring % 2 == 0 ? Palette.Stone : 0xB3A99B);
        kit.Lathe([(innerRadius, water), (0, water)], 12, Palette.Water);
        // The posts begin inside the wall, and end between the two sides of the roof.
        foreach (int side in Solids.Sides)
            using (kit.At(side * postX, .4f, 0)) kit.Box(.16f, 1.7f, .16f, Palette.Wood, .03f);
        // The axle sticks out at the right. The bucket hangs on its rope.
        kit.Limb(new(-postX, axle, 0), new(1.1f, axle, 0), .08f, .08f, Palette.WoodDark);
        kit.Beam(new(ropeX, axle, 0), new(ropeX, 1, 0), .03f, .03f, Palette.Ink);
        using (kit.At(ropeX, .72f, 0)) kit.Lathe([(.17f, 0), (.22f, .3f), (0, .28f)], 8, Palette.WoodLight);
        using (kit.At(0, roof, 0, yaw: 90))
            kit.Gable(halfWidth: .95f, rise: .65f, length: 2.5f, Palette.Terracotta, rows: 4, columns: 6, trim: Palette.White);
    }

    /// <summary>Builds an arch of leaves with berries at its front, between two wooden boxes.</summary>
    public static void BerryArch(this Kit kit)
    {
        // The leaves follow half an ellipse. The lowest ones rest on the wooden boxes.
        const int steps = 22;
        const float halfWidth = 1.05f, ends = .6f, rise = 1.3f;
        for (int i = 0; i < steps; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / (steps - 1));
            float x = cos * halfWidth, y = ends + sin * rise;
            // There are two rows of leaves, one behind the other.
            foreach (int side in Solids.Sides)
                using (kit.At(x, y, side * .28f))
                    kit.Ball(.27f, .25f, .25f, ((Paint)Palette.LeafDark).Mix(Palette.Leaf, kit.Random(0, 1)), lumps: .15f);
            // This is a berry. Every third one is white.
            using (kit.At(x * 1.04f, y + .08f, .52f)) kit.Ball(.08f, .08f, .08f, i % 3 == 0 ? Palette.White : 0xD9346A, smooth: true);
        }
        foreach (int side in Solids.Sides)
            using (kit.At(side * halfWidth, 0, 0)) kit.Box(.5f, .34f, .8f, Palette.WoodLight, .04f);
    }

    /// <summary>Builds a small windmill with sails in four colours, which <see cref="Mechanics.Sails"/> turns.</summary>
    public static void ToyWindmill(this Kit kit)
    {
        const float baseHeight = .14f;
        kit.Lathe([(.85f, 0), (.8f, baseHeight), (0, baseHeight)], 10, Palette.Stone);
        using (kit.At(0, baseHeight, 0))
        {
            const float wallTop = 1.25f;
            kit.Lathe([(.42f, 0), (.3f, wallTop)], 8, Palette.Cream);
            kit.Lathe([(.3f, wallTop), (.36f, 1.3f), (.24f, 1.6f), (0, 1.72f)], 8, Palette.Sky);
        }
        using (kit.At(0, baseHeight, .38f, pitch: -5)) kit.Door(.26f, .5f, Palette.Red, Palette.White);
        using (kit.Part("sails", 0, 1.45f, .42f))
        {
            kit.Ball(.08f, .08f, .07f, Palette.Wheat);
            ReadOnlySpan<int> paints = [Palette.Red, Palette.Wheat, Palette.Blue, Palette.Leaf];
            for (int sail = 0; sail < paints.Length; sail++)
                using (kit.At(0, 0, 0, roll: 15 + sail * 90))
                    kit.Extrude([new(-.03f, 0), new(.03f, 0), new(.3f, .72f), new(-.03f, .78f)], .04f, paints[sail]);
        }
        kit.Flowers(8, .8f);
    }
}
