namespace Corvane.Bake.Models;

/// <summary>Builds the clothes of figures.</summary>
static class Clothes
{
    const int Brass = 0xF7D27A;

    /// <summary>Returns the colour of the sleeves, and whether they cover the forearms.</summary>
    public static (Paint Paint, bool IsLong) Sleeve(PersonLook look) => look.Outfit switch
    {
        Outfit.Coat or Outfit.Overall => (look.Clothes, true),
        Outfit.Dress => (look.Shirt, true),
        _ => (look.Shirt, false),
    };

    public static Paint Cuff(PersonLook look) => look.Outfit switch
    {
        Outfit.Coat => look.Clothes * .82f,
        Outfit.Overall => look.Clothes * .85f,
        _ => look.Shirt * .95f,
    };

    public static void Legs(Kit kit, PersonLook look)
    {
        bool isBare = look.Outfit is Outfit.Dress or Outfit.Apron;
        var cloth = look.Outfit is Outfit.Dungarees or Outfit.Overall ? look.Clothes : look.Trousers;
        foreach (int side in Solids.Sides)
        {
            float x = side * .135f, step = side * .012f;
            if (isBare)
                kit.Tube([(new(x, .5f, 0), .09f), (new(x, .3f, .01f), .08f), (new(x + step, .1f, 0), .07f)],
                    look.Outfit == Outfit.Dress ? 0xF3E4D0 : look.Skin);
            else
            {
                kit.Tube([(new(x * .96f, .5f, 0), .142f), (new(x, .3f, .012f), .124f), (new(x + step, .15f, 0), .118f)], cloth);
                using (kit.At(x + step, .1f, 0)) kit.Lathe([(.08f, 0), (.126f, .004f), (.132f, .03f), (.13f, .06f), (.11f, .068f)], 12, cloth * .9f, 70);
            }
            using var foot = kit.At(x + side * .02f, 0, .045f, side * 9);
            using (kit.At(0, .034f, 0))
                kit.Ball(.112f, .056f, .178f, (_, _) => look.Shoes * .58f, 3, smooth: true, press: at => at with { Y = Math.Clamp(at.Y, -.6f, .6f) });
            using (kit.At(0, .062f, 0))
                kit.Ball(.104f, .088f, .168f, (_, _) => look.Shoes, 3, smooth: true,
                    press: at => at with { Y = MathF.Max(at.Y, -.4f) * (at.Z > 0 ? 1 - .18f * at.Z : 1) });
            using (kit.At(0, .1f, -.05f)) kit.Lathe([(.09f, 0), (.1f, .03f), (.104f, .06f), (.085f, .066f)], 12, look.Shoes * .92f, 70);
            for (int lace = 0; lace < 2; lace++)
                kit.Tube([
                    (new(-.045f, .128f - lace * .016f, .05f + lace * .036f), .009f),
                    (new(0, .146f - lace * .014f, .054f + lace * .036f), .009f),
                    (new(.045f, .128f - lace * .016f, .05f + lace * .036f), .009f)
                ], 0xF6E3C6, facets: 8);
        }
    }

    public static void Torso(Kit kit, PersonLook look, Skin body)
    {
        kit.Tube([(new(0, 1, 0), .09f), (new(0, 1.24f, .012f), .088f)], look.Skin * .97f);
        Wrap(kit, body, .52f, 1.085f, 0, look.Outfit == Outfit.Overall ? look.Clothes : look.Shirt);
        switch (look.Outfit)
        {
            case Outfit.Dungarees:
                Seat(kit, body, .665f, look.Clothes);
                Belt(kit, body, .665f, look.Clothes * .9f, .02f);
                Bib(kit, look, body, .68f, .2f, .36f);
                break;
            case Outfit.Apron:
                Apron(kit, look);
                break;
            case Outfit.Dress:
                Dress(kit, look);
                break;
            case Outfit.Coat:
                Coat(kit, look);
                break;
            case Outfit.Waistcoat:
                Seat(kit, body, .57f, look.Trousers);
                Waistcoat(kit, look, body);
                break;
            case Outfit.Overall:
                Overall(kit, look, body);
                break;
            default:
                Seat(kit, body, .57f, look.Trousers);
                Buttons(kit, body, look.Shirt * .8f, .012f, 0, .66f, .78f, .9f);
                break;
        }
        if (look.Scarf is { } scarf)
            Scarf(kit, body, scarf);
        else if (look.Outfit != Outfit.Dress)
            Collar(kit, body, look.Outfit == Outfit.Overall ? look.Clothes * .9f : look.Shirt.Lighter(.3f), look.Outfit == Outfit.Coat ? .045f : .02f);
        if (look.Wears is { } wears)
            using (kit.At(0, .78f, .3f * (1 + (look.Girth - 1) * .8f)))
                wears(kit);
    }

    /// <summary>Adds the upper part of trousers, from the waist to the top of the legs.</summary>
    static void Seat(Kit kit, Skin body, float top, Paint paint)
    {
        Wrap(kit, body, .5f, top, .012f, paint);
        float wide = body.At(.47f, .52f, .008f).X;
        using (kit.At(0, .52f, 0)) kit.Ball(wide, .13f, wide * .87f, (_, _) => paint, 4, smooth: true);
    }

    /// <summary>Adds a piece of cloth all around the body. Its lower edge is turned in.</summary>
    static void Wrap(Kit kit, Skin body, float low, float high, float lift, Paint paint)
    {
        const float around = MathF.Tau * .3f;
        kit.Surface(
            (u, v) => v == 0
                ? body.At((u - .5f) * around, low + .004f, lift - .045f)
                : body.At((u - .5f) * around, low + (high - low) * (v - .04f) / .96f, lift),
            72, 25, (_, _) => paint, new(0, (low + high) / 2, 0), 60);
    }

    static void Belt(Kit kit, Skin body, float height, Paint paint, float lift, float width = .045f)
    {
        const float around = MathF.Tau * .3f;
        ReadOnlySpan<(float Lift, float Up)> profile = [(-.02f, -.5f), (0, -.45f), (.004f, 0), (0, .45f), (-.02f, .5f)];
        var edge = profile.ToArray();
        kit.Surface((u, v) =>
        {
            var (over, up) = edge[(int)MathF.Round(v * 4)];
            return body.At((u - .5f) * around, height + up * width, lift + over);
        }, 72, 4, (_, _) => paint, new(0, height, 0), 60);
    }

    static void Buttons(Kit kit, Skin body, Paint paint, float lift, float x, params ReadOnlySpan<float> heights)
    {
        foreach (float height in heights)
        {
            var at = body.At(x, height, lift);
            using (kit.Turned(at, Vector3.UnitY, body.Out(x, height))) kit.Ball(.021f, .021f, .012f, paint, 3, smooth: true);
        }
    }

    /// <summary>Adds a pocket with round corners and a seam.</summary>
    static void Pocket(Kit kit, Skin body, float x, float top, float width, float height, Paint paint, float lift, float turn = 0)
    {
        kit.Patch(body, (x, top, turn), width, across => -height * (.78f + .22f * Skins.Round(across)), _ => 0, lift, paint, .016f);
        kit.Patch(body, (x, top, turn), width * .94f, _ => -.022f, _ => -.014f, lift + .002f, paint.Lighter(.35f));
    }

    static void Bib(Kit kit, PersonLook look, Skin body, float low, float height, float width)
    {
        kit.Patch(body, (0, low, 0), width, _ => -.03f, across => height * (.86f + .14f * MathF.Sqrt(Skins.Round(across))), .034f, look.Clothes, .036f);
        kit.Patch(body, (0, low, 0), width * .9f, _ => height - .032f, _ => height - .024f, .036f, look.Clothes.Lighter(.4f));
        Pocket(kit, body, 0, low + height * .62f, width * .5f, height * .44f, look.Clothes * .9f, .044f);
        foreach (int side in Solids.Sides)
        {
            float x = side * width * .4f;
            Strap(kit, body, side, x, low + height * .9f, look.Clothes, .05f);
            Buttons(kit, body, Brass, .056f, x, low + height * .86f);
            // This line is the opening of a trouser pocket.
            kit.Line(body, [(side * .2f, .62f, .006f), (side * .23f, .57f, .006f), (side * .3f, .55f, .006f)], look.Clothes * .72f, .016f);
        }
    }

    static void Strap(Kit kit, Skin body, int side, float x, float y, Paint paint, float lift) => kit.Tube([
        (body.At(x, y, lift - .012f), .036f),
        (body.At(x * 1.06f, .97f, .03f), .036f),
        (new(x * 1.02f, 1.075f, .05f), .036f),
        (new(x * .96f, 1.05f, -.12f), .036f),
        (new(side * .1f, .9f, -.27f), .036f)
    ], paint, .36f, new(x * .9f, .82f, -.02f));

    static void Apron(Kit kit, PersonLook look)
    {
        var skirt = FigureBody.CreateSkin(look, .34f);
        Wrap(kit, skirt, .2f, .68f, .014f, look.Trousers);
        kit.Patch(skirt, (0, .68f, 0), .6f, across => -.4f + .1f * across * across, across => .01f - .05f * across * across, .024f, look.Clothes, .014f);
        kit.Patch(skirt, (0, .68f, 0), .36f, _ => 0, across => .22f * (.84f + .16f * MathF.Sqrt(Skins.Round(across))), .03f, look.Clothes, .02f);
        Belt(kit, skirt, .68f, look.Clothes * .93f, .02f, .04f);
        Pocket(kit, skirt, 0, .57f, .28f, .13f, look.Shirt.Lighter(.45f), .032f);
        kit.Patch(skirt, (0, .68f, 0), .55f, across => -.362f + .1f * across * across, across => -.35f + .1f * across * across, .027f, look.Shirt);
        foreach (int side in Solids.Sides)
            Strap(kit, skirt, side, side * .14f, .88f, look.Clothes * .97f, .042f);
    }

    static void Dress(Kit kit, PersonLook look)
    {
        var skirt = FigureBody.CreateSkin(look, .42f);
        Wrap(kit, skirt, .22f, .7f, .014f, look.Clothes);
        // The dress is cut out at the neck, so that the blouse is visible.
        foreach (int side in Solids.Sides)
            kit.Patch(skirt, (side * .235f, .68f, 0), .47f, _ => 0, across => MathF.Min(.36f, .15f + (across * side + 1) * .32f), .018f, look.Clothes, .016f);
        Belt(kit, skirt, .69f, look.Clothes * .72f, .026f);
        Buttons(kit, skirt, Brass, .034f, 0, .69f);
        Buttons(kit, skirt, look.Clothes * .72f, .02f, .0f, .6f, .5f, .4f);
        Collar(kit, skirt, look.Shirt, .02f);
        Bow(kit, skirt, 1.0f, Palette.Rose, .03f);
    }

    static void Coat(Kit kit, PersonLook look)
    {
        var coat = FigureBody.CreateSkin(look, .2f);
        Wrap(kit, coat, .2f, 1.07f, .034f, look.Clothes);
        // The shirt is visible where the coat is open at the neck.
        kit.Patch(coat, (0, .83f, 0), .2f, across => MathF.Abs(across) * .2f, _ => .22f, .038f, look.Shirt);
        foreach (int side in Solids.Sides)
        {
            kit.Patch(coat, (side * .085f, .8f, side * -21), .115f,
                across => .02f + .1f * MathF.Abs(across * side - .9f) * .4f,
                across => .27f - .07f * MathF.Abs(across),
                .05f, look.Clothes.Lighter(.12f), .02f);
            Buttons(kit, coat, Brass, .04f, side * .085f, .5f, .6f, .7f);
            Pocket(kit, coat, side * .2f, .46f, .14f, .055f, look.Clothes * .88f, .046f);
        }
        kit.Line(coat, [(0, .21f, .006f), (0, .5f, .006f), (0, .82f, .006f)], look.Clothes * .7f, .034f);
        kit.Line(coat, [(.02f, .215f, .004f), (.3f, .215f, .004f), (.6f, .215f, .004f)], look.Clothes * .75f, .034f);
        kit.Line(coat, [(-.02f, .215f, .004f), (-.3f, .215f, .004f), (-.6f, .215f, .004f)], look.Clothes * .75f, .034f);
    }

    static void Waistcoat(Kit kit, PersonLook look, Skin body)
    {
        const float around = MathF.PI * .3f;
        static float Open(float v) => .004f + MathF.Max(0, v - .5f) * .27f;
        foreach (int side in Solids.Sides)
        {
            kit.Surface((u, v) => body.At(side * float.Lerp(Open(v), around, u), .52f + v * .47f - (u < .12f && v < .05f ? .02f : 0), .022f),
                36, 16, (_, _) => look.Clothes, new(side * .02f, .75f, -.02f), 60);
            kit.Tube([.. Enumerable.Range(0, 7).Select(i => (body.At(side * Open(i / 6f), .52f + i / 6f * .47f, .02f), .011f))],
                look.Clothes * .78f, facets: 8);
            kit.Tube([.. Enumerable.Range(0, 9).Select(i => (body.At(side * i * .09f, .522f, .016f), .012f))], look.Clothes * .85f, facets: 8);
            kit.Patch(body, (side * .16f, .68f, side * 6), .1f, _ => 0, _ => .018f, .027f, look.Clothes * .74f, .01f);
        }
        Buttons(kit, body, Brass, .03f, .032f, .57f, .65f, .73f);
        if (look.Scarf == null)
            Bow(kit, body, 1.02f, look.HatBand, .03f);
    }

    static void Overall(Kit kit, PersonLook look, Skin body)
    {
        Seat(kit, body, .62f, look.Clothes);
        kit.Patch(body, (0, .88f, 0), .16f, across => MathF.Abs(across) * .14f, _ => .2f, .004f, look.Shirt);
        kit.Line(body, [(0, .48f, .007f), (0, .7f, .007f), (0, .89f, .007f)], 0xE9E2D2, .002f);
        Belt(kit, body, .62f, look.Shoes, .012f, .055f);
        kit.Patch(body, (0, .62f, 0), .085f, _ => -.034f, _ => .034f, .026f, Brass, .02f);
        kit.Patch(body, (0, .62f, 0), .045f, _ => -.016f, _ => .016f, .028f, look.Shoes);
        foreach (int side in Solids.Sides)
            Pocket(kit, body, side * .15f, .86f, .12f, .11f, look.Clothes * .9f, .016f);
        foreach (int side in Solids.Sides)
            kit.Line(body, [(side * .1f, 1.02f, .012f), (side * .22f, .985f, .012f), (side * .3f, .96f, .012f)], look.Shirt, .004f);
    }

    static void Collar(Kit kit, Skin body, Paint paint, float lift)
    {
        using (kit.At(0, 1.05f, .004f)) kit.Lathe([(.13f, 0), (.142f, .01f), (.132f, .05f), (.1f, .055f)], 14, paint, 70);
        foreach (int side in Solids.Sides)
            kit.Patch(body, (side * .07f, 1.055f, side * 24), .14f,
                across => -.05f - .04f * (1 - MathF.Abs(across + side * .4f)), _ => .015f, lift + .014f, paint, .014f);
    }

    static void Bow(Kit kit, Skin body, float height, Paint paint, float lift)
    {
        using var _ = kit.Turned(body.At(0, height, lift + .012f), Vector3.UnitY, body.Out(0, height));
        foreach (int side in Solids.Sides)
            kit.Tube([(new(side * .012f, 0, 0), .016f), (new(side * .05f, 0, 0), .036f), (new(side * .078f, 0, -.006f), .034f)], paint, .5f, new(0, 0, -.4f));
        kit.Ball(.021f, .024f, .022f, paint * .85f, 3, smooth: true);
    }

    static void Scarf(Kit kit, Skin body, Paint paint)
    {
        using (kit.At(0, 1.015f, .01f, 0, 5)) kit.Lathe([(.13f, 0), (.205f, .012f), (.228f, .05f), (.21f, .09f), (.15f, .115f), (.1f, .11f)], 14, paint, 80);
        using (kit.At(0, 1.075f, .01f, 0, 9, 4)) kit.Lathe([(.12f, 0), (.185f, .012f), (.2f, .045f), (.18f, .08f), (.12f, .095f)], 14, paint * .96f, 80);
        foreach (var (x, low, wide) in (ReadOnlySpan<(float, float, float)>)[(.15f, .8f, .062f), (.07f, .86f, .056f)])
        {
            kit.Tube([(body.At(.07f, 1.0f, .06f), .035f), (body.At((x + .07f) / 2, .95f, .066f), .05f), (body.At(x, low, .06f), wide)],
                paint * (x > .1f ? .94f : 1), .34f, new(0, .85f, -.2f));
            for (int i = -1; i <= 1; i++)
                kit.Tube([(body.At(x + i * .035f, low - .045f, .06f), .01f), (body.At(x + i * .04f, low - .085f, .056f), .008f)], paint * .85f, facets: 8);
        }
        using (kit.Turned(body.At(.06f, 1.02f, .075f), Vector3.UnitY, body.Out(.06f, 1))) kit.Ball(.05f, .045f, .035f, paint * .9f, 3, smooth: true);
    }
}
