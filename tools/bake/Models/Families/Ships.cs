namespace Corvane.Bake.Models;

/// <summary>Builds trading ships, and the crates and pallets on which they carry goods.</summary>
/// <remarks>
/// The water around a ship is at y = 0, and its bow points towards +z. Crates and pallets stand on y = 0. A farm cell is 1.65 units wide.
/// </remarks>
static class Ships
{
    /// <summary>The height of the mast's top, and the z position of the mast.</summary>
    const float MastTop = 3.45f, MastZ = .25f;

    /// <summary>The width and depth of the crates and pallets.</summary>
    public const float CargoSize = .42f;

    /// <summary>Builds a trading ship.</summary>
    /// <param name="hull">The colour of the upper part of the hull.</param>
    /// <param name="stripes">The colour of every second stripe of the sails. The others are white.</param>
    public static void Ship(this Kit kit, Paint hull, Paint stripes, Paint flag)
    {
        kit.ShipHull(hull);
        using (kit.At(0, ShipHulls.Deck, -1.15f)) Cabin(kit);
        Masts();
        Sail(kit, low: 1.2f, high: 2.35f, lowHalfWidth: 1.05f, highHalfWidth: .85f, stripes);
        Sail(kit, low: 2.5f, high: 3.15f, lowHalfWidth: .72f, highHalfWidth: .55f, stripes);
        Jib(kit);
        Flag();
        using (kit.Part("cargo", 0, ShipHulls.Deck, 0)) Cargo(kit);

        // The second mast is the short one that points forwards from the bow.
        void Masts()
        {
            kit.Limb(new(0, .5f, MastZ), new(0, MastTop, MastZ), .075f, .05f, Palette.Wood);
            kit.Limb(new(0, 1.25f, 1.5f), new(0, 1.75f, 2.55f), .055f, .035f, Palette.Wood, 7);
        }

        void Flag() => kit.Surface(OnFlag, 6, 1, (_, _) => flag, inside: new(-5, 3, 0), twoSided: true);
    }

    /// <summary>Returns a point on the flag. It waves, and becomes narrower towards its end.</summary>
    /// <param name="along">The position from the mast (0) to the end (1).</param>
    /// <param name="up">The position from the lower edge (0) to the upper one (1).</param>
    static Vector3 OnFlag(float along, float up)
    {
        float wave = .07f * MathF.Sin(along * 5), narrowing = .12f * along * (up - .5f) * 2;
        return new(wave, MastTop + .3f * up - narrowing, .22f - .62f * along);
    }

    /// <summary>Builds an open crate for goods on the deck of a ship.</summary>
    public static void DeckCrate(Kit kit)
    {
        const float wall = .05f, height = .26f, wallMiddle = (CargoSize - wall) / 2;
        kit.Box(CargoSize, .04f, CargoSize, Palette.WoodDark);
        foreach (int side in Solids.Sides)
        {
            using (kit.At(side * wallMiddle, 0, 0)) kit.Box(wall, height, CargoSize, Palette.WoodLight, .01f);
            using (kit.At(0, 0, side * wallMiddle)) kit.Box(CargoSize, height, wall, Palette.WoodLight, .01f);
        }
    }

    /// <summary>Builds a pallet for goods that a ship has brought.</summary>
    public static void DeckPallet(Kit kit)
    {
        const float beamHeight = .05f;
        for (int i = -1; i <= 1; i++)
        {
            using (kit.At(0, 0, i * .16f)) kit.Box(CargoSize, beamHeight, .06f, Palette.WoodDark);
            using (kit.At(i * .145f, beamHeight, 0)) kit.Box(.12f, .03f, CargoSize, Palette.WoodLight);
        }
    }

    /// <summary>Builds a cabin with a door at the front, and a round window on the side at +x.</summary>
    static void Cabin(Kit kit)
    {
        const float width = .9f, height = .74f, depth = .8f;
        kit.Box(width, height, depth, Palette.Cream);
        using (kit.At(0, height, 0)) kit.Box(1.08f, .12f, .98f, Palette.Terracotta);
        RoundWindow();
        Door();

        void RoundWindow()
        {
            using (kit.At(width / 2, .5f, 0, roll: -90))
                kit.Lathe([(.17f, 0), (.17f, .04f), (.11f, .05f), (0, .045f)], 10, ring => ring < 2 ? Palette.Wheat : Palette.Glass);
        }

        void Door()
        {
            using (kit.At(0, .05f, depth / 2)) kit.Box(.32f, .56f, .04f, Palette.Teal, .02f);
        }
    }

    /// <summary>Builds a striped sail in front of the mast, which the wind curves forwards, and the poles along its upper and lower edge.</summary>
    static void Sail(Kit kit, float low, float high, float lowHalfWidth, float highHalfWidth, Paint stripes)
    {
        const int count = 5, columns = 2;
        int start = kit.Soup.Positions.Count;
        for (int stripe = 0; stripe < count; stripe++)
            kit.Surface((u, v) => OnSail((stripe + u) / count, v), columns, 7,
                (_, _) => stripe % 2 == 0 ? stripes : Palette.White, new(0, (low + high) / 2, -3), twoSided: true);
        kit.Soup.Smooth(start, 60);
        Pole(high, highHalfWidth + .08f, .045f);
        Pole(low, lowHalfWidth + .08f, .04f);

        // Both positions are between 0 and 1: from the left edge to the right one, and from the lower edge to the upper one.
        Vector3 OnSail(float across, float up)
        {
            float halfWidth = lowHalfWidth + (highHalfWidth - lowHalfWidth) * up, belly = MathF.Sin(across * MathF.PI);
            return new(
                (across - .5f) * 2 * halfWidth,
                low + (high - low) * up + .06f * belly * (1 - up),
                .33f + .42f * belly * MathF.Sin((up * .85f + .12f) * MathF.PI));
        }

        void Pole(float y, float halfLength, float radius) =>
            kit.Limb(new(-halfLength, y, .31f), new(halfLength, y, .31f), radius, radius, Palette.WoodDark, 6);
    }

    /// <summary>Builds the triangular sail at the bow. It hangs on a rope, in front of the other sails.</summary>
    static void Jib(Kit kit)
    {
        Vector3 bow = new(0, 1.72f, 2.5f), back = new(0, 1.35f, .95f), top = new(0, 2.86f, .88f);
        kit.Limb(bow, new(0, 3.3f, MastZ), .015f, .015f, Palette.WoodDark, 4);
        kit.Surface((u, v) =>
        {
            var flat = Vector3.Lerp(Vector3.Lerp(bow, back, u), top, v);
            float belly = .22f * MathF.Sin(u * MathF.PI) * MathF.Sin(v * MathF.PI);
            return flat + new Vector3(belly, 0, 0);
        }, 6, 6, (_, _) => Palette.Cream, new(-5, 1.5f, 1), 60, twoSided: true);
    }

    /// <summary>Builds two crates and a barrel on the deck.</summary>
    static void Cargo(Kit kit)
    {
        const float crateSize = .36f;
        using (kit.At(.3f, 0, -.35f, yaw: 10)) kit.Crate(crateSize);
        using (kit.At(-.25f, 0, -.3f, yaw: 30)) kit.Crate(crateSize);
        using (kit.At(.32f, 0, .85f)) kit.Barrel(.19f);
    }
}
