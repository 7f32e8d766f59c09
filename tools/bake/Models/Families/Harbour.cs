namespace Corvane.Bake.Models;

/// <summary>Builds the port, and the buoy that marks free moorings.</summary>
/// <remarks>The front of the port is at +z. A farm cell is 1.65 units wide.</remarks>
static class Harbour
{
    /// <summary>The height of the quay's planks, on which the cargo stands.</summary>
    const float Ground = .26f;

    const float CrateSize = .62f;

    /// <summary>The positions of the crate that stands alone, and of the row of bollards at the front edge of the quay.</summary>
    const float SingleCrateX = -2.6f, SingleCrateZ = 1.6f, BollardZ = 3.8f;

    /// <summary>Builds the quay with its warehouse and crane. Ships are moored at its front.</summary>
    public static void Port(this Kit kit)
    {
        Quay(kit);
        using (kit.At(-2.1f, .2f, -1.6f)) Warehouse(kit);
        using (kit.Part("crane", 2.3f, .2f, -.6f)) Crane(kit);
        Cargo(kit);
        for (int i = 0; i < 5; i++)
            using (kit.At(-3.6f + i * 1.8f, -.3f, BollardZ)) Bollard(kit);
        Perches(kit);
    }

    /// <summary>Builds the buoy that marks empty places on the screens of the port and the pier. The water is at y = 0.</summary>
    public static void Buoy(Kit kit)
    {
        kit.Lathe([(.3f, -.12f), (.44f, .02f), (.42f, .26f), (.2f, .42f), (.13f, .86f), (.13f, 1.1f), (0, 1.16f)], 12,
            ring => ring is 2 or 4 ? Palette.White : Palette.Red);
        using (kit.At(0, 1.12f, 0)) kit.Ball(.13f, .13f, .13f, Palette.Wheat, 2, smooth: true);
    }

    /// <summary>Builds a pile of three crates, a single crate, and a barrel.</summary>
    static void Cargo(Kit kit)
    {
        Crate(-.1f, 1.6f);
        Crate(.6f, 1.7f);
        Crate(.25f, 1.65f, above: .57f);
        Crate(SingleCrateX, SingleCrateZ);
        using (kit.At(-3.1f, Ground, 1.9f)) kit.Barrel(.34f);

        void Crate(float x, float z, float above = 0)
        {
            using (kit.At(x, Ground + above, z, yaw: x * 30)) kit.Crate(CrateSize);
        }
    }

    /// <summary>Adds the empty parts on which the game lets gulls sit: on the fourth bollard, on the single crate and on the planks.</summary>
    static void Perches(Kit kit)
    {
        Perch("perch1", 1.8f, .72f, BollardZ);
        Perch("perch2", SingleCrateX, Ground + CrateSize, SingleCrateZ);
        Perch("perch3", -1.4f, .23f, 2.7f);

        void Perch(string name, float x, float y, float z) => kit.Part(name, x, y, z).Dispose();
    }

    /// <summary>Builds a stone quay that is covered with planks.</summary>
    static void Quay(Kit kit)
    {
        const float middle = 1.2f;
        using (kit.At(0, -.1f, middle)) kit.Box(8, .32f, 5.4f, Palette.Stone, .05f);
        for (int plank = 0; plank < 12; plank++)
            using (kit.At(-3.5f + plank * .636f, .2f, middle)) kit.Box(.6f, .06f, 5, ((Paint)0xD9B27A) * (plank % 2 == 0 ? 1 : .95f), .01f);
    }

    /// <summary>Builds a warehouse whose ridge runs along x.</summary>
    static void Warehouse(Kit kit)
    {
        const float width = 3.4f, depth = 2.2f;
        Paint walls = 0x4FA58E;
        kit.Box(width, 1.7f, depth, walls, .05f);
        using (kit.At(0, 1.65f, 0, yaw: 90))
        {
            kit.GableWalls(1.62f, depth, .9f, walls);
            kit.Gable(1.5f, 1.05f, 3.9f, Palette.Terracotta, rows: 6, columns: 8, thickness: .12f, trim: Palette.White, sag: .04f);
        }
        using (kit.At(-.35f, 0, depth / 2)) kit.Door(1.2f, 1.35f, Palette.Wood, Palette.White);
        using (kit.At(1.05f, .65f, depth / 2)) kit.Window(.5f, .5f, Palette.White);
        using (kit.At(width / 2, .6f, 0, yaw: 90)) kit.Window(.6f, .6f, Palette.White, Palette.Red);
    }

    /// <summary>Builds a crane with a crate on its hook. It reaches forwards, over the quay.</summary>
    static void Crane(Kit kit)
    {
        const float hookZ = 3, hookY = 2.2f;
        kit.Box(1, .5f, 1, Palette.StoneDark, .05f);
        Vector3 mastFoot = new(0, .4f, 0), mastTop = new(0, 3.4f, 0), jibBack = new(0, 3.2f, -.8f), jibTip = new(0, 3.9f, 3.2f);
        kit.Beam(mastFoot, mastTop, .3f, .3f, Palette.Red);
        kit.Beam(jibBack, jibTip, .22f, .22f, Palette.Red);
        // This beam supports the jib.
        kit.Beam(new(0, 2.3f, .1f), new(0, 3.5f, 1.4f), .14f, .14f, Palette.Wheat);
        kit.Beam(new(0, 3.85f, hookZ), new(0, hookY, hookZ), .05f, .05f, Palette.Ink);
        using (kit.At(0, 1.65f, hookZ)) kit.Crate(.6f);
    }

    static void Bollard(Kit kit)
    {
        kit.Lathe([(.17f, 0), (.17f, .86f), (.2f, .9f)], 8, Palette.WoodDark);
        kit.Lathe([(.2f, .9f), (.2f, 1), (0, 1.02f)], 8, Palette.White);
    }
}
