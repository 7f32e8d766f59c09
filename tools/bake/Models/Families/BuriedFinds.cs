namespace Corvane.Bake.Models;

/// <summary>Builds large objects that players dig up, and then place as decorations. While an object is buried, players see it from the front.</summary>
static class BuriedFinds
{
    /// <summary>The name of the part below the object, such as a pedestal. It is hidden while the object is still buried.</summary>
    public const string Stand = "stand";

    /// <summary>Builds a giant key. The plate on its pedestal shows a keyhole.</summary>
    public static void Key(this Kit kit)
    {
        using (kit.Part(Stand, 0, 0, 0))
        {
            kit.Box(3, .34f, 1.25f, Palette.Stone, .07f);
            using (kit.At(0, .34f, 0)) kit.Box(2.5f, .16f, .85f, Palette.Cream, .04f);
            using (kit.At(0, .05f, .63f)) kit.Box(.62f, .24f, .04f, Palette.Wheat, .015f);
            using (kit.At(0, .2f, .66f)) kit.Ball(.05f, .05f, .02f, Palette.Ink, 1);
            using (kit.At(0, .08f, .655f)) kit.Box(.05f, .1f, .02f, Palette.Ink, 0);
            foreach (float x in (ReadOnlySpan<float>)[-.3f, .62f])
            {
                kit.Limb(new(x, .5f, 0), new(x, 1.04f, 0), .09f, .08f, Palette.WoodDark);
                foreach (int side in Solids.Sides) kit.Limb(new(x, 1.04f, 0), new(x, 1.3f, side * .22f), .07f, .06f, Palette.WoodDark, 6);
            }
        }
        Paint brass = 0xE8A62C, dark = 0xC07F22;
        using var _ = kit.At(0, 1.34f, 0);
        using (kit.At(-1.04f, 0, 0)) Hoop(kit, .5f, .16f, brass);
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(-1.72f, 0), (-1.04f, .68f), (-1.04f, -.68f)])
            using (kit.At(x, y, 0)) kit.Ball(.15f, .15f, .15f, dark, 2, smooth: true);
        kit.Limb(new(-.42f, 0, 0), new(1.5f, 0, 0), .14f, .13f, brass, 10);
        foreach (var (x, radius) in (ReadOnlySpan<(float, float)>)[(-.42f, .25f), (-.24f, .2f), (1.56f, .18f)])
            using (kit.At(x, 0, 0, 0, 0, 90)) kit.Lathe([(0, -.07f), (radius, -.06f), (radius, .06f), (0, .07f)], 12, dark, 40);
        foreach (var (x, width, length) in (ReadOnlySpan<(float, float, float)>)[(.9f, .24f, .62f), (1.3f, .28f, .74f)])
            using (kit.At(x, -length, 0)) kit.Box(width, length, .2f, brass, .05f);
    }

    /// <summary>Builds an upright ring.</summary>
    static void Hoop(Kit kit, float radius, float thickness, Paint paint)
    {
        const int steps = 24, facets = 10;
        int start = kit.Soup.Positions.Count;
        Vector3 Middle(float step) => new(radius * MathF.Cos(step * MathF.Tau / steps), radius * MathF.Sin(step * MathF.Tau / steps), 0);
        Vector3 Point(int step, int facet)
        {
            var (sin, cos) = MathF.SinCos(facet * MathF.Tau / facets);
            return Middle(step) * (1 + thickness * cos / radius) + new Vector3(0, 0, thickness * sin);
        }
        for (int step = 0; step < steps; step++)
            for (int facet = 0; facet < facets; facet++)
                kit.Face(Middle(step + .5f), paint, Point(step, facet), Point(step + 1, facet), Point(step + 1, facet + 1), Point(step, facet + 1));
        kit.Soup.Smooth(start, 60);
    }

    /// <summary>Builds the glass whale, turned to show its side, on a heap of earth with flowers.</summary>
    public static void BuriedWhale(this Kit kit)
    {
        using var large = kit.At(0, 0, 0, scale: 1.25f);
        using (kit.Part(Stand, 0, 0, 0))
        {
            kit.Lathe([(1.75f, 0), (1.6f, .16f), (1, .26f), (0, .3f)], 14, Palette.Soil);
            for (int i = 0; i < 7; i++)
            {
                var (sin, cos) = MathF.SinCos(i * .44f + .25f);
                using (kit.At(cos * 1.5f, .12f, sin * 1.5f, scale: .9f)) kit.Flower(i);
            }
        }
        using (kit.At(-.15f, .86f, 0, -76)) kit.Whale();
    }

    /// <summary>Builds a lantern that is much larger than usual.</summary>
    public static void BuriedLantern(this Kit kit)
    {
        using var small = kit.At(0, 0, 0, scale: .82f);
        using (kit.Part(Stand, 0, 0, 0))
            kit.Lathe([(1.06f, 0), (.84f, .16f), (.8f, .42f), (0, .44f)], 10, ring => ring == 2 ? Palette.WoodCut : Palette.Wood);
        using (kit.At(0, .42f, 0, scale: 2.1f))
        {
            kit.Lathe([(.36f, 0), (.34f, .1f), (.2f, .14f)], 8, Palette.Iron);
            using (kit.At(0, .1f, 0)) kit.LanternHead();
        }
        using (kit.At(0, 2.98f, 0)) Hoop(kit, .3f, .07f, Palette.Iron);
    }

    /// <summary>Builds a hot-air balloon that has landed.</summary>
    public static void LandedBalloon(this Kit kit)
    {
        using (kit.Part(Stand, 0, 0, 0))
        {
            kit.Lathe([(1.1f, 0), (1.04f, .16f), (0, .18f)], 14, Palette.Stone);
            for (int i = 0; i < 6; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 6 + .5f);
                using (kit.At(cos * .8f, .28f, sin * .8f)) kit.Ball(.18f, .14f, .18f, i % 2 == 0 ? 0xD9B98A : 0xC7A271, 1, .1f);
            }
        }
        using (kit.At(0, .17f, 0))
        {
            kit.Lathe([(.36f, 0), (.46f, .5f), (.52f, .52f), (.52f, .62f), (.42f, .62f), (.38f, .3f), (0, .3f)], 12,
                ring => ring is 1 or 2 ? Palette.Wood : ring == 0 ? 0xC98F4E : 0x8A5A2E);
            for (int i = 0; i < 8; i++)
            {
                var (sin, cos) = MathF.SinCos((i + .5f) * MathF.Tau / 8);
                kit.Limb(new(cos * .47f, .6f, sin * .47f), new(cos * .62f, 1.36f, sin * .62f), .025f, .025f, Palette.WoodDark, 4);
            }
        }
        const int panels = 12;
        ReadOnlySpan<int> paints = [Palette.Red, Palette.White, Palette.Wheat, Palette.White];
        for (int panel = 0; panel < panels; panel++)
        {
            Paint paint = paints[panel % paints.Length];
            int number = panel;
            kit.Surface((u, v) =>
            {
                var (sin, cos) = MathF.SinCos((number + u) * MathF.Tau / panels);
                // The balloon is round at the top and narrow at its opening. Each panel bulges a little.
                float turn = v * 2.62f, out_ = 1.36f * MathF.Sin(turn) * (1 + .05f * MathF.Sin(u * MathF.PI));
                return new(cos * out_, 2.72f + (turn < MathF.PI / 2 ? 1.26f : 1.42f) * MathF.Cos(turn), sin * out_);
            }, 3, 10, (_, _) => paint, new(0, 2.7f, 0), 50);
        }
        using (kit.At(0, 3.95f, 0)) kit.Ball(.16f, .08f, .16f, Palette.Wheat, 1, smooth: true);
    }

    /// <summary>Builds an umbrella from cloths of many colours.</summary>
    public static void GardenUmbrella(this Kit kit)
    {
        using (kit.Part(Stand, 0, 0, 0))
        {
            kit.Lathe([(1.05f, 0), (1, .2f), (.84f, .24f), (.8f, .16f), (0, .18f)], 14, ring => ring < 3 ? Palette.Stone : Palette.Soil);
            for (int i = 0; i < 9; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 9 + .3f);
                using (kit.At(cos * .6f, .16f, sin * .6f, scale: .8f)) kit.Flower(i);
            }
        }
        const float rim = 2.15f, height = 1.05f, radius = 1.6f;
        const int panels = 8;
        ReadOnlySpan<int> paints = [Palette.Red, Palette.Wheat, Palette.Teal, Palette.White, Palette.Orange, Palette.Blue, Palette.Pink, Palette.Leaf];
        for (int panel = 0; panel < panels; panel++)
        {
            Paint paint = paints[panel];
            int number = panel;
            kit.Surface((u, v) =>
            {
                var (sin, cos) = MathF.SinCos((number + u) * MathF.Tau / panels);
                // The cloth sags between the ribs, and its lower edge curves upwards.
                float slack = 4 * u * (1 - u), out_ = radius * MathF.Sin(v * 1.35f) / MathF.Sin(1.35f) * (1 - .07f * slack * v);
                return new(
                    cos * out_,
                    rim + height * (MathF.Cos(v * 1.35f) - MathF.Cos(1.35f)) / (1 - MathF.Cos(1.35f)) + .16f * slack * v * v * v,
                    sin * out_);
            }, 6, 6, (_, _) => paint, new(0, rim - 1, 0), 40, twoSided: true);
            var end = MathF.SinCos(panel * MathF.Tau / panels);
            using (kit.At(end.Cos * radius, rim, end.Sin * radius)) kit.Ball(.07f, .07f, .07f, Palette.WoodLight, 1, smooth: true);
            kit.Limb(new(0, rim - .25f, 0), new(end.Cos * radius * .62f, rim + .52f, end.Sin * radius * .62f), .025f, .025f, Palette.White, 4);
        }
        using (kit.At(0, rim + height - .03f, 0)) kit.Lathe([(.12f, 0), (.07f, .12f), (.05f, .34f), (0, .38f)], 8, Palette.Wood, 40);
        kit.Limb(new(0, .95f, 0), new(0, rim + height, 0), .065f, .06f, Palette.White);
        kit.Tube([
            (new(0, 1.08f, 0), .1f), (new(0, .6f, 0), .1f), (new(-.1f, .34f, 0), .1f),
            (new(-.34f, .24f, 0), .1f), (new(-.58f, .36f, 0), .1f), (new(-.64f, .62f, 0), .1f)
        ], (Paint)Palette.Wood, facets: 10);
    }

    /// <summary>Builds a stone cat with moss on its back.</summary>
    public static void StoneCat(this Kit kit)
    {
        using (kit.Part(Stand, 0, 0, 0))
        {
            kit.Box(1.6f, .3f, 1.05f, Palette.Stone, .06f);
            using (kit.At(0, .3f, 0)) kit.Box(1.4f, .14f, .86f, Palette.Cream, .03f);
            using (kit.At(0, .06f, .53f)) kit.Box(.44f, .18f, .03f, Palette.Wheat, .01f);
        }
        Paint stone = 0xB9B4AE, dark = 0x99938F, moss = 0x86AE55;
        using var _ = kit.At(0, .44f, 0);
        foreach (float x in (ReadOnlySpan<float>)[-.34f, .36f])
            foreach (int side in Solids.Sides)
            {
                kit.Limb(new(x, .42f, side * .15f), new(x, .08f, side * .15f), .12f, .1f, stone);
                using (kit.At(x - .05f, .07f, side * .15f)) kit.Ball(.14f, .08f, .11f, stone, 2, smooth: true);
            }
        using (kit.At(0, .58f, 0)) kit.Ball(.58f, .27f, .27f, (at, facing) => facing.Y > .62f && MathF.Sin(at.X * 9) > -.4f ? moss : stone, 3, smooth: true);
        // The tail has the shape of a question mark.
        kit.Tube([(new(.5f, .66f, 0), .09f), (new(.72f, .86f, 0), .09f), (new(.7f, 1.14f, 0), .085f), (new(.52f, 1.32f, 0), .08f), (new(.62f, 1.54f, 0), .07f)],
            stone, facets: 10);
        using (kit.At(-.5f, .98f, .05f, -38))
        {
            kit.Ball(.36f, .31f, .31f, stone, 3, smooth: true);
            foreach (int side in Solids.Sides)
            {
                using (kit.At(side * .21f, .22f, 0, 0, 0, side * -14)) kit.Lathe([(.14f, 0), (0, .25f)], 5, stone);
                // The eyes are carved and closed.
                kit.Tube([(new(side * .21f, .035f, .262f), .02f), (new(side * .155f, .085f, .278f), .026f), (new(side * .1f, .035f, .298f), .02f)],
                    dark * .55f, facets: 6);
                for (int i = 0; i < 2; i++) kit.Limb(new(side * .12f, -.09f - i * .04f, .3f), new(side * .36f, -.07f - i * .08f, .26f), .012f, .009f, dark, 4);
            }
            using (kit.At(0, -.1f, .25f)) kit.Ball(.15f, .1f, .1f, stone.Lighter(.25f), 2, smooth: true);
            using (kit.At(0, -.05f, .35f)) kit.Ball(.04f, .03f, .03f, dark * .7f, 1, smooth: true);
        }
    }
}
