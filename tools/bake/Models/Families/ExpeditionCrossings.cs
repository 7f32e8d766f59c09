namespace Corvane.Bake.Models;

/// <summary>Builds bridges, stairs and ferries for expeditions, as they are before and after players repair them.</summary>
/// <remarks>Characters cross them at the height of the ground, so all of them are low.</remarks>
static class ExpeditionCrossings
{
    const int OldRed = 0xB5604A, Rope = 0xE3C08A, Slate = 0x7F98B3;

    /// <summary>Builds a wooden bridge across three farm cells along z.</summary>
    /// <param name="isMended">Whether the bridge is complete. Otherwise its middle is missing.</param>
    public static void RiverBridge(this Kit kit, bool isMended)
    {
        const float length = 4.9f, width = 1.8f;
        const int steps = 12;
        Vector3 Deck(float at) => new(0, .03f + .16f * MathF.Sin(at / steps * MathF.PI), (at / steps - .5f) * length);
        Paint rails = isMended ? Palette.Red : OldRed;
        for (int i = 0; i < steps; i++)
        {
            bool isHole = !isMended && i is > 3 and < 8;
            if (isHole)
                continue;
            kit.Beam(Deck(i) + new Vector3(0, 0, .012f), Deck(i + 1) - new Vector3(0, 0, .012f), width, .16f,
                ((Paint)(isMended && i % 2 == 0 ? 0xCF9655 : Palette.WoodLight)) * (isMended ? 1 : kit.Random(.82f, 1)));
            foreach (int side in Solids.Sides)
            {
                Vector3 edge = new(side * width / 2, 0, 0), rail = edge + new Vector3(0, .6f, 0);
                if (isMended || (i is not (3 or 8) && (side > 0 || i < 6)))
                    kit.Beam(Deck(i) + rail, Deck(i + 1) + rail, .1f, .1f, rails);
                if (i % 2 == 0)
                    kit.Beam(Deck(i) + edge, Deck(i) + rail, .1f, .1f, rails);
            }
        }
        if (!isMended)
        {
            using (kit.At(.3f, .08f, -.62f, 0, 28, 6)) kit.Box(.3f, .1f, .8f, Palette.Wood, .02f);
            using (kit.At(-.35f, .08f, .68f, 8, -32)) kit.Box(.3f, .1f, .7f, Palette.WoodLight, .02f);
            using (kit.At(.1f, .03f, .1f, 55, 0, 5)) kit.Box(.26f, .08f, .9f, 0xB98A54, .02f);
        }
        foreach (int x in Solids.Sides)
            foreach (int z in Solids.Sides)
                using (kit.At(x * width / 2, 0, z * length / 2))
                    kit.Lathe([(.15f, 0), (.15f, .85f), (.21f, .9f), (0, 1.1f)], 8, ring => ring == 0 ? rails : isMended ? Palette.Wheat : Palette.StoneDark);
    }

    /// <summary>Builds boulders that block old stairs. Only the steps at both ends are still visible.</summary>
    public static void RockSlide(this Kit kit)
    {
        foreach (int side in Solids.Sides)
            for (int i = 0; i < 2; i++)
                using (kit.At(side * (1.55f + i * .42f), 0, side * .1f, side * 4))
                    kit.Box(.4f, .16f - i * .06f, 1.7f, ((Paint)Slate) * (.95f + i * .07f), .04f);
        foreach (var (x, y, z, size) in (ReadOnlySpan<(float, float, float, float)>)[
            (-.2f, .45f, -.5f, .95f), (.75f, .35f, .15f, .72f), (-.85f, .3f, .35f, .68f),
            (.1f, .25f, .85f, .55f), (1.2f, .2f, -.7f, .5f), (-1.3f, .2f, -.6f, .48f),
            (.2f, 1.12f, -.1f, .5f), (-.45f, .15f, 1.35f, .3f), (1.1f, .12f, 1.05f, .28f)
        ])
            using (kit.At(x, y, z, kit.Random(0, 90)))
                kit.Ball(size, size * .82f, size * .9f, (_, facing) => (Paint)0xA9A2A6 * (.84f + .28f * facing.Y), 1, .28f);
        // This is what remains of the handrail.
        kit.Beam(new(-1.25f, 0, 1.2f), new(-1.05f, 1.05f, 1.1f), .12f, .12f, Palette.Wood);
        kit.Beam(new(-1.5f, .95f, 1.2f), new(-.35f, .62f, 1.05f), .09f, .09f, Palette.WoodLight);
        foreach (var (x, y, z) in (ReadOnlySpan<(float, float, float)>)[(.3f, 1.5f, .05f), (-.85f, .85f, .5f), (.95f, .9f, .3f)])
            using (kit.At(x, y, z)) kit.Ball(.22f, .1f, .2f, Palette.Leaf, 1, .25f);
    }

    /// <summary>Builds stone stairs through a gap in the rocks, across five farm cells along x.</summary>
    /// <remarks>All steps are at the same height, because the ground is level. Each step is tilted, so that they still look like stairs.</remarks>
    public static void SlateStairs(this Kit kit)
    {
        const int steps = 9;
        for (int i = 0; i < steps; i++)
            using (kit.At((i - (steps - 1) / 2f) * .9f, -.06f, kit.Random(-.06f, .06f), kit.Random(-2, 2), 0, 9))
            {
                kit.Box(.96f, .2f, 2.3f, ((Paint)Slate).Lighter(.1f) * kit.Random(.94f, 1.06f), .04f);
                using (kit.At(kit.Random(-.1f, .1f), .195f, kit.Random(-.6f, .6f), kit.Random(0, 60))) kit.Box(.34f, .02f, .5f, ((Paint)Slate).Lighter(.2f), 0);
            }
        foreach (var (x, z, size) in (ReadOnlySpan<(float, float, float)>)[
            (-1.5f, -1.5f, .62f), (-.3f, -1.62f, .8f), (1, -1.5f, .6f), (2, -1.45f, .38f),
            (-1.1f, 1.5f, .42f), (.2f, 1.52f, .5f), (1.35f, 1.48f, .36f), (-2.4f, -1.45f, .4f)
        ])
            using (kit.At(x, size * .35f, z, kit.Random(0, 90)))
                kit.Ball(size, size * .85f, size * .7f, (_, facing) => (Paint)0xA9A2A6 * (.84f + .28f * facing.Y), 1, .26f);
        Handrail(kit, 3.6f, -1.28f, 5);
    }

    /// <summary>Builds posts along x, with ropes between them.</summary>
    static void Handrail(Kit kit, float reach, float z, int posts)
    {
        for (int i = 0; i < posts; i++)
        {
            float x = reach * (2f * i / (posts - 1) - 1), next = reach * (2f * (i + 1) / (posts - 1) - 1);
            using (kit.At(x, 0, z)) kit.Lathe([(.09f, 0), (.08f, .95f), (.12f, 1), (0, 1.08f)], 6, ring => ring == 0 ? Palette.Wood : Palette.WoodLight);
            if (i < posts - 1)
                Hang(kit, new(x, .9f, z), new(next, .9f, z), .22f, .04f, 4);
        }
    }

    /// <summary>Builds a hanging rope between two points.</summary>
    /// <param name="sag">How far the middle of the rope hangs down.</param>
    /// <param name="steps">The number of straight pieces.</param>
    static void Hang(Kit kit, Vector3 from, Vector3 to, float sag, float thickness, int steps)
    {
        Vector3 At(float share) => Vector3.Lerp(from, to, share) - new Vector3(0, sag * 4 * share * (1 - share), 0);
        for (int i = 0; i < steps; i++)
            kit.Beam(At(i / (float)steps), At((i + 1f) / steps), thickness, thickness, Rope);
    }

    /// <summary>Builds earth steps held by logs, across three farm cells along x.</summary>
    public static void LogStairs(this Kit kit)
    {
        const int steps = 6;
        for (int i = 0; i < steps; i++)
        {
            float x = (i - (steps - 1) / 2f) * .82f;
            using (kit.At(x, -.05f, 0, 0, 0, 8)) kit.Box(.86f, .17f, 2.2f, ((Paint)0xC9A06A) * kit.Random(.95f, 1.05f), .03f);
            using (kit.At(x + .4f, .1f, 1.2f + kit.Random(-.06f, .06f), 0, -90))
                kit.Lathe([(0, 0), (.1f, 0), (.13f, 0), (.13f, 2.4f), (.1f, 2.4f), (0, 2.4f)], 7,
                    ring => ring == 2 ? Palette.Wood : ring is 1 or 3 ? 0xC99355 : 0xE3C08A);
        }
        foreach (int side in Solids.Sides)
        {
            for (int i = 0; i < 3; i++)
                using (kit.At((i - 1) * 2.1f, 0, side * 1.32f)) kit.Lathe([(.11f, 0), (.1f, .8f), (0, .86f)], 7, ring => ring == 0 ? Palette.Wood : 0xE3C08A);
            kit.Limb(new(-2.3f, .7f, side * 1.32f), new(2.3f, .7f, side * 1.32f), .07f, .07f, Palette.WoodLight, 6);
        }
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-1.1f, -1.5f), (1.3f, -1.55f), (.1f, 1.55f)])
            using (kit.At(x, .1f, z)) kit.Ball(.3f, .2f, .24f, Palette.Leaf, 1, .2f);
    }

    /// <summary>Builds the remains of a rope bridge or ferry: posts on both banks, with loose ropes.</summary>
    /// <param name="reach">Half the distance between the two banks' posts, along x.</param>
    public static void RopePosts(this Kit kit, float reach)
    {
        foreach (int bank in Solids.Sides)
            foreach (int side in Solids.Sides)
            {
                Mooring(kit, bank * reach, side * .82f);
                Vector3 top = new(bank * reach, .95f, side * .82f), end = new(bank * (reach - 1.5f), .06f, side * (.82f - .3f * bank));
                Hang(kit, top, end, .3f, .07f, 5);
            }
        foreach (int bank in Solids.Sides)
        {
            for (int i = 0; i < 2; i++)
                using (kit.At(bank * (reach - .3f - i * .4f), .1f - i * .05f, 0, 0, 0, bank * 6))
                    kit.Box(.3f, .07f, 1.4f, ((Paint)0xB98A54) * kit.Random(.9f, 1.08f), .015f);
            using (kit.At(bank * (reach + .1f), 0, bank * -.1f)) Coil(kit);
        }
    }

    static void Mooring(Kit kit, float x, float z)
    {
        using var _ = kit.At(x, 0, z);
        kit.Lathe([(.17f, 0), (.15f, 1.15f), (.2f, 1.2f), (0, 1.36f)], 8, ring => ring == 0 ? Palette.Wood : Palette.WoodLight);
        using (kit.At(0, .84f, 0)) kit.Lathe([(.15f, 0), (.21f, .05f), (.19f, .1f), (.21f, .15f), (.15f, .2f)], 8, Rope);
    }

    public static void Coil(this Kit kit)
    {
        for (int i = 0; i < 3; i++)
            using (kit.At(.015f * i, i * .09f, 0))
                kit.Lathe([(.16f, 0), (.33f - i * .02f, .01f), (.35f - i * .02f, .05f), (.31f - i * .02f, .1f), (.16f, .1f)], 9,
                    (Paint)Rope * (1 - i % 2 * .08f));
    }

    /// <summary>Builds a rope bridge along x.</summary>
    /// <param name="reach">Half the distance between the two banks' posts.</param>
    public static void RopeBridge(this Kit kit, float reach)
    {
        float Sag(float x) => 1 - x * x / (reach * reach);
        const int planks = 19;
        for (int i = 0; i < planks; i++)
        {
            float x = reach * (2f * i / (planks - 1) - 1) * .97f;
            using (kit.At(x, .16f - .13f * Sag(x), 0, kit.Random(-3, 3))) kit.Box(.32f, .08f, 1.5f, i % 2 == 0 ? Palette.WoodLight : 0xCF9655, .015f);
            if (i % 3 == 0)
                foreach (int side in Solids.Sides)
                    kit.Beam(new(x, .2f - .13f * Sag(x), side * .78f), new(x, 1 - .38f * Sag(x), side * .82f), .035f, .035f, Rope);
        }
        foreach (int side in Solids.Sides)
        {
            Hang(kit, new(-reach, 1, side * .82f), new(reach, 1, side * .82f), .38f, .075f, 12);
            foreach (int bank in Solids.Sides)
                Mooring(kit, bank * reach, side * .82f);
        }
        using (kit.At(reach, 1.36f, .82f)) kit.Pennant(Palette.Red);
        using (kit.At(-reach, 1.36f, -.82f)) kit.Pennant(Palette.Wheat);
    }

    static void Pennant(this Kit kit, Paint paint)
    {
        kit.Limb(default, new(0, .5f, 0), .03f, .02f, Palette.Wood, 5);
        using (kit.At(0, .2f, 0, 35)) kit.Extrude([new(.02f, 0), new(.48f, .14f), new(.02f, .29f)], .04f, paint);
    }

    /// <summary>Builds a row of rafts along x, under a rope with which passengers pull themselves across.</summary>
    /// <param name="reach">Half the distance between the two banks' posts.</param>
    public static void RopeFerry(this Kit kit, float reach)
    {
        const int rafts = 5;
        float length = 2 * reach / rafts;
        for (int raft = 0; raft < rafts; raft++)
            using (kit.At((raft - rafts / 2) * length, 0, raft % 2 * .06f - .03f, kit.Random(-1, 1)))
            {
                foreach (int side in Solids.Sides)
                    using (kit.At(-length * .46f, .03f, side * .62f, 0, 0, -90))
                        kit.Lathe([(0, 0), (.17f, .02f), (.17f, length * .92f), (0, length * .92f)], 7, ring => ring == 1 ? Palette.Wood : 0xE3C08A);
                for (int i = 0; i < 6; i++)
                    using (kit.At((i - 2.5f) * length * .156f, .1f, 0))
                        kit.Box(length * .145f, .07f, 1.62f, ((Paint)(i % 2 == 0 ? Palette.WoodLight : 0xCF9655)) * kit.Random(.95f, 1.03f), .015f);
                if (raft % 2 == 0)
                    using (kit.At(0, .1f, -.76f))
                        kit.Lathe([(.07f, 0), (.06f, .85f), (.11f, .88f), (0, .98f)], 6, ring => ring == 0 ? Palette.Red : Palette.White);
            }
        // The raft in the middle has a low rim.
        foreach (int side in Solids.Sides)
        {
            using (kit.At(side * .95f, .15f, 0)) kit.Box(.1f, .16f, 1.66f, Palette.Teal, .02f);
            using (kit.At(0, .15f, side * .8f)) kit.Box(2, .16f, .1f, Palette.Teal, .02f);
        }
        using (kit.At(.72f, .15f, .55f)) kit.Crate(.36f);
        using (kit.At(-.78f, 1.06f, -.76f)) kit.Pennant(Palette.Wheat);
        kit.Limb(new(-.78f, .1f, -.76f), new(-.78f, 1.1f, -.76f), .05f, .04f, Palette.Wood, 6);
        for (int i = 0; i < rafts - 1; i++)
            Hang(kit, new(reach * (i - 2f) / 2, .92f, -.78f), new(reach * (i - 1f) / 2, .92f, -.78f), .14f, .06f, 4);
        foreach (int bank in Solids.Sides)
        {
            Mooring(kit, bank * reach, -.78f);
            using (kit.At(bank * (reach - .1f), .14f, .5f)) kit.Coil();
        }
    }

    /// <summary>Builds stepping stones across three farm cells along z. Until they are laid, only a few rough stones show above the water.</summary>
    public static void SteppingStones(this Kit kit, bool isLaid)
    {
        for (int i = 0; i < 5; i++)
        {
            float size = kit.Random(.56f, .68f), x = i % 2 == 0 ? -.28f : .3f, z = (i - 2) * .98f;
            if (!isLaid && i is 1 or 3)
                continue;
            using (kit.At(x, 0, z, kit.Random(0, 60), isLaid ? 0 : kit.Random(-16, 16), isLaid ? 0 : 12))
            {
                kit.Lathe([(size * 1.22f, .02f), (size * 1.16f, .045f), (0, .045f)], 9, 0xDDF6F8);
                if (isLaid)
                    kit.Lathe([(size, .02f), (size * .97f, .14f), (size * .86f, .2f), (0, .2f)], 7,
                        ring => ((Paint)Slate).Lighter(ring == 2 ? .22f : ring * .08f));
                else
                    using (kit.At(0, .04f, 0))
                        kit.Ball(size * .8f, .2f, size * .7f, (_, facing) => ((Paint)0x6F8C86).Mix(0x8FB27A, Math.Clamp(facing.Y, 0, 1)), 1, .2f);
            }
        }
        if (isLaid)
            return;
        using (kit.At(.55f, 0, 1.05f, scale: .8f)) kit.Reeds();
    }
}
