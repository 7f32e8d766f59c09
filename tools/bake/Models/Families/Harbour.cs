namespace Corvane.Bake.Models;

/// <summary>Builds the port, and the buoy that marks free moorings.</summary>
/// <remarks>The front of the port is at +z. A farm cell is 1.65 units wide.</remarks>
static class Harbour
{
    /// <summary>The height at which the planks and the buildings begin, the thickness of the planks, and the height on which the cargo stands.</summary>
    const float PlanksBottom = .2f, PlankThickness = .06f, Ground = PlanksBottom + PlankThickness;

    /// <summary>The width of the crates on the quay, and the position of the one that stands alone.</summary>
    const float CrateSize = .62f, SingleCrateX = -2.6f, SingleCrateZ = 1.6f;

    /// <summary>The row of bollards at the front edge of the quay: the distance between two of them, their z position, and the heights of both ends.</summary>
    const float BollardSpacing = 1.8f, BollardZ = 3.8f, BollardBottom = -.3f, BollardTop = .72f;

    /// <summary>Builds the quay with its warehouse and crane. Ships are moored at its front.</summary>
    public static void Port(this Kit kit)
    {
        Quay(kit);
        using (kit.At(-2.1f, PlanksBottom, -1.6f)) Warehouse(kit);
        using (kit.Part("crane", 2.3f, PlanksBottom, -.6f)) Crane(kit);
        Cargo(kit);
        // There are five bollards. The third one is in the middle, at x = 0.
        for (int i = 0; i < 5; i++)
            using (kit.At(-2 * BollardSpacing + i * BollardSpacing, BollardBottom, BollardZ)) Bollard(kit);
        Perches(kit);
    }

    /// <summary>Builds the buoy that marks empty places on the screens of the port and the pier. The water is at y = 0.</summary>
    public static void Buoy(Kit kit)
    {
        // The white rings are the upper side of the float and the upper part of the pole.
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
        // The fourth bollard is the one to the right of the middle.
        Perch("perch1", BollardSpacing, BollardTop, BollardZ);
        Perch("perch2", SingleCrateX, Ground + CrateSize, SingleCrateZ);
        Perch("perch3", -1.4f, PlanksBottom + .03f, 2.7f);

        void Perch(string name, float x, float y, float z) => kit.Part(name, x, y, z).Dispose();
    }

    /// <summary>Builds a stone quay that is covered with planks.</summary>
    static void Quay(Kit kit)
    {
        const float middleZ = 1.2f;
        using (kit.At(0, -.1f, middleZ)) kit.Box(8, .32f, 5.4f, Palette.Stone, .05f);
        // There are small gaps between the planks, which lie side by side along x.
        for (int plank = 0; plank < 12; plank++)
            using (kit.At(-3.5f + plank * .636f, PlanksBottom, middleZ))
                kit.Box(.6f, PlankThickness, 5, ((Paint)0xD9B27A) * (plank % 2 == 0 ? 1 : .95f), .01f);
    }

    /// <summary>Builds a warehouse whose ridge runs along x.</summary>
    static void Warehouse(Kit kit)
    {
        const float width = 3.4f, height = 1.7f, depth = 2.2f;
        Paint walls = 0x4FA58E;
        kit.Box(width, height, depth, walls, .05f);
        // The roof begins slightly below the top of the walls, and reaches beyond them on all sides.
        using (kit.At(0, 1.65f, 0, yaw: 90))
        {
            kit.GableWalls(reach: width / 2 - .08f, width: depth, height: .9f, walls);
            kit.Gable(halfWidth: depth / 2 + .4f, rise: 1.05f, length: width + .5f, Palette.Terracotta,
                rows: 6, columns: 8, thickness: .12f, trim: Palette.White, sag: .04f);
        }
        using (kit.At(-.35f, 0, depth / 2)) kit.Door(1.2f, 1.35f, Palette.Wood, Palette.White);
        using (kit.At(1.05f, .65f, depth / 2)) kit.Window(.5f, .5f, Palette.White);
        using (kit.At(width / 2, .6f, 0, yaw: 90)) kit.Window(.6f, .6f, Palette.White, Palette.Red);
    }

    /// <summary>Builds a crane with a crate on its hook. It reaches forwards, over the quay.</summary>
    static void Crane(Kit kit)
    {
        const float hookZ = 3, crateY = 1.65f, hookY = crateY + .55f;
        kit.Box(1, .5f, 1, Palette.StoneDark, .05f);
        Vector3 mastFoot = new(0, .4f, 0), mastTop = new(0, 3.4f, 0), jibBack = new(0, 3.2f, -.8f), jibTip = new(0, 3.9f, 3.2f);
        kit.Beam(mastFoot, mastTop, .3f, .3f, Palette.Red);
        kit.Beam(jibBack, jibTip, .22f, .22f, Palette.Red);
        // This beam supports the jib.
        kit.Beam(new(0, 2.3f, .1f), new(0, 3.5f, 1.4f), .14f, .14f, Palette.Wheat);
        // This is the rope, which ends at the top of the crate.
        kit.Beam(new(0, 3.85f, hookZ), new(0, hookY, hookZ), .05f, .05f, Palette.Ink);
        using (kit.At(0, crateY, hookZ)) kit.Crate(.6f);
    }

    /// <summary>Builds a wooden post with a white top.</summary>
    static void Bollard(Kit kit)
    {
        const float whiteFrom = .9f;
        kit.Lathe([(.17f, 0), (.17f, .86f), (.2f, whiteFrom)], 8, Palette.WoodDark);
        kit.Lathe([(.2f, whiteFrom), (.2f, 1), (0, BollardTop - BollardBottom)], 8, Palette.White);
    }
}
