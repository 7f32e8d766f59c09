namespace Corvane.Bake.Models;

/// <summary>Builds the farm's tower mills.</summary>
/// <remarks>They stand on y = 0 and face +z. A farm cell is 1.65 units wide.</remarks>
static class Mills
{
    /// <summary>Builds a tower mill. Its sails are a part that can turn.</summary>
    /// <param name="cap">The colour of the roof.</param>
    /// <param name="door">The colour of the door.</param>
    /// <param name="height">The height of the tower without the roof.</param>
    public static void Mill(this Kit kit, Paint cap, Paint door, float height = 3.4f)
    {
        Tower(kit, height);
        using (kit.At(0, height, 0))
            kit.Lathe([(1.2f, -.06f), (1.4f, 0), (1.3f, .3f), (1, .75f), (.5f, 1.15f), (0, 1.3f)], 10, ring => cap * (1 + ring * .03f));
        // The tower becomes narrower towards the top, so its door and windows lean back.
        const float lean = -4;
        using (kit.At(0, .34f, 1.44f, pitch: lean)) kit.Door(.72f, 1.2f, door, Palette.White);
        using (kit.At(0, height * .62f, 1.24f, pitch: lean)) kit.Window(.4f, .45f, Palette.White, flowers: true);
        using (kit.At(1.25f, height * .35f, .4f, yaw: 72, pitch: lean)) kit.Window(.4f, .45f, Palette.White);
        // The game shows this part only when the mill is finished.
        using (kit.Part("parts", 0, 0, 0))
        {
            using (kit.At(1.35f, 0, 1.35f)) kit.Sack(.42f);
            using (kit.At(1.85f, 0, .7f)) kit.Sack(.38f, 0xD9B680);
        }

        float axle = height + .15f;
        using (kit.At(0, axle, 1.15f)) kit.Limb(new(0, 0, -.4f), new(0, 0, .28f), .13f, .11f, Palette.WoodDark);
        using (kit.Part("sails", 0, axle, 1.5f))
        {
            kit.Ball(.16f, .16f, .12f, Palette.Wheat);
            for (int sail = 0; sail < 4; sail++)
                using (kit.At(0, 0, 0, roll: 20 + sail * 90)) Sail(kit);
        }
    }

    /// <summary>Builds a round tower of plaster on a wider stone base.</summary>
    static void Tower(Kit kit, float height) =>
        kit.Lathe([(2, 0), (1.95f, .3f), (1.62f, .36f), (1.55f, .36f), (1.42f, height * .35f), (1.28f, height * .68f), (1.12f, height)], 10,
            ring => ring < 3 ? Palette.Stone : ring % 2 == 0 ? 0xF3DDB8 : Palette.Cream);

    /// <summary>Builds a sail that points upwards: a white cloth to the right of a beam, with a grid of laths.</summary>
    static void Sail(Kit kit)
    {
        const float width = .55f, bottom = .5f;
        kit.Beam(new(0, 0, 0), new(0, 2.3f, 0), .1f, .1f, Palette.Wood);
        using (kit.At(.28f, bottom, 0)) kit.Box(.5f, 1.72f, .03f, Palette.White, 0);
        if (kit.IsFar)
            return;
        for (int lath = 0; lath < 5; lath++)
        {
            float height = .55f + lath * .4f;
            kit.Beam(new(0, height, .03f), new(width, height, .03f), .04f, .04f, Palette.WoodLight);
        }
        kit.Beam(new(.53f, bottom, .03f), new(.53f, 2.2f, .03f), .05f, .04f, Palette.WoodLight);
    }
}
