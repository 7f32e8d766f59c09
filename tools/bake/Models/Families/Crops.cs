namespace Corvane.Bake.Models;

/// <summary>Builds fields of two by two cells, and the crops that grow on them.</summary>
/// <remarks>Growth ranges from 0 to 1: first seedlings, then the plant, and finally its fruit.</remarks>
static class Crops
{
    const float Seedling = .3f, Ripe = .75f;

    /// <summary>The look of a field's soil.</summary>
    /// <param name="Tone">The brightness of the soil. 1 is normal.</param>
    /// <param name="Pebbles">The number of pebbles.</param>
    /// <param name="Clods">The number of clods of earth.</param>
    /// <param name="Straws">The number of straws.</param>
    sealed record Soil(float Tone, int Pebbles = 0, int Clods = 0, int Straws = 0);

    /// <summary>The variants of soil, which make neighbouring fields differ slightly.</summary>
    static readonly Soil[] Soils =
    [
        new(1),
        new(.93f, Pebbles: 9, Clods: 2),
        new(1.06f, Clods: 3, Straws: 8),
        new(.97f, Pebbles: 2, Clods: 12),
        new(1.02f, Pebbles: 4, Straws: 3)
    ];

    /// <summary>The methods that build an empty field, one for each variant of the soil. The first variant is the plainest.</summary>
    public static IEnumerable<Action<Kit>> Fields => Soils.Select(soil => (Action<Kit>)(kit => kit.Field(soil)));

    /// <summary>Builds an empty field: a wooden frame with dark soil and four raised rows.</summary>
    static void Field(this Kit kit, Soil soil)
    {
        foreach (int side in Solids.Sides)
        {
            using (kit.At(side * 1.57f, 0, 0)) kit.Box(.13f, .22f, 3.27f, Palette.WoodLight, .03f);
            using (kit.At(0, 0, side * 1.57f)) kit.Box(3.27f, .215f, .13f, Palette.WoodLight, .03f);
        }
        kit.Box(3, .1f, 3, (Paint)Palette.SoilDark * soil.Tone, 0);
        for (int row = 0; row < 4; row++)
        {
            float x = -1.08f + row * .72f;
            kit.Surface((u, v) => new(x + (u - .5f) * .68f, .08f + .15f * MathF.Sin(u * MathF.PI), (v - .5f) * 3.02f), 4, 3,
                (_, _) => (Paint)Palette.Soil * (soil.Tone * kit.Random(.95f, 1.05f)), new(x, -5, 0));
        }
        Scatter(soil.Pebbles, () => Lump(Palette.StoneDark, kit.Random(.05f, .09f)));
        Scatter(soil.Clods, () => Lump((Paint)Palette.SoilDark * soil.Tone, kit.Random(.07f, .13f)));
        Scatter(soil.Straws, () => kit.Beam(new(-.11f, .02f, 0), new(.11f, .04f, 0), .03f, .02f, Palette.Straw));

        void Lump(Paint paint, float size) => kit.Ball(size, size * .7f, size * .8f, paint * kit.Random(.9f, 1.05f), 1, .2f);

        // Places small objects at random between two rows, or beside the first or last one.
        void Scatter(int count, Action thing)
        {
            for (int i = 0; i < count; i++)
                using (kit.At(-1.44f + .72f * (int)kit.Random(0, 5), .1f, kit.Random(-1.35f, 1.35f), kit.Random(0, 360)))
                    thing();
        }
    }

    public static void Grain(Kit kit, float growth, Paint ear, Paint stem) => Plant(kit, 6, () =>
    {
        if (growth < Seedling) Sprout(kit, Palette.LeafLight);
        else Ears(kit, growth, ear, ((Paint)Palette.Leaf).Mix(stem, growth * growth));
    });

    static void Ears(Kit kit, float growth, Paint ear, Paint stem)
    {
        float height = .35f + .45f * growth;
        for (int i = 0; i < 4; i++)
            using (kit.At(0, 0, 0, i * 90 + kit.Random(-25, 25), kit.Random(5, 13)))
            {
                var top = new Vector3(0, height * kit.Random(.9f, 1.1f), 0);
                kit.Sheet(stem, new(-.03f, 0, 0), new(.03f, 0, 0), top);
                if (growth < .6f) continue;
                // Without bumps and stripes, an ear of grain would look like a tulip.
                using (kit.At(0, top.Y - .05f, 0, 0, kit.Random(8, 24)))
                    kit.Lathe(
                        kit.IsFar
                            ? [(0, 0), (.085f, .1f), (.06f, .2f), (.08f, .3f), (0, .54f)]
                            : [(0, 0), (.08f, .08f), (.055f, .15f), (.085f, .23f), (.055f, .3f), (.075f, .37f), (0, .56f)],
                        4, ring => ((Paint)Palette.LeafLight).Mix(ear, (growth - .6f) / .4f) * (ring % 2 == 0 ? 1.08f : .9f));
            }
        for (int i = 0; i < 2; i++) Leaf(kit, i * 180 + 40, .38f, .045f, 1, .25f, stem);
    }

    public static void Maize(Kit kit, float growth, Paint cob) => Plant(kit, 3, () =>
    {
        if (growth < Seedling)
        {
            Sprout(kit, Palette.Leaf);
            return;
        }
        float height = .5f + 1.15f * growth;
        kit.Lathe([(.055f, 0), (.03f, height)], 4, 0x7FB24A);
        for (int i = 0; i < 6; i++)
            using (kit.At(0, height * (.12f + i * .14f), 0))
                Leaf(kit, i * 137, .62f - i * .05f, .085f, .62f, .75f, ((Paint)Palette.LeafDark).Mix(Palette.LeafLight, i * .13f));
        using (kit.At(0, height, 0))
            for (int i = 0; i < 3; i++) Leaf(kit, i * 120, .12f, .03f, 2.2f, -.4f, 0xE9CF7A);
        if (growth < Ripe) return;
        for (int i = 0; i < 2; i++)
            using (kit.At(0, height * (.38f + i * .16f), 0, i * 170 + 30, 24))
            {
                using (kit.At(0, 0, .07f))
                    kit.Lathe([(.04f, 0), (.11f, .1f), (.1f, .26f), (0, .42f)], 6, ring => ring == 0 ? Palette.Leaf : cob * (ring == 2 ? 1.08f : 1));
                Leaf(kit, -25, .2f, .08f, 1.2f, -.4f, Palette.LeafLight);
            }
    });

    /// <summary>Builds sunflowers, each with one large head.</summary>
    public static void Sunflower(Kit kit, float growth) => Plant(kit, 3, () =>
    {
        if (growth < Seedling)
        {
            Sprout(kit, Palette.Leaf);
            return;
        }
        float height = .45f + .85f * growth;
        kit.Lathe([(.06f, 0), (.04f, height)], 4, 0x7FB24A);
        for (int i = 0; i < 4; i++)
            using (kit.At(0, height * (.2f + i * .17f), 0)) Leaf(kit, i * 95, .36f, .13f, .5f, .45f, i % 2 == 0 ? Palette.Leaf : Palette.LeafDark);
        // All flowers face roughly the same way, like real sunflowers.
        using var head = kit.At(0, height, .04f, kit.Random(-15, 25), 62);
        if (growth < Ripe)
        {
            kit.Ball(.13f, .12f, .13f, Palette.LeafLight, 0);
            return;
        }
        for (int i = 0; i < 9; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 9);
            kit.Sheet(i % 2 == 0 ? Palette.Wheat : 0xFFB52E,
                new(0, 0, 0), new(cos * .2f - sin * .1f, .03f, sin * .2f + cos * .1f),
                new(cos * .36f, .02f, sin * .36f), new(cos * .2f + sin * .1f, .03f, sin * .2f - cos * .1f));
        }
        kit.Lathe([(.17f, 0), (.16f, .06f), (0, .09f)], 7, Palette.WoodDark);
    }, isTurned: false);

    public static void Root(Kit kit, float growth, Paint root, Paint leaf) => Plant(kit, 4, () =>
    {
        if (growth < Seedling)
        {
            Sprout(kit, leaf);
            return;
        }
        if (growth < Ripe)
        {
            Leaves(.28f + .2f * growth, 1.25f);
            return;
        }
        // The root rises above the soil, so that players can see its colour from a distance.
        kit.Lathe([(.11f, -.04f), (.18f, .12f), (.2f, .2f), (.1f, .27f), (0, .28f)], 7, ring => root * (.9f + .06f * ring));
        using (kit.At(0, .22f, 0)) Leaves(.34f, 1.7f);

        void Leaves(float length, float rise)
        {
            for (int i = 0; i < 6; i++) Leaf(kit, i * 60, length, .075f, rise + i % 2 * .5f, .15f, leaf * (i % 2 == 0 ? 1 : 1.12f));
        }
    });

    /// <summary>Builds small bushes with berries or other round fruit.</summary>
    /// <param name="growth">The growth, from 0 to 1.</param>
    /// <param name="fruit">The colour of the fruit.</param>
    /// <param name="size">The radius of a fully grown bush.</param>
    /// <param name="berry">The radius of one berry.</param>
    /// <param name="count">The number of berries on each bush.</param>
    public static void Bush(Kit kit, float growth, Paint fruit, float size, float berry, int count) => Plant(kit, 3, () =>
    {
        if (growth < Seedling)
        {
            Sprout(kit, Palette.Leaf);
            return;
        }
        float radius = size * (.55f + .45f * growth);
        using var _ = kit.At(0, radius * .75f, 0);
        kit.Ball(radius, radius * .92f, radius,
            (_, facing) => ((Paint)Palette.LeafDark).Mix(Palette.LeafLight, Math.Clamp(facing.Y * .45f + .42f, 0, 1)), 1, .22f);
        bool blooms = growth < Ripe;
        for (int i = 0; i < count; i++)
        {
            float up = .75f - 1.15f * (i + .5f) / count, outwards = MathF.Sqrt(1 - up * up);
            var (sin, cos) = MathF.SinCos(i * 2.4f + .4f);
            using (kit.At(radius * outwards * cos, radius * .92f * up, radius * outwards * sin))
                if (blooms) kit.Ball(.05f, .05f, .05f, Palette.White, 0);
                else kit.Ball(berry, berry * 1.05f, berry, (_, facing) => fruit.Lighter(Math.Clamp(facing.Y - .35f, 0, .25f)), berry > .1f ? 1 : 0);
        }
    });

    /// <summary>Builds small bushes with hanging peppers.</summary>
    public static void Pepper(Kit kit, float growth, Paint fruit) => Plant(kit, 3, () =>
    {
        if (growth < Seedling)
        {
            Sprout(kit, Palette.Leaf);
            return;
        }
        kit.Lathe([(.05f, 0), (.04f, .3f * growth)], 4, 0x7FB24A);
        for (int i = 0; i < 8; i++)
            using (kit.At(0, .12f + i % 3 * .14f * growth, 0))
                Leaf(kit, i * 47, .42f * growth, .12f, .6f, .3f, ((Paint)Palette.LeafDark).Mix(Palette.Leaf, i % 3 * .5f));
        if (growth < Ripe) return;
        for (int i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 1.05f);
            using (kit.At(cos * .26f, .5f + i % 2 * .12f, sin * .26f, 0, sin * 30, -cos * 30 + 180))
                kit.Lathe([(0, 0), (.075f, .05f), (.06f, .18f), (0, .36f)], 5, ring => ring == 0 ? Palette.LeafDark : fruit * (1 + ring * .04f));
        }
    });

    /// <summary>Builds lavender: many thin stems with long blossoms.</summary>
    public static void Lavender(Kit kit, float growth, Paint blossom) => Plant(kit, 4, () =>
    {
        if (growth < Seedling)
        {
            Sprout(kit, 0x8DB583);
            return;
        }
        float height = .3f + .3f * growth;
        for (int i = 0; i < 7; i++)
            using (kit.At(0, 0, 0, i * 51, kit.Random(8, 24)))
            {
                kit.Sheet(0x8DB583, new(-.025f, 0, 0), new(.025f, 0, 0), new(0, height, 0));
                if (growth >= .6f)
                    using (kit.At(0, height - .06f, 0))
                        kit.Lathe([(0, 0), (.075f, .08f), (.055f, .2f), (0, .34f)], 4,
                            ring => (growth < Ripe ? ((Paint)0x8DB583).Mix(blossom, .5f) : blossom) * (.92f + ring * .1f));
            }
    });

    public static void Cabbage(Kit kit, float growth) => Plant(kit, 3, () =>
    {
        if (growth < Seedling)
        {
            Sprout(kit, 0x8CC47A);
            return;
        }
        for (int i = 0; i < 8; i++) Leaf(kit, i * 45, .2f + .16f * growth, .17f, .45f + i % 2 * .3f, 0, ((Paint)0x5DA85A).Mix(0xA9DB7C, i % 2));
        float heart = .24f * growth;
        if (growth >= Ripe)
            using (kit.At(0, .14f, 0)) kit.Ball(heart, heart * .9f, heart, (_, facing) => (Paint)0xB5E08A * (.92f + .12f * facing.Y), 1, .06f);
    });

    public static void Gourd(Kit kit, float growth, Paint fruit, Paint rib) => Plant(kit, 2, () =>
    {
        if (growth < Seedling)
        {
            Sprout(kit, Palette.Leaf);
            return;
        }
        for (int i = 0; i < 6; i++)
            Leaf(kit, i * 60, .34f + .14f * growth, .15f, .28f + i % 2 * .15f, .25f, ((Paint)Palette.LeafDark).Mix(Palette.Leaf, i % 2 * .8f));
        if (growth < .5f) return;
        float radius = .1f + .25f * growth, low = radius * .8f;
        var paint = growth < Ripe ? ((Paint)0x9CBF4A, (Paint)0x7FA53C) : (fruit, rib);
        kit.Surface((u, v) =>
        {
            float turn = u * MathF.Tau, up = (v - .5f) * MathF.PI, width = radius * MathF.Cos(up) * (1 + .07f * MathF.Cos(turn * 6));
            return new(width * MathF.Cos(turn), low * (1 + .92f * MathF.Sin(up)), width * MathF.Sin(turn));
        }, 12, 5, (at, _) => ((int)(MathF.Atan2(at.Z, at.X) / MathF.Tau * 12 + 24) & 1) == 0 ? paint.Item1 : paint.Item2, new(0, low, 0));
        using (kit.At(0, low * 1.85f, 0, 0, 0, 12)) kit.Lathe([(.05f, 0), (.03f, .13f), (0, .14f)], 5, 0x7C9A3C);
    });

    /// <summary>Builds a plant in every position of a field with four rows. The sizes vary slightly.</summary>
    /// <param name="inRow">The number of plants in a row.</param>
    /// <param name="plant">Builds one plant.</param>
    /// <param name="isTurned">Whether each plant is rotated at random.</param>
    static void Plant(Kit kit, int inRow, Action plant, bool isTurned = true)
    {
        using (kit.Unseen())
            kit.Field(Soils[0]);
        for (int row = 0; row < 4; row++)
            for (int i = 0; i < inRow; i++)
                using (kit.At(
                    -1.08f + row * .72f + kit.Random(-.03f, .03f), .2f, (i + .5f) * 2.7f / inRow - 1.35f + kit.Random(-.05f, .05f),
                    isTurned ? kit.Random(0, 360) : 0, scale: kit.Random(.9f, 1.1f)))
                    plant();
    }

    static void Sprout(Kit kit, Paint paint)
    {
        for (int i = 0; i < 3; i++) Leaf(kit, i * 120 + kit.Random(0, 40), .26f, .07f, .8f, .3f, paint);
    }

    /// <summary>Builds a folded leaf from four triangles, whose two sides have different shades.</summary>
    /// <param name="yaw">The direction in which the leaf grows, in degrees.</param>
    /// <param name="length">The length of the leaf.</param>
    /// <param name="width">Half the width of the leaf.</param>
    /// <param name="rise">How steeply the leaf rises.</param>
    /// <param name="droop">How far the tip of the leaf hangs down.</param>
    static void Leaf(Kit kit, float yaw, float length, float width, float rise, float droop, Paint paint)
    {
        using var _ = kit.At(0, 0, 0, yaw);
        Vector3 foot = default, fold = new(0, rise * length - width * .35f, length * .48f), tip = new(0, (rise - droop) * length, length);
        Vector3 left = new(-width, rise * length, length * .45f), right = new(width, rise * length, length * .45f);
        foreach (int side in Solids.Sides)
        {
            var inside = new Vector3(0, side * 9, 0);
            var shade = side < 0 ? paint : paint * .8f;
            kit.Face(inside, shade, foot, left, fold);
            kit.Face(inside, shade * .92f, foot, fold, right);
            kit.Face(inside, shade.Lighter(.07f), left, tip, fold);
            kit.Face(inside, shade, fold, tip, right);
        }
    }
}
