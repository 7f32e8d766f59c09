namespace Corvane.Bake.Models;

/// <summary>Defines the looks of all characters.</summary>
static class Cast
{
    static readonly PersonLook Victoria = new(0x9C6238, 0x35241F, HairStyle.Braid, Palette.White, Outfit.Coat, 0x3E8E5A)
    {
        Scarf = Palette.Wheat,
        HatBand = Palette.Red,
        Holds = Folder,
        HasLashes = true,
        Posture = new(Arm.Praising, Arm.Hugging with { Holds = Book }) { Look = new(3, 0, -5) },
        Mood = Mood.Glad,
    };

    public static IReadOnlyDictionary<string, PersonLook> All { get; } = new Dictionary<string, PersonLook>
    {
        ["ted"] = new(Palette.Skin, 0xC8803A, HairStyle.Short, 0xFFF3DA, Outfit.Dungarees, 0x5DA845)
        {
            Hat = Headwear.Straw,
            HasFreckles = true,
            Eyes = 0x5E9A4A,
            Posture = new(Arm.Waving, Arm.OnHip) { Look = new(-7, -2, -6), Lean = 3 },
            Mood = Mood.Glad,
        },
        ["lisa"] = new(0xF7CDA8, 0xB5705A, HairStyle.Bun, 0xE2847A, Outfit.Apron, 0xFFF8EC)
        {
            Trousers = 0x8A5A6E,
            Girth = 1.08f,
            HasLashes = true,
            Holds = Spoon,
            Posture = new(Arm.OnHip, Arm.Holding) { Look = new(4, 2, -6) },
            Mood = Mood.Warm,
        },
        ["meylin"] = new(0xF3CFA4, 0x2B2430, HairStyle.Bob, Palette.White, Outfit.Dress, 0x34508A)
        {
            HasGlasses = true,
            HasLashes = true,
            Shoes = Palette.Navy,
            Holds = Folder,
            Posture = new(Arm.Hugging with { Holds = Folder }, Arm.Explaining) { Look = new(-4, 0, 4) },
        },
        ["william"] = new(Palette.Skin, 0xD5D3CE, HairStyle.Short, Palette.White, Outfit.Waistcoat, 0x9A7650)
        {
            Trousers = 0x6B5A4A,
            HasMoustache = true,
            Height = 1.1f,
            Girth = .94f,
            Holds = Drawing,
            Eyes = 0x6A93B5,
            HatBand = 0x8A4F6E,
            Posture = new(Arm.Hanging with { Holds = Drawing }, Arm.Thinking) { Look = new(6, -7, -5) },
            Mood = Mood.Dreamy,
        },
        ["sam"] = new(0xD99A6C, 0x4A3024, HairStyle.Short, 0x8FC0E8, Outfit.Waistcoat, 0x3F6FB5)
        {
            Trousers = Palette.Navy,
            Hat = Headwear.Cap,
            HatPaint = 0x3F6FB5,
            HatBand = 0x2C4F86,
            Girth = 1.1f,
            Wears = Satchel,
            Posture = new(Arm.Hanging, Arm.Offering with { Holds = Letter }) { Look = new(-5, 0, 5), Lean = 2 },
            Mood = Mood.Talking,
        },
        ["eric"] = new(0xE8B088, 0xF3F0EA, HairStyle.Short, Palette.White, Outfit.Coat, 0x35507E)
        {
            Trousers = Palette.Navy,
            HasBeard = true,
            Hat = Headwear.Captain,
            HatPaint = Palette.White,
            HatBand = 0x2C4266,
            Girth = 1.05f,
            Eyes = 0x4F86B5,
            Posture = new(Arm.FoldedOver, Arm.Folded) { Look = new(-6, 0, 0) },
            Mood = Mood.Dry,
        },
        ["lily"] = new(0xF7CDA8, 0xC8652E, HairStyle.Curls, 0xFFF3DA, Outfit.Dungarees, 0xE97C9B)
        {
            Shoes = 0x6E8A4A,
            Hat = Headwear.Flowers,
            Holds = Bouquet,
            HasLashes = true,
            HasFreckles = true,
            Eyes = 0x4FA07A,
            Posture = new(Arm.OnHip, Arm.Holding) { Look = new(-2, 0, 9), Lean = -3 },
            Mood = Mood.Playful,
        },
        ["ray"] = new(0xC98A5C, 0x2E2320, HairStyle.Short, Palette.White, Outfit.Waistcoat, 0x7A6BB5)
        {
            Trousers = Palette.Iron,
            Wears = Camera,
            Posture = new(Arm.Holding with { Holds = Notebook }, Arm.Explaining with { Grip = Grip.Fist, Holds = Pencil }) { Look = new(5, -3, -5), Bow = 3 },
            Mood = Mood.Amazed,
        },
        ["victoria"] = Victoria,
        ["avani"] = new(0xB5794A, 0x2A2026, HairStyle.Puffs, Palette.Wheat, Outfit.Overall, 0xF0803A)
        {
            Shoes = Palette.WoodDark,
            HatBand = Palette.Teal,
            HasLashes = true,
            Posture = new(Arm.OnHip, Arm.Cheering with { Holds = Spanner }) { Look = new(-3, -3, 5), Lean = -3 },
            Mood = Mood.Bold,
        },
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
            Posture = new(Arm.Offering, Arm.Holding) { Look = new(3, -3, -4) },
            Mood = Mood.Merry,
        },
        ["ivy"] = new(0xF7CDA8, 0xF0CF7A, HairStyle.Short, 0xF6E3C6, Outfit.Coat, 0x8A5A34)
        {
            Trousers = 0xB59A6A,
            Hat = Headwear.Pilot,
            HatPaint = 0x8A5230,
            HatBand = Palette.Wheat,
            Scarf = 0xF3EDE0,
            HasLashes = true,
            Eyes = 0x4C8FC9,
            Posture = new(Arm.OnHip, Arm.Saluting) { Look = new(3, -2, -5), Lean = 2 },
            Mood = Mood.Bold,
        },
        ["professor"] = new(Palette.Skin, 0xF7F4EE, HairStyle.Wild, Palette.White, Outfit.Coat, 0x4A4F9E)
        {
            HasGlasses = true,
            HasMoustache = true,
            Shoes = Palette.Rose,
            Wears = Stars,
            Eyes = 0x5F87C9,
            Posture = new(Arm.Holding with { Holds = Spyglass }, Arm.Explaining) { Look = new(-4, -4, 6) },
            Mood = Mood.Amazed,
        },
        ["ocean"] = new(0x8A5532, 0x2E2320, HairStyle.Short, Palette.White, Outfit.Overall, 0x2FB5B0)
        {
            Hat = Headwear.Racer,
            HatPaint = 0x2FA0A8,
            HatBand = Palette.White,
            Scarf = Palette.White,
            Posture = new(Arm.Holding with { Holds = RaceFlag }, Arm.Praising) { Look = new(-4, 0, 5), Lean = 2 },
            Mood = Mood.Bold,
        },
        ["bureauCitizen"] = new(0xF3BE95, 0x5C3A28, HairStyle.Short, 0xFFF7E8, Outfit.Coat, 0x8A6BB5) { Holds = Drawing },
        ["citizen1"] = new(Palette.Skin, 0x8A4B2A, HairStyle.Braids, 0xE2574C, Outfit.Dungarees, Palette.Denim),
        ["citizen2"] = new(0xD99A6C, 0xD8743A, HairStyle.Short, 0x2FA59A, Outfit.Shirt, 0xF5C243) { HasBeard = true },
        ["citizen3"] = new(0xC98A5C, 0x2F2430, HairStyle.Long, 0xF5C243, Outfit.Dress, 0xE97C9B),
        ["citizen4"] = new(0xF4C9A6, 0xE9E4DC, HairStyle.Bun, 0xB98BD0, Outfit.Coat, 0x7FB5A0) { HasGlasses = true },
        ["citizen5"] = new(0x7E4D2E, 0x2E2320, HairStyle.Short, 0xFFF3DA, Outfit.Waistcoat, 0xE2574C)
        {
            Hat = Headwear.Cap,
            HatPaint = 0x6B5A8A,
            HatBand = 0x4A3E66
        },
        // Victoria with the pole with which she lights the town's lamps.
        ["lamplighter"] = Victoria with { Holds = LampPole, Posture = new(Arm.Hanging, Arm.Holding with { Holds = LampPole }) { Look = new(-4, -6, 0) } },
        // These children cheer when the player reaches a new level.
        ["cheeringGirl"] = new(Palette.Skin, 0x9A5B34, HairStyle.Braids, 0xE2574C, Outfit.Dungarees, Palette.Denim)
        {
            Hat = Headwear.Straw,
            HatBand = Palette.Red,
            HasLashes = true,
            Posture = new(Arm.Hanging, Arm.Waving) { Look = new(4, -2, 6), Lean = -3 },
            Mood = Mood.Glad,
        },
        ["cheeringBoy"] = new(Palette.Skin, 0xD08A3C, HairStyle.Short, 0x6DB33F, Outfit.Dungarees, Palette.Denim)
        {
            Hat = Headwear.Cap,
            HatPaint = 0x4C9BD6,
            HatBand = Palette.White,
            HasFreckles = true,
            Posture = new(Arm.Waving, Arm.Hanging) { Look = new(-4, -2, -6), Lean = 3 },
            Mood = Mood.Glad,
        },
        // Avatars that players can choose.
        ["avatarFarmer"] = new(Palette.Skin, 0x9A5B34, HairStyle.Braids, 0xE2574C, Outfit.Dungarees, Palette.Denim)
        {
            Hat = Headwear.Straw,
            HasFreckles = true
        },
        ["avatarCook"] = new(0xD99A6C, 0x4A3024, HairStyle.Bun, Palette.White, Outfit.Apron, 0xF2B8C6) { Scarf = Palette.Red },
        ["avatarPilot"] = new(0x9C6238, 0x2E2320, HairStyle.Short, 0xF6E3C6, Outfit.Coat, 0x8A5A34)
        {
            Hat = Headwear.Pilot,
            HatPaint = 0x8A5230,
            HatBand = Palette.Wheat,
            Scarf = 0xE2574C
        },
        ["avatarArtist"] = new(0xF7CDA8, 0x5A4AA0, HairStyle.Curls, 0xFFF3DA, Outfit.Overall, 0x5FC9C0) { Scarf = Palette.Wheat },
        ["avatarScientist"] = new(0xC98A5C, 0x35241F, HairStyle.Wild, 0x8FC0E8, Outfit.Coat, Palette.White) { HasGlasses = true },
        ["builder"] = new(0xE0A878, 0x5C3A28, HairStyle.Short, 0xF6E3B4, Outfit.Overall, 0x4C7FC4)
        {
            Hat = Headwear.HardHat,
            HatPaint = 0xFFC13A,
            Holds = Hammer
        },
    };

    /// <summary>The characters that appear in dialogues or on screens, and therefore need a large picture.</summary>
    public static IReadOnlyList<string> Figures { get; } =
    [
        "ted", "lisa", "meylin", "william", "sam", "eric", "lily", "ray", "victoria", "avani", "jeff", "ivy", "professor", "ocean",
        "lamplighter", "cheeringGirl", "cheeringBoy", Cat
    ];

    const string Cat = "zazoza";

    public static void Figure(Kit kit, string name)
    {
        if (name == Cat)
            SleepingCat.Build(kit);
        else
            kit.Figure(All[name]);
    }

    /// <summary>Builds a character for a portrait. The arms hang down, so that no hand covers the face.</summary>
    public static void Bust(Kit kit, string name)
    {
        var look = All[name];
        kit.Figure(look with { Posture = Posture.Standing with { Look = look.Posture.Look } });
    }

    /// <summary>Builds a pole with a flame at its end, with which lamps are lit.</summary>
    static void LampPole(Kit kit)
    {
        kit.Limb(new(.02f, -.4f, .02f), new(-.36f, 1.3f, .1f), .024f, .02f, Palette.WoodLight, 6);
        using (kit.At(-.38f, 1.38f, .1f)) kit.Ball(.07f, .11f, .07f, Palette.Wheat, 1, smooth: true);
    }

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

    /// <summary>Builds a rolled-up construction plan.</summary>
    static void Drawing(Kit kit)
    {
        kit.Limb(new(.02f, -.06f, -.2f), new(.02f, .08f, .3f), .055f, .055f, Palette.White, 8);
        kit.Limb(new(.02f, .005f, .02f), new(.02f, .02f, .08f), .062f, .062f, Palette.Blue, 8);
    }

    static void Letter(Kit kit)
    {
        using var _ = kit.At(-.03f, .05f, .03f, 12, -12, 10);
        kit.Box(.27f, .18f, .016f, Palette.White, .006f);
        foreach (int side in Solids.Sides) kit.Limb(new(side * .125f, .165f, .01f), new(0, .075f, .012f), .005f, .005f, 0xD9B98A, 5);
        using (kit.At(0, .08f, .012f)) kit.Ball(.026f, .026f, .01f, Palette.Red, 1, smooth: true);
    }

    static void Notebook(Kit kit)
    {
        using var _ = kit.At(-.05f, -.06f, .05f, -14, -24);
        kit.Box(.2f, .27f, .035f, Palette.Teal, .01f);
        using (kit.At(0, .012f, .02f)) kit.Box(.18f, .246f, .012f, Palette.White, .004f);
        for (int i = 0; i < 4; i++) kit.Limb(new(-.06f, .2f - i * .045f, .034f), new(i == 3 ? 0 : .06f, .2f - i * .045f, .034f), .004f, .004f, 0xB9A88F, 4);
    }

    static void Pencil(Kit kit)
    {
        kit.Limb(new(.02f, -.07f, .03f), new(-.03f, .15f, .05f), .017f, .017f, Palette.Wheat, 6);
        kit.Limb(new(-.03f, .15f, .05f), new(-.037f, .18f, .053f), .018f, .016f, Palette.Rose, 6);
        kit.Limb(new(.02f, -.07f, .03f), new(.03f, -.115f, .026f), .016f, .003f, 0xF0D3A0, 6);
    }

    static void Book(Kit kit)
    {
        using var _ = kit.At(-.02f, -.13f, .01f, 8, 0, -8);
        kit.Box(.27f, .34f, .07f, 0xC2493E, .012f);
        using (kit.At(.008f, .01f, 0)) kit.Box(.27f, .32f, .05f, Palette.White, .004f);
        using (kit.At(0, .17f, .04f)) kit.Star(.06f, Palette.Wheat);
    }

    static void Spanner(Kit kit)
    {
        kit.Limb(new(0, -.1f, .01f), new(0, .2f, .01f), .024f, .024f, 0xB9C4CC, 8);
        foreach (int side in Solids.Sides)
            kit.Limb(new(side * .02f, .2f, .01f), new(side * .055f, .29f, .01f), .034f, .024f, 0xB9C4CC, 8);
    }

    static void Spyglass(Kit kit)
    {
        using var _ = kit.At(0, -.02f, 0, -24, 34);
        using (kit.At(0, -.16f, 0))
            kit.Lathe([(0, 0), (.04f, 0), (.04f, .15f), (.052f, .155f), (.052f, .3f), (.066f, .31f), (.066f, .4f), (.05f, .4f), (0, .38f)],
                12, ring => ring is 3 or 5 ? Palette.Wheat : ring == 7 ? Palette.GlassLight : 0x9A5230, 40);
    }

    static void RaceFlag(Kit kit)
    {
        kit.Limb(new(0, -.2f, .01f), new(0, .44f, .02f), .014f, .014f, Palette.WoodLight, 8);
        kit.Surface((u, v) => new(.012f + u * .27f, .24f + v * .19f + MathF.Sin(u * 5) * .018f, .02f + MathF.Sin(u * 6) * .03f), 6, 4,
            (at, _) => ((int)((at.X - .012f) / .045f) + (int)((at.Y - .2f) / .0475f)) % 2 == 0 ? Palette.Ink : Palette.White,
            new(.1f, .3f, -3), 60, twoSided: true);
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
            // The strap runs across the chest, from the right shoulder to the left hip.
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
