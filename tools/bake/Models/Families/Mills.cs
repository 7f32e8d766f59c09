namespace Corvane.Bake.Models;

/// <summary>Builds the farm's tower mills.</summary>
/// <remarks>They stand on y = 0 and face +z. A farm cell is 1.65 units wide.</remarks>
static class Mills
{
    /// <summary>The number of sides of the tower and its roof.</summary>
    const int Sides = 10;

    /// <summary>Builds a tower mill. Its sails are a part that can turn.</summary>
    /// <param name="cap">The colour of the roof.</param>
    /// <param name="door">The colour of the door.</param>
    /// <param name="height">The height of the tower without the roof.</param>
    public static void Mill(this Kit kit, Paint cap, Paint door, float height = 3.4f)
    {
        Tower(kit, height);
        using (kit.At(0, height, 0)) Roof(kit, cap);
        DoorAndWindows(kit, door, height);
        // The game shows this part only when the mill is finished.
        using (kit.Part("parts", 0, 0, 0))
        {
            using (kit.At(1.35f, 0, 1.35f)) kit.Sack(.42f);
            using (kit.At(1.85f, 0, .7f)) kit.Sack(.38f, 0xD9B680);
        }
        Sails(kit, axle: height + .15f);
    }

    /// <summary>Builds a round tower of plaster on a wider stone base. It becomes narrower towards the top.</summary>
    static void Tower(Kit kit, float height)
    {
        const float baseHeight = .36f, baseRadius = 1.55f;
        kit.Lathe([(2, 0), (1.95f, .3f), (1.62f, baseHeight), (baseRadius, baseHeight)], Sides, Palette.Stone);
        // The plaster has three rings in two alternating colours.
        kit.Lathe([(baseRadius, baseHeight), (1.42f, height * .35f), (1.28f, height * .68f), (1.12f, height)], Sides,
            ring => ring % 2 == 0 ? Palette.Cream : 0xF3DDB8);
    }

    /// <summary>Builds the roof, which is slightly wider than the tower and becomes lighter towards its tip.</summary>
    static void Roof(Kit kit, Paint paint) =>
        kit.Lathe([(1.2f, -.06f), (1.4f, 0), (1.3f, .3f), (1, .75f), (.5f, 1.15f), (0, 1.3f)], Sides, ring => paint * (1 + ring * .03f));

    static void DoorAndWindows(Kit kit, Paint door, float height)
    {
        // The tower becomes narrower towards the top. So its door and windows lean back, and the higher ones are nearer to its middle.
        const float lean = -4;
        using (kit.At(0, .34f, 1.44f, pitch: lean)) kit.Door(.72f, 1.2f, door, Palette.White);
        using (kit.At(0, height * .62f, 1.24f, pitch: lean)) kit.Window(.4f, .45f, Palette.White, flowers: true);
        // The tower has ten sides. This window is on the second one to the right of the door.
        using (kit.At(1.25f, height * .35f, .4f, yaw: 72, pitch: lean)) kit.Window(.4f, .45f, Palette.White);
    }

    /// <summary>Builds the four sails, and the axle that connects them with the tower.</summary>
    /// <param name="axle">The height of the axle.</param>
    static void Sails(Kit kit, float axle)
    {
        using (kit.At(0, axle, 1.15f)) kit.Limb(new(0, 0, -.4f), new(0, 0, .28f), .13f, .11f, Palette.WoodDark);
        using (kit.Part("sails", 0, axle, 1.5f))
        {
            kit.Ball(.16f, .16f, .12f, Palette.Wheat);
            for (int sail = 0; sail < 4; sail++)
                using (kit.At(0, 0, 0, roll: 20 + sail * 90)) Sail(kit);
        }
    }

    /// <summary>Builds a sail that points upwards: a white cloth to the right of a beam, with a grid of laths.</summary>
    static void Sail(Kit kit)
    {
        const float clothWidth = .5f, clothHeight = 1.72f, bottom = .5f, left = .03f, right = left + clothWidth;
        kit.Beam(new(0, 0, 0), new(0, 2.3f, 0), .1f, .1f, Palette.Wood);
        using (kit.At(left + clothWidth / 2, bottom, 0)) kit.Box(clothWidth, clothHeight, .03f, Palette.White, 0);
        if (kit.IsFar)
            return;
        // The laths are in front of the cloth: five lead from the beam across it, and one runs along its right edge.
        const float front = .03f, lathLength = clothWidth + .05f;
        for (int lath = 0; lath < 5; lath++)
        {
            float height = bottom + .05f + lath * .4f;
            kit.Beam(new(0, height, front), new(lathLength, height, front), .04f, .04f, Palette.WoodLight);
        }
        kit.Beam(new(right, bottom, front), new(right, bottom + clothHeight - .02f, front), .05f, .04f, Palette.WoodLight);
    }
}
