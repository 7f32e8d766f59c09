namespace Corvane.Bake.Models;

/// <summary>How the people of the town look.</summary>
static class Cast
{
    public static IReadOnlyDictionary<string, PersonLook> All { get; } = new Dictionary<string, PersonLook>
    {
        ["ted"] = new(Palette.Skin, 0xC8803A, HairStyle.Short, 0xFFF3DA, Outfit.Dungarees, 0x5DA845) { Hat = Headwear.Straw, HasFreckles = true },
        ["lisa"] = new(0xF7CDA8, 0xB5705A, HairStyle.Bun, 0xE2847A, Outfit.Apron, 0xFFF8EC) { Trousers = 0x8A5A6E, Girth = 1.08f, Holds = Spoon },
        ["meylin"] = new(0xF3CFA4, 0x2B2430, HairStyle.Short, Palette.White, Outfit.Dress, 0x34508A) { HasGlasses = true, Shoes = Palette.Navy, Holds = Folder },
        ["william"] = new(Palette.Skin, 0xD5D3CE, HairStyle.Short, Palette.White, Outfit.Waistcoat, 0x9A7650)
        {
            Trousers = 0x6B5A4A,
            HasMoustache = true,
            Height = 1.1f,
            Girth = .94f,
            Holds = Drawing,
        },
        ["sam"] = new(0xD99A6C, 0x4A3024, HairStyle.Short, 0x8FC0E8, Outfit.Waistcoat, 0x3F6FB5)
        {
            Trousers = Palette.Navy,
            Hat = Headwear.Cap,
            HatPaint = 0x3F6FB5,
            HatBand = 0x2C4F86,
            Girth = 1.1f,
            Wears = Satchel,
        },
        ["eric"] = new(0xE8B088, 0xF3F0EA, HairStyle.Short, Palette.White, Outfit.Coat, 0x35507E)
        {
            Trousers = Palette.Navy,
            HasBeard = true,
            Hat = Headwear.Captain,
            HatPaint = Palette.White,
            HatBand = 0x2C4266,
            Girth = 1.05f,
        },
        ["lily"] = new(0xF7CDA8, 0xC8652E, HairStyle.Curls, 0xFFF3DA, Outfit.Dungarees, 0xE97C9B) { Shoes = 0x6E8A4A, Hat = Headwear.Flowers, Holds = Bouquet },
        ["ray"] = new(0xC98A5C, 0x2E2320, HairStyle.Short, Palette.White, Outfit.Waistcoat, 0x7A6BB5) { Trousers = Palette.Iron, Wears = Camera },
        ["victoria"] = new(0x9C6238, 0x35241F, HairStyle.Braid, Palette.White, Outfit.Coat, 0x3E8E5A) { Scarf = Palette.Wheat, HatBand = Palette.Red, Holds = Folder },
        ["avani"] = new(0xB5794A, 0x2A2026, HairStyle.Puffs, Palette.Wheat, Outfit.Overall, 0xF0803A) { Shoes = Palette.WoodDark },
        ["jeff"] = new(0xF0B890, 0x8A5A34, HairStyle.Short, 0xF6E3B4, Outfit.Waistcoat, 0x9A7A4A)
        {
            Trousers = 0x7A6242,
            Hat = Headwear.Explorer,
            HatPaint = 0xC9A46A,
            HatBand = 0x7A4A28,
            Scarf = Palette.Red,
            HasMoustache = true,
            Girth = 1.22f,
            Holds = Drawing,
        },
        ["ivy"] = new(0xF7CDA8, 0xF0CF7A, HairStyle.Short, 0xF6E3C6, Outfit.Coat, 0x8A5A34)
        {
            Trousers = 0xB59A6A,
            Hat = Headwear.Pilot,
            HatPaint = 0x8A5230,
            HatBand = Palette.Wheat,
            Scarf = 0xF3EDE0,
        },
        ["professor"] = new(Palette.Skin, 0xF7F4EE, HairStyle.Wild, Palette.White, Outfit.Coat, 0x4A4F9E)
        {
            HasGlasses = true,
            HasMoustache = true,
            Shoes = Palette.Rose,
            Wears = Stars,
        },
        ["ocean"] = new(0x8A5532, 0x2E2320, HairStyle.Short, Palette.White, Outfit.Overall, 0x2FB5B0)
        {
            Hat = Headwear.Racer,
            HatPaint = 0x2FA0A8,
            HatBand = Palette.White,
            Scarf = Palette.White,
        },
        ["bureauCitizen"] = new(0xF3BE95, 0x5C3A28, HairStyle.Short, 0xFFF7E8, Outfit.Coat, 0x8A6BB5) { Holds = Drawing },
        ["citizen1"] = new(Palette.Skin, 0x8A4B2A, HairStyle.Braids, 0xE2574C, Outfit.Dungarees, Palette.Denim),
        ["citizen2"] = new(0xD99A6C, 0xD8743A, HairStyle.Short, 0x2FA59A, Outfit.Shirt, 0xF5C243) { HasBeard = true },
        ["citizen3"] = new(0xC98A5C, 0x2F2430, HairStyle.Long, 0xF5C243, Outfit.Dress, 0xE97C9B),
        ["citizen4"] = new(0xF4C9A6, 0xE9E4DC, HairStyle.Bun, 0xB98BD0, Outfit.Coat, 0x7FB5A0) { HasGlasses = true },
        ["citizen5"] = new(0x7E4D2E, 0x2E2320, HairStyle.Short, 0xFFF3DA, Outfit.Waistcoat, 0xE2574C) { Hat = Headwear.Cap, HatPaint = 0x6B5A8A, HatBand = 0x4A3E66 },
        ["builder"] = new(0xE0A878, 0x5C3A28, HairStyle.Short, 0xF6E3B4, Outfit.Overall, 0x4C7FC4) { Hat = Headwear.HardHat, HatPaint = 0xFFC13A, Holds = Hammer },
    };

    static void Spoon(Kit kit)
    {
        kit.Limb(new(0, -.05f, .05f), new(0, .2f, .14f), .022f, .022f, Palette.WoodLight, 6);
        using (kit.At(0, .26f, .16f)) kit.Ball(.06f, .08f, .03f, Palette.WoodLight, 1, smooth: true);
    }

    static void Folder(Kit kit)
    {
        using var _ = kit.At(.04f, -.12f, .06f, 20, 0, 8);
        kit.Box(.34f, .27f, .06f, Palette.Red, .02f);
        for (int i = 0; i < 3; i++)
            using (kit.At(-.1f + i * .1f, .26f, 0)) kit.Box(.06f, .05f, .03f, i == 1 ? Palette.Blue : Palette.Wheat, 0);
    }

    /// <summary>A rolled-up plan.</summary>
    static void Drawing(Kit kit)
    {
        kit.Limb(new(.02f, -.06f, -.2f), new(.02f, .08f, .3f), .055f, .055f, Palette.White, 8);
        kit.Limb(new(.02f, .005f, .02f), new(.02f, .02f, .08f), .062f, .062f, Palette.Blue, 8);
    }

    static void Hammer(Kit kit)
    {
        kit.Limb(new(0, -.06f, .04f), new(0, .28f, .12f), .025f, .022f, Palette.Wood, 6);
        using (kit.At(0, .28f, .13f)) kit.Box(.09f, .09f, .24f, Palette.Iron, .02f);
    }

    static void Bouquet(Kit kit)
    {
        using var _ = kit.At(0, .02f, .08f, 0, 14);
        kit.Lathe([(.02f, -.14f), (.09f, .06f), (0, .06f)], 6, 0xFFF3DA);
        for (int i = 0; i < 5; i++)
            using (kit.At(MathF.Cos(i * 1.26f) * .07f, .1f + i % 2 * .04f, MathF.Sin(i * 1.26f) * .07f))
                kit.Ball(.05f, .045f, .05f, i % 3 == 0 ? Palette.Red : i % 3 == 1 ? Palette.Wheat : Palette.Pink, 1);
    }

    static void Satchel(Kit kit)
    {
        for (int i = 0; i < 6; i++)
        {
            // Follows the chest from the right shoulder to the left hip.
            static Vector3 Strap(int at) => new(-.2f + at * .09f, .24f - at * .09f, .045f - MathF.Pow(at * .09f - .2f, 2) * 1.4f - MathF.Max(0, 2 - at) * .05f);
            kit.Limb(Strap(i), Strap(i + 1), .032f, .032f, 0x7A4A28, 5);
        }
        using (kit.At(.36f, -.42f, -.12f, 60)) kit.Box(.32f, .26f, .14f, 0x9A5F34, .03f);
    }

    static void Camera(Kit kit)
    {
        foreach (int side in Solids.Sides) kit.Limb(new(side * .1f, .02f, 0), new(side * .14f, .28f, -.12f), .012f, .012f, Palette.Ink, 4);
        using (kit.At(0, -.08f, .03f)) kit.Box(.22f, .15f, .09f, Palette.Iron, .02f);
        using (kit.At(0, 0, .08f, 0, 90)) kit.Lathe([(.055f, 0), (.055f, .05f), (0, .05f)], 10, ring => ring == 1 ? Palette.Glass : Palette.Ink);
    }

    static void Stars(Kit kit)
    {
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(-.16f, .06f), (.18f, -.08f), (-.14f, -.26f), (.16f, -.36f)])
            using (kit.At(x, y, .035f - MathF.Abs(x) * .25f, x * 140)) kit.Star(.055f, Palette.WheatLight);
    }
}
