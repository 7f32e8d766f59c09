namespace Corvane.Bake.Models;

/// <summary>Builds monuments for the squares of the town.</summary>
static class Monuments
{
    public static void Heart(this Kit kit, float size, Paint paint)
    {
        Vector2 Point(float turn)
        {
            var (sin, cos) = MathF.SinCos(turn);
            return new Vector2(16 * sin * sin * sin, 13 * cos - 5 * MathF.Cos(2 * turn) - 2 * MathF.Cos(3 * turn) - MathF.Cos(4 * turn)) * size / 32;
        }
        kit.Extrude([.. Enumerable.Range(0, 24).Select(i => Point(i * MathF.Tau / 24))], size * .28f, paint, paint * .85f);
    }

    public static void LoveSign(this Kit kit)
    {
        using (kit.Part(BuriedFinds.Stand, 0, 0, 0))
        {
            kit.Box(2.5f, .22f, .7f, Palette.Stone, .05f);
            using (kit.At(-1.1f, .2f, .28f)) kit.Flower(1);
            using (kit.At(1.1f, .2f, .28f)) kit.Flower(3);
        }
        using (kit.At(-.86f, .22f, 0, 6))
        {
            kit.Box(.2f, .95f, .22f, Palette.Wheat, .04f);
            foreach (float y in (ReadOnlySpan<float>)[0, .79f])
                using (kit.At(0, y, 0)) kit.Box(.46f, .16f, .22f, Palette.Wheat, .04f);
        }
        using (kit.At(-.06f, .74f, 0)) kit.Heart(.95f, Palette.Red);
        using (kit.At(.84f, .22f, 0, -6)) kit.Extrude(LetterC(.74f, .95f, .18f), .22f, Palette.Teal);
    }

    /// <summary>Returns the outline of the letter C, standing on y = 0.</summary>
    static Vector2[] LetterC(float width, float height, float stroke)
    {
        const int Parts = 12;
        const float Opening = .85f;
        Vector2 Point(int i, float inside)
        {
            var (sin, cos) = MathF.SinCos(Opening + i * (MathF.Tau - 2 * Opening) / Parts);
            return new(cos * (width / 2 - inside), height / 2 + sin * (height / 2 - inside));
        }
        return [.. Enumerable.Range(0, Parts + 1).Select(i => Point(i, 0)), .. Enumerable.Range(0, Parts + 1).Select(i => Point(Parts - i, stroke))];
    }

    public static void Fountain(this Kit kit)
    {
        kit.Lathe([(2.3f, 0), (2.3f, .12f), (0, .12f)], 20, 0xE9DCC0);
        kit.Lathe([(1.75f, .1f), (1.7f, .2f), (1.82f, .55f), (1.82f, .65f), (1.5f, .65f), (1.5f, .42f), (0, .42f)], 18,
            ring => ring == 5 ? Palette.Water : Palette.Stone);
        using (kit.At(0, .4f, 0))
            kit.Lathe([(.4f, 0), (.2f, .2f), (.18f, .85f), (.9f, 1.12f), (.94f, 1.2f), (.78f, 1.2f), (0, 1.12f)], 14,
                ring => ring == 5 ? Palette.GlassLight : Palette.Cream);
        using (kit.At(0, 1.5f, 0))
            kit.Lathe([(.16f, 0), (.1f, .6f), (.38f, .76f), (.36f, .82f), (0, .86f)], 10, ring => ring == 3 ? Palette.GlassLight : Palette.Cream);
        for (int i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8);
            kit.Limb(new(cos * .9f, 1.58f, sin * .9f), new(cos * 1.16f, .42f, sin * 1.16f), .045f, .03f, 0xCFF2F0, 5);
        }
        using (kit.At(0, 2.4f, 0)) kit.Ball(.12f, .2f, .12f, 0xCFF2F0);
    }

    public static void Anchor(this Kit kit)
    {
        Pedestal(kit);
        using var _ = kit.At(0, .75f, 0, 0, 0, 8);
        kit.Limb(new(0, .1f, 0), new(0, 1.5f, 0), .1f, .09f, Palette.Navy);
        for (int i = 0; i < 10; i++)
        {
            var (from, to) = (MathF.SinCos(3.35f + i * .28f), MathF.SinCos(3.35f + (i + 1) * .28f));
            kit.Limb(new(.75f * from.Cos, .85f + .75f * from.Sin, 0), new(.75f * to.Cos, .85f + .75f * to.Sin, 0), .09f, .09f, Palette.Navy);
        }
        foreach (int side in Solids.Sides)
            using (kit.At(side * .74f, .72f, 0, 0, 0, side * -20)) kit.Lathe([(.2f, 0), (0, .3f)], 4, Palette.Navy);
        kit.Limb(new(-.42f, 1.28f, 0), new(.42f, 1.28f, 0), .075f, .075f, Palette.Wheat);
        using (kit.At(0, 1.68f, 0, 0, 90)) Ring(kit, .17f, .05f, Palette.Navy);
    }

    static void Ring(Kit kit, float radius, float thickness, Paint paint)
    {
        for (int i = 0; i < 10; i++)
        {
            var (from, to) = (MathF.SinCos(i * MathF.Tau / 10), MathF.SinCos((i + 1) * MathF.Tau / 10));
            kit.Limb(new(radius * from.Cos, 0, radius * from.Sin), new(radius * to.Cos, 0, radius * to.Sin), thickness, thickness, paint, 6);
        }
    }

    /// <summary>Builds a spool of thread with a needle.</summary>
    public static void LoomMonument(this Kit kit)
    {
        Pedestal(kit);
        using var _ = kit.At(0, .75f, 0);
        kit.Lathe([(.55f, 0), (.55f, .14f), (.16f, .16f)], 12, Palette.WoodLight);
        using (kit.At(0, .16f, 0))
            kit.Lathe([(.3f, 0), (.46f, .12f), (.44f, .28f), (.46f, .44f), (.44f, .6f), (.46f, .76f), (.42f, .92f), (.26f, 1.06f)], 12,
                ring => ring % 2 == 0 ? 0xE97C9B : 0xF5A8BC);
        using (kit.At(0, 1.2f, 0)) kit.Lathe([(.16f, 0), (.5f, .04f), (.5f, .18f), (0, .2f)], 12, Palette.WoodLight);
        kit.Limb(new(-.75f, .5f, .5f), new(.6f, 1.1f, .52f), .05f, .02f, 0xDCE8F1);
    }

    static void Pedestal(Kit kit)
    {
        using var _ = kit.Part(BuriedFinds.Stand, 0, 0, 0);
        kit.Box(1.6f, .35f, 1.6f, Palette.Stone, .06f);
        using (kit.At(0, .35f, 0)) kit.Box(1.15f, .4f, 1.15f, Palette.Cream, .05f);
        using (kit.At(0, .44f, .57f)) kit.Box(.6f, .2f, .03f, Palette.Wheat, .01f);
    }

    public static void StarTelescope(this Kit kit)
    {
        Pedestal(kit);
        using (kit.At(0, .75f, 0)) kit.TelescopeOnStand(Palette.Wheat);
        using (kit.At(-.45f, 1.05f, .5f)) kit.Star(.2f, Palette.WheatLight);
    }

    public static void PaperBoats(this Kit kit)
    {
        using (kit.Part(BuriedFinds.Stand, 0, 0, 0))
            kit.Lathe([(1.35f, 0), (1.3f, .2f), (1.08f, .2f), (1.05f, .1f), (0, .1f)], 16, ring => ring == 3 ? Palette.Water : Palette.Stone);
        foreach (var (x, z, turn, paint) in (ReadOnlySpan<(float, float, float, int)>)[
            (-.52f, .3f, 48, 0xF7B9C2),
            (.42f, .36f, 14, 0xFFD9A0),
            (.16f, -.5f, 32, Palette.White)
        ])
            using (kit.At(x, .1f, z, turn)) PaperBoat(kit, .62f, paint);
    }

    static void PaperBoat(Kit kit, float size, Paint paint)
    {
        Vector3 bow = new(size * .8f, size * .42f, 0), stern = new(-size * .8f, size * .42f, 0);
        foreach (int side in Solids.Sides)
        {
            // The sides of the boat are almost upright. If they leaned outwards, the viewer would see only their dark undersides.
            Vector3 Low(float along) => new(along * size, 0, side * size * .24f);
            kit.Sheet(paint * (side > 0 ? 1 : .94f), Low(-.42f), Low(.42f), bow, new(0, size * .34f, side * size * .27f), stern);
            kit.Sheet(paint * (side > 0 ? .98f : .9f),
                new(-size * .38f, size * .12f, side * size * .12f), new(size * .38f, size * .12f, side * size * .12f), new(0, size, 0));
        }
    }

    public static void FlowerCart(this Kit kit)
    {
        using (kit.At(0, .42f, 0)) kit.Box(1.5f, .4f, .9f, Palette.Teal, .05f);
        using (kit.At(0, .78f, 0)) kit.Flowers(16, .42f);
        foreach (int side in Solids.Sides)
        {
            using (kit.At(-.25f, .36f, side * .52f, 90)) kit.Wheel(.36f, .1f, Palette.WoodLight);
            kit.Limb(new(.7f, .6f, side * .36f), new(1.35f, .72f, side * .3f), .05f, .04f, Palette.Wood, 6);
        }
        using (kit.At(-.55f, .8f, -.3f)) kit.Limb(new(0, 0, 0), new(0, 1, 0), .04f, .04f, Palette.White, 6);
        using (kit.At(.05f, 1.8f, -.55f)) kit.Awning(1.7f, Palette.Pink, 1, .25f);
    }

    public static void SongClock(this Kit kit)
    {
        using (kit.Part(BuriedFinds.Stand, 0, 0, 0))
        {
            kit.Box(.9f, .26f, .9f, Palette.Stone, .05f);
            using (kit.At(0, .26f, 0)) kit.Lathe([(.22f, 0), (.14f, .16f), (.12f, 1.4f), (.2f, 1.5f)], 10, 0x3E8E86);
        }
        using (kit.At(0, 1.75f, 0))
        {
            kit.Box(1, 1, .6f, Palette.Wheat, .08f);
            using (kit.At(0, .5f, .3f)) kit.Clock(.4f);
            using (kit.At(.5f, .5f, 0, 90)) kit.Clock(.26f);
            using (kit.At(0, 1, 0)) kit.Gable(.72f, .5f, .9f, 0x3E8E86, 3, 3, .08f, Palette.White);
            using (kit.At(0, 1.62f, 0)) kit.Ball(.1f, .14f, .1f, Palette.Wheat);
        }
    }

    public static void KiteTree(this Kit kit)
    {
        kit.Oak();
        foreach (var (x, y, z, paint, tail) in (ReadOnlySpan<(float, float, float, int, int)>)
            [(1.2f, 2.6f, 1, Palette.Red, Palette.Wheat), (-1, 3.1f, .9f, Palette.Wheat, Palette.Blue), (.2f, 3.7f, .8f, Palette.Blue, Palette.Pink)])
            using (kit.At(x, y, z, 10, -12, 18))
            {
                kit.Extrude([new(0, .5f), new(.32f, .1f), new(0, -.45f), new(-.32f, .1f)], .04f, paint);
                for (int bow = 0; bow < 3; bow++)
                    using (kit.At(MathF.Sin(bow * 2) * .08f, -.62f - bow * .2f, 0)) kit.Box(.16f, .07f, .04f, tail, 0);
            }
    }

    public static void GlassWhale(this Kit kit)
    {
        kit.Lathe([(1.6f, 0), (1.55f, .2f), (0, .2f)], 16, Palette.Stone);
        // The whale is turned, because from the front it looks like a ball with fins.
        using var _ = kit.At(0, .95f, 0, -48);
        kit.Whale();
    }

    /// <summary>Builds a whale of glass, without a pedestal.</summary>
    public static void Whale(this Kit kit)
    {
        kit.Ball(.75f, .68f, 1.1f,
            (at, facing) => ((Paint)0x5BB8DC).Mix(0xA9E4F2, Math.Clamp(at.Y + .2f, 0, 1)).Mix(0xEAF8FA, Math.Clamp(-facing.Y * 2.5f - .2f, 0, 1)),
            3, smooth: true);
        kit.Limb(new(0, .1f, -.9f), new(0, .62f, -1.55f), .32f, .1f, 0x5BB8DC, 10);
        foreach (int side in Solids.Sides)
        {
            using (kit.At(side * .3f, .78f, -1.66f, side * 34, 0, side * 20)) kit.Ball(.36f, .07f, .17f, 0x5BB8DC, 2, smooth: true);
            using (kit.At(side * .78f, -.2f, .1f, 0, 0, side * -35)) kit.Ball(.34f, .07f, .2f, 0x4BA4CA, 2, smooth: true);
            using (kit.At(side * .56f, .06f, .72f)) kit.Ball(.06f, .08f, .06f, Palette.Ink, 2);
        }
        for (int i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
            kit.Limb(new(0, .62f, .3f), new(cos * .3f, 1.25f, .3f + sin * .3f), .04f, .06f, 0xDDF7FA, 6);
        }
    }

    public static void MoonBridge(this Kit kit, float length = 4.6f, float width = 1.6f)
    {
        const int steps = 12;
        Vector3 Deck(float at) => new((at / steps - .5f) * length, .12f + .95f * MathF.Sin(at / steps * MathF.PI), 0);
        for (int i = 0; i < steps; i++)
        {
            kit.Beam(Deck(i), Deck(i + 1), width, .16f, i % 2 == 0 ? Palette.WoodLight : Palette.Plank);
            foreach (int side in Solids.Sides)
            {
                Vector3 edge = new(0, 0, side * width / 2), rail = edge + new Vector3(0, .62f, 0);
                kit.Beam(Deck(i) + rail, Deck(i + 1) + rail, .1f, .1f, Palette.Red);
                if (i % 2 == 0) kit.Beam(Deck(i) + edge, Deck(i) + rail, .1f, .1f, Palette.Red);
            }
        }
        foreach (int x in Solids.Sides)
            foreach (int z in Solids.Sides)
                using (kit.At(x * length / 2, 0, z * width / 2))
                    kit.Lathe([(.14f, 0), (.14f, .85f), (.2f, .9f), (0, 1.1f)], 8, ring => ring == 0 ? Palette.Red : Palette.Wheat);
    }
}
