namespace Corvane.Bake.Models;

/// <summary>Builds the rope bridge and the rope ferry of an expedition, before and after players repair them.</summary>
/// <remarks>
/// The bridge leads from -x to +x, the ferry from +z to -z, and the water is at y = 0. Characters cross them at the height of the ground,
/// so both are low. A farm cell is 1.65 units wide.
/// </remarks>
static class RopeCrossings
{
    /// <summary>Half the distance between the posts on the two banks.</summary>
    const float BridgeReach = 3.75f, FerryReach = 6.2f;

    /// <summary>The distance between the middle of a crossing and the posts at its sides.</summary>
    const float HalfWidth = .82f;

    /// <summary>The height of the posts on the banks.</summary>
    const float PostHeight = 1.36f;

    /// <summary>The height of the bridge's upper ropes at the posts, and how much lower they are in the middle of the bridge.</summary>
    const float HandrailHeight = 1, HandrailSag = .38f;

    /// <summary>The z position of the rope next to the ferry, before the ferry is turned.</summary>
    const float FerryRope = -.78f;

    /// <summary>Builds the remains of the rope bridge: posts on both banks, with loose ropes.</summary>
    public static void BrokenRopeBridge(this Kit kit) => Remains(kit, BridgeReach);

    /// <summary>Builds the remains of the rope ferry, which look like those of the bridge.</summary>
    public static void BrokenRopeFerry(this Kit kit)
    {
        using (kit.At(0, 0, 0, yaw: 90))
            Remains(kit, FerryReach);
    }

    public static void RopeBridge(this Kit kit)
    {
        BridgeDeck(kit);
        foreach (int side in Solids.Sides)
        {
            Vector3 left = new(-BridgeReach, HandrailHeight, side * HalfWidth), right = left with { X = BridgeReach };
            kit.HangingRope(left, right, HandrailSag, thickness: .075f, steps: 12);
            foreach (int bank in Solids.Sides)
                MooringPost(kit, bank * BridgeReach, side * HalfWidth);
        }
        using (kit.At(BridgeReach, PostHeight, HalfWidth)) Pennant(kit, Palette.Red);
        using (kit.At(-BridgeReach, PostHeight, -HalfWidth)) Pennant(kit, Palette.Wheat);
    }

    /// <summary>Builds a row of rafts next to a rope with which passengers pull themselves across.</summary>
    public static void RopeFerry(this Kit kit)
    {
        // The number of rafts must be odd, because one of them is in the middle.
        const int rafts = 5;
        const float length = 2 * FerryReach / rafts;
        using var turned = kit.At(0, 0, 0, yaw: 90);
        for (int raft = 0; raft < rafts; raft++)
            using (kit.At((raft - rafts / 2) * length, 0, raft % 2 * .06f - .03f, yaw: kit.Random(-1, 1)))
                Raft(kit, length, hasPost: raft % 2 == 0);
        MiddleRaft(kit);
        PullRope(kit);
        foreach (int bank in Solids.Sides)
        {
            MooringPost(kit, bank * FerryReach, FerryRope);
            using (kit.At(bank * (FerryReach - .1f), .14f, .5f)) kit.RopeCoil();
        }
    }

    /// <summary>Builds what is left of a crossing: on each bank two posts with loose ropes, two planks, and a coiled rope.</summary>
    /// <param name="reach">Half the distance between the posts on the two banks, along x.</param>
    static void Remains(Kit kit, float reach)
    {
        foreach (int bank in Solids.Sides)
            foreach (int side in Solids.Sides)
            {
                MooringPost(kit, bank * reach, side * HalfWidth);
                // The loose ends float on the water. Those of the right bank are closer together than the others.
                float endX = bank * (reach - 1.5f), endZ = side * (HalfWidth - .3f * bank);
                kit.HangingRope(new(bank * reach, .95f, side * HalfWidth), new(endX, .06f, endZ), sag: .3f, thickness: .07f, steps: 5);
            }
        foreach (int bank in Solids.Sides)
        {
            for (int plank = 0; plank < 2; plank++)
                using (kit.At(bank * (reach - .3f - plank * .4f), .1f - plank * .05f, 0, roll: bank * 6))
                    kit.Box(.3f, .07f, 1.4f, ((Paint)0xB98A54) * kit.Random(.9f, 1.08f), .015f);
            using (kit.At(bank * (reach + .1f), 0, bank * -.1f)) kit.RopeCoil();
        }
    }

    /// <summary>Builds a thick post on a bank, with a rope tied around it.</summary>
    static void MooringPost(Kit kit, float x, float z)
    {
        using var _ = kit.At(x, 0, z);
        kit.Lathe([(.17f, 0), (.15f, 1.15f)], 8, Palette.Wood);
        kit.Lathe([(.15f, 1.15f), (.2f, 1.2f), (0, PostHeight)], 8, Palette.WoodLight);
        using (kit.At(0, .84f, 0)) kit.Lathe([(.15f, 0), (.21f, .05f), (.19f, .1f), (.21f, .15f), (.15f, .2f)], 8, Ropes.Hemp);
    }

    /// <summary>Builds the planks of the rope bridge. Every third one hangs from the upper ropes.</summary>
    static void BridgeDeck(Kit kit)
    {
        const int planks = 19;
        const float sag = .13f;
        for (int i = 0; i < planks; i++)
        {
            float x = BridgeReach * (2f * i / (planks - 1) - 1) * .97f;
            // The bridge hangs lowest in the middle, where this is 1. At the banks it is 0.
            float lower = 1 - x * x / (BridgeReach * BridgeReach);
            using (kit.At(x, .16f - sag * lower, 0, yaw: kit.Random(-3, 3)))
                kit.Box(.32f, .08f, 1.5f, i % 2 == 0 ? Palette.WoodLight : Palette.Plank, .015f);
            if (i % 3 == 0)
                foreach (int side in Solids.Sides)
                    kit.Beam(new(x, .2f - sag * lower, side * .78f), new(x, HandrailHeight - HandrailSag * lower, side * HalfWidth), .035f, .035f, Ropes.Hemp);
        }
    }

    /// <summary>Builds a small triangular flag on a pole.</summary>
    static void Pennant(Kit kit, Paint paint)
    {
        kit.Limb(default, new(0, .5f, 0), .03f, .02f, Palette.Wood, 5);
        using (kit.At(0, .2f, 0, yaw: 35)) kit.Extrude([new(.02f, 0), new(.48f, .14f), new(.02f, .29f)], .04f, paint);
    }

    /// <summary>Builds a raft: planks on two logs.</summary>
    /// <param name="length">The length along x, including the gap between two rafts.</param>
    /// <param name="hasPost">Whether the raft has a post next to the rope.</param>
    static void Raft(Kit kit, float length, bool hasPost)
    {
        const int planks = 6;
        foreach (int side in Solids.Sides)
            using (kit.At(-length * .46f, .03f, side * .62f, roll: -90))
                kit.Lathe([(0, 0), (.17f, .02f), (.17f, length * .92f), (0, length * .92f)], 7, ring => ring == 1 ? Palette.Wood : Palette.WoodCut);
        for (int i = 0; i < planks; i++)
            using (kit.At((i - 2.5f) * length * .156f, .1f, 0))
                kit.Box(length * .145f, .07f, 1.62f, ((Paint)(i % 2 == 0 ? Palette.WoodLight : Palette.Plank)) * kit.Random(.95f, 1.03f), .015f);
        if (!hasPost)
            return;
        using (kit.At(0, .1f, -.76f))
        {
            kit.Lathe([(.07f, 0), (.06f, .85f)], 6, Palette.Red);
            kit.Lathe([(.06f, .85f), (.11f, .88f), (0, .98f)], 6, Palette.White);
        }
    }

    /// <summary>Builds what only the raft in the middle has: a low rim, a crate, and a flag.</summary>
    static void MiddleRaft(Kit kit)
    {
        const float deck = .15f, flagX = -.78f, flagZ = -.76f;
        foreach (int side in Solids.Sides)
        {
            using (kit.At(side * .95f, deck, 0)) kit.Box(.1f, .16f, 1.66f, Palette.Teal, .02f);
            using (kit.At(0, deck, side * .8f)) kit.Box(2, .16f, .1f, Palette.Teal, .02f);
        }
        using (kit.At(.72f, deck, .55f)) kit.Crate(.36f);
        using (kit.At(flagX, 1.06f, flagZ)) Pennant(kit, Palette.Wheat);
        kit.Limb(new(flagX, .1f, flagZ), new(flagX, 1.1f, flagZ), .05f, .04f, Palette.Wood, 6);
    }

    /// <summary>Builds the rope along the rafts. It consists of four pieces, each of which hangs down a little.</summary>
    static void PullRope(Kit kit)
    {
        const int pieces = 4;
        const float middle = pieces / 2f;
        Vector3 At(int i) => new(FerryReach * (i - middle) / middle, .92f, FerryRope);
        for (int i = 0; i < pieces; i++)
            kit.HangingRope(At(i), At(i + 1), sag: .14f, thickness: .06f, steps: 4);
    }
}
