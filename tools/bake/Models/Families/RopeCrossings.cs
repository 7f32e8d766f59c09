namespace Corvane.Bake.Models;

/// <summary>Builds the rope bridge and the rope ferry of an expedition, before and after players repair them.</summary>
/// <remarks>
/// They lead from -x to +x, with the water at y = 0. Characters cross them at the height of the ground, so all of them are low.
/// A farm cell is 1.65 units wide.
/// </remarks>
static class RopeCrossings
{
    /// <summary>The distance between the middle of a crossing and the posts at its sides.</summary>
    const float HalfWidth = .82f;

    /// <summary>The height of the posts on the banks.</summary>
    const float PostHeight = 1.36f;

    /// <summary>The z position of the rope above the ferry.</summary>
    const float FerryRope = -.78f;

    /// <summary>The number of the ferry's rafts. It must be odd, because one of them is in the middle.</summary>
    const int Rafts = 5;

    /// <summary>Builds the remains of a rope bridge or ferry: posts on both banks, with loose ropes.</summary>
    /// <param name="reach">Half the distance between the two banks' posts, along x.</param>
    public static void RopePosts(this Kit kit, float reach)
    {
        foreach (int bank in Solids.Sides)
            foreach (int side in Solids.Sides)
            {
                MooringPost(kit, bank * reach, side * HalfWidth);
                Vector3 top = new(bank * reach, .95f, side * HalfWidth), end = new(bank * (reach - 1.5f), .06f, side * (HalfWidth - .3f * bank));
                kit.HangingRope(top, end, sag: .3f, thickness: .07f, steps: 5);
            }
        foreach (int bank in Solids.Sides)
        {
            LastPlanks(kit, bank, reach);
            using (kit.At(bank * (reach + .1f), 0, bank * -.1f)) kit.RopeCoil();
        }
    }

    /// <summary>Builds a rope bridge.</summary>
    /// <param name="reach">Half the distance between the two banks' posts.</param>
    public static void RopeBridge(this Kit kit, float reach)
    {
        Deck(kit, reach);
        foreach (int side in Solids.Sides)
        {
            kit.HangingRope(new(-reach, 1, side * HalfWidth), new(reach, 1, side * HalfWidth), sag: .38f, thickness: .075f, steps: 12);
            foreach (int bank in Solids.Sides)
                MooringPost(kit, bank * reach, side * HalfWidth);
        }
        using (kit.At(reach, PostHeight, HalfWidth)) Pennant(kit, Palette.Red);
        using (kit.At(-reach, PostHeight, -HalfWidth)) Pennant(kit, Palette.Wheat);
    }

    /// <summary>Builds a row of rafts under a rope with which passengers pull themselves across.</summary>
    /// <param name="reach">Half the distance between the two banks' posts.</param>
    public static void RopeFerry(this Kit kit, float reach)
    {
        float length = 2 * reach / Rafts;
        for (int raft = 0; raft < Rafts; raft++)
            using (kit.At((raft - Rafts / 2) * length, 0, raft % 2 * .06f - .03f, yaw: kit.Random(-1, 1)))
                Raft(kit, length, hasPost: raft % 2 == 0);
        MiddleRaft(kit);
        PullRope(kit, reach);
        foreach (int bank in Solids.Sides)
        {
            MooringPost(kit, bank * reach, FerryRope);
            using (kit.At(bank * (reach - .1f), .14f, .5f)) kit.RopeCoil();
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

    /// <summary>Builds the two planks that are left of a bridge on one of the banks.</summary>
    static void LastPlanks(Kit kit, int bank, float reach)
    {
        for (int i = 0; i < 2; i++)
            using (kit.At(bank * (reach - .3f - i * .4f), .1f - i * .05f, 0, roll: bank * 6))
                kit.Box(.3f, .07f, 1.4f, ((Paint)0xB98A54) * kit.Random(.9f, 1.08f), .015f);
    }

    /// <summary>Builds the planks of the rope bridge, and the thin ropes that hold them.</summary>
    static void Deck(Kit kit, float reach)
    {
        const int planks = 19;
        for (int i = 0; i < planks; i++)
        {
            float x = reach * (2f * i / (planks - 1) - 1) * .97f;
            // The bridge hangs lowest in the middle, where this is 1. At the banks it is 0.
            float sag = 1 - x * x / (reach * reach);
            using (kit.At(x, .16f - .13f * sag, 0, yaw: kit.Random(-3, 3))) kit.Box(.32f, .08f, 1.5f, i % 2 == 0 ? Palette.WoodLight : Palette.Plank, .015f);
            if (i % 3 == 0)
                foreach (int side in Solids.Sides)
                    kit.Beam(new(x, .2f - .13f * sag, side * .78f), new(x, 1 - .38f * sag, side * HalfWidth), .035f, .035f, Ropes.Hemp);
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
    /// <param name="hasPost">Whether a post on the raft carries the rope.</param>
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

    /// <summary>Builds the rope above the rafts. It consists of four pieces, each of which hangs down a little.</summary>
    static void PullRope(Kit kit, float reach)
    {
        const int pieces = 4;
        const float middle = pieces / 2f;
        Vector3 At(int i) => new(reach * (i - middle) / middle, .92f, FerryRope);
        for (int i = 0; i < pieces; i++)
            kit.HangingRope(At(i), At(i + 1), sag: .14f, thickness: .06f, steps: 4);
    }
}
