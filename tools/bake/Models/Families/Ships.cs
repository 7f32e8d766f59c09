namespace Corvane.Bake.Models;

/// <summary>Builds trading ships, and the crates and pallets on which they carry goods.</summary>
/// <remarks>
/// The water around a ship is at y = 0, and its bow points towards +z. Crates and pallets stand on y = 0. A farm cell is 1.65 units wide.
/// </remarks>
static class Ships
{
    /// <summary>The width and depth of the crates and pallets.</summary>
    public const float CargoSize = .42f;

    /// <summary>Builds a trading ship.</summary>
    /// <param name="hull">The colour of the upper part of the hull.</param>
    /// <param name="stripes">The colour of every second stripe of the sails. The others are white.</param>
    public static void Ship(this Kit kit, Paint hull, Paint stripes, Paint flag)
    {
        kit.ShipHull(hull);
        using (kit.At(0, ShipHulls.Deck, -1.15f)) Cabin(kit);
        kit.ShipRig(stripes, flag);
        using (kit.Part("cargo", 0, ShipHulls.Deck, 0)) Cargo(kit);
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

    /// <summary>Builds two crates and a barrel on the deck.</summary>
    static void Cargo(Kit kit)
    {
        const float crateSize = .36f;
        using (kit.At(.3f, 0, -.35f, yaw: 10)) kit.Crate(crateSize);
        using (kit.At(-.25f, 0, -.3f, yaw: 30)) kit.Crate(crateSize);
        using (kit.At(.32f, 0, .85f)) kit.Barrel(.19f);
    }
}
