namespace Corvane.Bake.Models;

/// <summary>Builds gates, beacons, boats, clouds and camps for expeditions and tales.</summary>
static class Upriver
{
    const float ArchHalf = 1.25f, ArchFoot = 1.5f;

    /// <summary>The angle of each half of the open gate, in degrees.</summary>
    const float LeafTurn = 68;

    /// <summary>Triangles of a cloud below this height are removed, because the ground hides them.</summary>
    const float Buried = -.6f;

    /// <summary>Builds a cloud for the expedition land in the gallery. The game itself uses <see cref="CloudBank"/>.</summary>
    public static void CloudCover(this Kit kit, int puffs)
    {
        for (int i = 0; i < puffs; i++)
        {
            float turn = i * 2.4f + kit.Random(0, .6f), far = i == 0 ? 0 : .7f + .06f * puffs, radius = i == 0 ? 1.15f : kit.Random(.55f, .85f);
            using (kit.At(far * MathF.Cos(turn), radius * .6f, far * MathF.Sin(turn)))
                kit.Ball(radius, radius * .82f, radius,
                    (_, facing) => ((Paint)0xA8C0EA).Mix(0xFFFFFF, Math.Clamp(facing.Y * .8f + .62f, 0, 1)), 2, .03f, smooth: true);
        }
    }

    /// <summary>Builds a cloud that covers a square and extends a little beyond it.</summary>
    /// <remarks>The model's colours contain only its brightness, from which the game's shader calculates the visible colours.</remarks>
    /// <param name="size">The length of the square's sides in cells of the expedition map, from 1 to 5.</param>
    public static void CloudBank(this Kit kit, int size)
    {
        const float Flat = .88f;
        float side = size * .5f * ModelBaker.UnitsPerCell, radius = .32f * side + .6f, turn = kit.Random(0, MathF.Tau);
        var puffs = new List<(Vector3 Middle, float Size)>();
        Puff(radius, 0, 0, .45f * radius, size == 1 ? 2 : 3);
        int feet = size == 1 ? 3 : size < 4 ? 4 : 7, shoulders = size < 3 ? 1 : size < 4 ? 3 : 4;
        for (int i = 0; i < feet; i++)
        {
            float small = radius * kit.Random(.5f, .72f), angle = turn + (i + kit.Random(-.2f, .2f)) * MathF.Tau / feet;
            var (sin, cos) = MathF.SinCos(angle);
            // Places these puffs along the outline of a square with slightly rounded corners.
            Puff(small, angle, .475f * side * MathF.Min(1.3f, 1 / MathF.Max(MathF.Abs(sin), MathF.Abs(cos))), small * kit.Random(.15f, .5f), 2);
        }
        for (int i = 0; i < shoulders; i++)
            Puff(radius * kit.Random(.42f, .62f), turn + (i + .5f + kit.Random(-.2f, .2f)) * MathF.Tau / shoulders,
                .68f * radius, radius * kit.Random(.7f, .95f), 2);

        var soup = kit.Soup;
        for (int i = 0; i < soup.Positions.Count; i++)
        {
            float height = Math.Clamp((soup.Positions[i].Y + .2f) / (1.4f * radius), 0, 1);
            soup.Paints[i] = new(height, height, height);
        }
        // Hundreds of clouds are visible at once, always from above, so all triangles that can't be seen are removed.
        for (int i = 0; i < soup.Count; i++)
            if (soup.Normals[3 * i].Y < -.6f || soup.Positions[3 * i].Y < Buried || puffs.Exists(puff => IsIn(puff, i)))
                soup.Parts[i] = Soup.Unseen;

        void Puff(float size, float angle, float far, float height, int detail)
        {
            var (sin, cos) = MathF.SinCos(angle);
            var middle = new Vector3(cos * far, height, sin * far);
            puffs.Add((middle, size));
            using (kit.At(middle.X, middle.Y, middle.Z))
                kit.Ball(size, size * Flat, size, 0xFFFFFF, detail, .02f, smooth: true);
        }

        // Because of its flat facets, a puff is slightly smaller than a round ball. The factor of 0.9 ensures that only hidden triangles are removed.
        bool IsIn((Vector3 Middle, float Size) puff, int triangle) =>
            Enumerable.Range(3 * triangle, 3).All(corner => ((soup.Positions[corner] - puff.Middle) / new Vector3(1, Flat, 1)).Length() < .9f * puff.Size);
    }

    /// <summary>Builds an old water gate. Its lower part is green, because it used to be under water.</summary>
    public static void RiverGate(this Kit kit, bool isOpen)
    {
        // The gate leads into this hill.
        using (kit.At(0, -.3f, -2.75f))
            kit.Ball(2.9f, 3.2f, 2.2f, (_, facing) => ((Paint)0x5E8F4A).Mix(0x93BF6B, Math.Clamp(facing.Y * .9f + .2f, 0, 1)), 3, .06f);
        foreach (var (x, y, z) in (ReadOnlySpan<(float, float, float)>)[(-1.9f, 1.7f, -2.1f), (1.6f, 2, -2.9f), (.3f, 2.9f, -2.7f), (2.1f, .9f, -3.2f)])
            using (kit.At(x, y, z)) kit.Ball(.5f, .42f, .5f, ((Paint)Palette.LeafDark).Mix(Palette.Leaf, kit.Random(.2f, 1)), 1, .2f);
        var arch = new List<Vector2>();
        for (int i = 0; i <= 12; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI * i / 12);
            arch.Add(new(-cos * ArchHalf, ArchFoot + sin * ArchHalf));
        }
        kit.Extrude([new(-2.3f, 0), new(-ArchHalf, 0), .. arch, new(ArchHalf, 0), new(2.3f, 0), new(2.3f, 3.3f), new(-2.3f, 3.3f)], .9f, 0xC9BFAE, 0xA79C8C);
        const int stones = 11;
        for (int i = 0; i < stones; i++)
        {
            float turn = 180 * (i + .5f) / stones;
            var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
            // The middle stone is larger than the others.
            using (kit.At(-cos * (ArchHalf - .05f), ArchFoot + sin * (ArchHalf - .05f), 0, 0, 0, 90 - turn))
                kit.Box(.35f, i == stones / 2 ? .52f : .42f, i == stones / 2 ? 1.12f : 1.02f, ((Paint)0xE4DAC7) * (i % 2 == 0 ? 1 : .92f), .03f, taper: -.3f);
        }
        foreach (int side in Solids.Sides)
            using (kit.At(side * 2.1f, 0, 0))
            {
                kit.Box(1.2f, 3.5f, 1.3f, 0xD2C8B6, .06f);
                // The lower part of the gate is green, because it used to be under water.
                kit.Box(1.28f, 1.25f, 1.38f, 0x6E8F62, .06f);
                using (kit.At(0, 1.25f, 0)) kit.Box(1.24f, .12f, 1.34f, 0xA3B58A, .03f);
                using (kit.At(0, 3.5f, 0)) kit.Box(1.45f, .26f, 1.55f, 0xE9DFCB, .05f);
                using (kit.At(0, 3.76f, 0, scale: .62f)) KeeperLamp(kit, isOpen);
                for (int i = 0; i < 6; i++)
                    using (kit.At(kit.Random(-.5f, .5f), kit.Random(.15f, 1.2f), .68f)) kit.Ball(.09f, .07f, .05f, i % 2 == 0 ? 0x4A5570 : 0xE9DFCB, 1);
                for (int i = 0; i < 4; i++)
                    using (kit.At(kit.Random(-.5f, .5f), 1.15f - i * .05f, .7f))
                        kit.Ball(.13f, .3f, .05f, ((Paint)0x4F8A4A).Mix(Palette.Leaf, kit.Random(0, .7f)), 1);
            }
        using (kit.At(0, 3.25f, 0)) kit.Box(3.6f, .3f, 1.2f, 0xE9DFCB, .05f);
        using (kit.At(0, 3.02f, .57f, 0, 90)) kit.Lathe([(.34f, 0), (.34f, .1f), (.26f, .14f), (0, .14f)], 16, ring => ring < 2 ? Palette.Honey : 0x8A5A2E);
        using (kit.At(0, 3.02f, .76f)) kit.Star(.2f, Palette.WheatLight);
        // The light behind the gate is hidden inside the hill until the gate opens.
        using (isOpen ? kit.At(0, 0, -.4f) : kit.Part("light", 0, 0, -1.6f))
            kit.Extrude([new(-ArchHalf, 0), new(ArchHalf, 0), .. Enumerable.Reverse(arch)], .06f, 0xFFE9A8);
        foreach (int side in Solids.Sides)
            using (isOpen ? kit.At(side * ArchHalf, 0, .1f, side * LeafTurn) : kit.Part($"leaf{side}", side * ArchHalf, 0, -.05f))
                Leaf(kit, side);
    }

    /// <summary>The movements of the closed gate: it stays closed, or opens.</summary>
    public static IReadOnlyList<Movement> Opening { get; } =
    [
        new("idle", 1, (pose, _) => Open(pose, 0), Loops: false),
        new("open", 1.6f, (pose, time) => Open(pose, 1 - MathF.Pow(1 - time, 3)), Loops: false),
    ];

    static void Open(Pose pose, float share)
    {
        pose.Set("light", forward: share > 0 ? 1.2f : 0);
        foreach (int side in Solids.Sides)
            pose.Set($"leaf{side}", yaw: side * LeafTurn * share, forward: .15f * share);
    }

    /// <summary>Builds one half of the gate. Its hinge is at x = 0.</summary>
    static void Leaf(Kit kit, int side)
    {
        const int planks = 4;
        float width = ArchHalf / planks;
        for (int i = 0; i < planks; i++)
        {
            float x = ArchHalf - (i + .5f) * width, height = ArchFoot + MathF.Sqrt(MathF.Max(0, ArchHalf * ArchHalf - x * x)) - .03f;
            using (kit.At(-side * (i + .5f) * width, 0, 0))
            {
                kit.Box(width * .95f, height, .16f, ((Paint)0x9A6540) * kit.Random(.9f, 1.08f), .02f);
                kit.Box(width * .96f, .95f, .18f, 0x5F7A4C, .02f);
            }
        }
        foreach (float y in (ReadOnlySpan<float>)[.45f, 1.35f])
            using (kit.At(-side * ArchHalf / 2, y, .08f)) kit.Box(ArchHalf * .94f, .15f, .08f, Palette.Iron, .02f);
        using (kit.At(-side * ArchHalf * .84f, 1.05f, .14f, 0, 90)) kit.Lathe([(.12f, 0), (.12f, .05f), (.07f, .06f)], 10, Palette.Honey);
    }

    /// <summary>Builds the head of a lantern.</summary>
    static void KeeperLamp(Kit kit, bool isLit)
    {
        kit.Lathe([(.3f, 0), (.22f, .14f), (.24f, .2f)], 8, Palette.Iron);
        using (kit.At(0, .2f, 0))
            kit.Lathe([(.24f, 0), (.4f, .36f), (.35f, .74f)], 8, ring => isLit ? ring == 0 ? 0xFFC850 : 0xFFE99A : ring == 0 ? 0x8FA3B5 : 0xB9C8D2);
        using (kit.At(0, .2f, 0)) kit.Lathe([(.5f, .7f), (.47f, .78f), (.22f, 1), (0, 1.16f)], 8, isLit ? Palette.BarnRed : 0x8A6A5A);
    }

    /// <summary>Builds a rowing boat with a lamp at its bow.</summary>
    public static void LampBoat(this Kit kit)
    {
        using var afloat = kit.Part("boat", 0, 0, 0);
        kit.Rowboat(Palette.Teal);
        using (kit.At(0, .2f, .95f)) kit.Limb(new(0, 0, 0), new(0, .8f, 0), .05f, .04f, Palette.WoodDark, 6);
        using (kit.At(0, .95f, .95f, scale: .62f)) KeeperLamp(kit, isLit: true);
    }

    /// <summary>Builds the boat of <see cref="LampBoat"/> next to a jetty.</summary>
    public static void MooredLampBoat(this Kit kit)
    {
        kit.Jetty();
        using (kit.At(1.7f, 0, .6f)) kit.LampBoat();
    }

    /// <summary>Builds a trading ship with three lamps: one at the bow, and one at each end of the pole that holds the sail.</summary>
    public static void LampShip(this Kit kit)
    {
        kit.Ship(0x9C5A34, 0xFFB84A, Palette.Teal);
        foreach (var (x, y, z, size) in (ReadOnlySpan<(float, float, float, float)>)[
            (0, 1.73f, 2.5f, .62f),
            (.86f, 2.34f, .31f, .66f),
            (-.86f, 2.34f, .31f, .66f)
        ])
        {
            kit.Beam(new(x, y - .12f, z), new(x, y, z), .03f, .03f, Palette.WoodDark);
            using (kit.At(x, y - .1f - 1.5f * size, z, scale: size)) KeeperLamp(kit, isLit: true);
        }
    }

    /// <summary>Builds a beacon: a round tower with a large lamp.</summary>
    /// <param name="isLit">Whether the beacon is in use. Otherwise it is dark and overgrown.</param>
    public static void Beacon(this Kit kit, bool isLit)
    {
        kit.Lathe([(1.5f, 0), (1.45f, .3f), (1.15f, .34f), (.95f, 2.5f), (1.15f, 2.7f), (1.15f, 2.85f), (0, 2.85f)], 10,
            ring => ring < 2 ? Palette.Stone : ring == 2 ? isLit ? 0xFBEBCB : 0xD9CDB6 : Palette.WoodLight);
        using (kit.At(0, 1.35f, 0)) kit.Lathe([(1.07f, 0), (1.02f, .5f)], 10, isLit ? Palette.BarnRed : 0xB5806A);
        using (kit.At(0, .3f, 1.02f, 0, -5)) kit.Door(.6f, 1, isLit ? Palette.Teal : 0x6F7F78, Palette.White);
        using (kit.At(0, 2.85f, 0, scale: 1.75f)) KeeperLamp(kit, isLit);
        for (int i = 0; i < 10; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 10);
            using (kit.At(cos * 1.05f, 2.85f, sin * 1.05f)) kit.Box(.07f, .34f, .07f, Palette.White, 0);
        }
        if (isLit)
            return;
        for (int i = 0; i < 26; i++)
        {
            float turn = 1.9f + i * .09f, height = .2f + MathF.Abs(MathF.Sin(i * 1.7f)) * 1.9f;
            using (kit.At(MathF.Cos(turn) * (1.2f - height * .08f), height, MathF.Sin(turn) * (1.2f - height * .08f)))
                kit.Ball(.22f, .2f, .2f, ((Paint)Palette.LeafDark).Mix(Palette.Leaf, kit.Random(0, 1)), 1, .15f);
        }
    }

    public static void Bramble(this Kit kit)
    {
        for (int i = 0; i < 9; i++)
        {
            float turn = i * .7f, reach = kit.Random(.45f, .8f), height = kit.Random(.45f, .85f);
            var (sin, cos) = MathF.SinCos(turn);
            Vector3 top = new(cos * reach * .45f, height, sin * reach * .45f), end = new(cos * reach, .04f, sin * reach);
            kit.Limb(new(0, 0, 0), top, .05f, .04f, 0x8A5A5E, 5);
            kit.Limb(top, end, .04f, .025f, 0x9A6A6A, 5);
            using (kit.At(top.X, top.Y, top.Z)) kit.Ball(.24f, .17f, .24f, ((Paint)0x2F7F5B).Mix(Palette.Leaf, kit.Random(0, .5f)), 1, .25f);
            using (kit.At(end.X * .8f, height * .5f, end.Z * .8f)) kit.Ball(.19f, .14f, .19f, ((Paint)0x2F7F5B).Mix(Palette.Leaf, kit.Random(0, .6f)), 1, .25f);
            using (kit.At(top.X * 1.3f, height * .92f, top.Z * 1.3f + .08f)) kit.Ball(.085f, .085f, .085f, 0x7A3F9E, 1, smooth: true);
        }
    }

    /// <summary>Builds a camp with a tent, and a kettle over a fire.</summary>
    public static void Camp(this Kit kit)
    {
        using (kit.At(-.5f, 0, -.4f, 20))
        {
            for (int i = 0; i < 5; i++)
                using (kit.At(0, 0, -.8f + i * .4f))
                    foreach (int side in Solids.Sides)
                        kit.Sheet(i % 2 == 0 ? 0xE2574C : Palette.White,
                            new(side * .95f, 0, -.2f), new(side * .95f, 0, .2f), new(0, 1.35f, .2f), new(0, 1.35f, -.2f));
            using (kit.At(0, 0, -.95f)) kit.Extrude([new(-.9f, 0), new(.9f, 0), new(0, 1.3f)], .04f, 0xF3DDB2);
            using (kit.At(0, 0, .7f)) kit.Extrude([new(-.8f, 0), new(.8f, 0), new(0, 1.2f)], .04f, 0x8A4A3A);
            kit.Limb(new(0, 0, 1.02f), new(0, 1.42f, 1.02f), .04f, .04f, Palette.Wood, 6);
        }
        using (kit.At(1.1f, 0, .55f))
        {
            for (int i = 0; i < 7; i++)
            {
                var (sin, cos) = MathF.SinCos(i * .9f);
                using (kit.At(cos * .38f, 0, sin * .38f)) kit.Ball(.13f, .1f, .13f, Palette.StoneDark, 1, .2f);
            }
            using (kit.At(0, .2f, 0)) kit.Ball(.17f, .26f, .17f, 0xFF9D3C, 1, .15f);
            using (kit.At(.02f, .2f, .08f)) kit.Ball(.1f, .17f, .1f, 0xFFE28A, 1, .1f);
            foreach (int side in Solids.Sides) kit.Limb(new(side * .5f, 0, 0), new(side * .08f, .95f, 0), .03f, .03f, Palette.Wood, 5);
            using (kit.At(0, .5f, 0)) kit.Lathe([(.12f, 0), (.19f, .08f), (.15f, .22f), (0, .26f)], 8, 0x3E8E86);
        }
    }
}
