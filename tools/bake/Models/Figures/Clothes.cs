namespace Corvane.Bake.Models;

/// <summary>Builds what figures wear on the upper body: a shirt, an outfit over it, and a collar, bow or scarf.</summary>
/// <remarks>
/// <para>Clothes are attached to the surface of the body, see <see cref="FigureBody.CreateSkin"/>: x runs around the body from the middle of the front,
/// and y is the height above the ground. The hips are at .54 and the neck at 1.1, see <see cref="Figures"/>.</para>
/// <para>A <c>lift</c> is the distance between cloth and body. What lies on top of something else has a larger one.</para>
/// <para>Patches of cloth cover the area between a lower and an upper line, whose heights are relative to the position of the patch.
/// On these lines, <c>across</c> ranges from -1 at the left end to 1 at the right end.</para>
/// </remarks>
static class Clothes
{
    /// <summary>The colour of metal buttons and buckles.</summary>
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

    /// <summary>Builds the neck, and all clothes except the hat, the sleeves, the trouser legs and the shoes.</summary>
    /// <param name="body">The surface of the person's body.</param>
    public static void Torso(Kit kit, PersonLook look, Skin body)
    {
        kit.Tube([(new(0, 1, 0), .09f), (new(0, 1.24f, .012f), .088f)], look.Skin * .97f);
        Garments.Wrap(kit, body, .52f, 1.085f, lift: 0, look.Outfit == Outfit.Overall ? look.Clothes : look.Shirt);
        switch (look.Outfit)
        {
            case Outfit.Dungarees:
                Dungarees(kit, look, body);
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
                Waistcoat(kit, look, body);
                break;
            case Outfit.Overall:
                Overall(kit, look, body);
                break;
            default:
                Garments.Seat(kit, body, .57f, look.Trousers);
                Garments.Buttons(kit, body, look.Shirt * .8f, lift: .012f, x: 0, .66f, .78f, .9f);
                break;
        }
        if (look.Scarf is { } scarf)
            Garments.Scarf(kit, body, scarf);
        else if (look.Outfit != Outfit.Dress)
        {
            var paint = look.Outfit == Outfit.Overall ? look.Clothes * .9f : look.Shirt.Lighter(.3f);
            Garments.Collar(kit, body, paint, lift: look.Outfit == Outfit.Coat ? .045f : .02f);
        }
        if (look.Wears is { } wears)
        {
            float chest = .3f * (1 + (look.Girth - 1) * .8f);
            using (kit.At(0, .78f, chest))
                wears(kit);
        }
    }

    /// <summary>Builds trousers with a bib, which two straps hold.</summary>
    static void Dungarees(Kit kit, PersonLook look, Skin body)
    {
        const float waist = .665f, bibFoot = .68f, bibHeight = .2f, bibWidth = .36f;
        Garments.Seat(kit, body, waist, look.Clothes);
        Garments.Belt(kit, body, waist, look.Clothes * .9f, lift: .02f);

        // The bib has round upper corners, a seam below its upper edge, and a pocket.
        kit.Patch(body, (0, bibFoot, 0), bibWidth,
            low: _ => -.03f, high: across => bibHeight * (.86f + .14f * MathF.Sqrt(Skins.Round(across))), lift: .034f, look.Clothes, rim: .036f);
        kit.Patch(body, (0, bibFoot, 0), bibWidth * .9f,
            low: _ => bibHeight - .032f, high: _ => bibHeight - .024f, lift: .036f, look.Clothes.Lighter(.4f));
        Garments.Pocket(kit, body, 0, bibFoot + bibHeight * .62f, bibWidth * .5f, bibHeight * .44f, look.Clothes * .9f, lift: .044f);
        foreach (int side in Solids.Sides)
        {
            float strapX = side * bibWidth * .4f;
            Garments.Strap(kit, body, side, strapX, bibFoot + bibHeight * .9f, look.Clothes, lift: .05f);
            Garments.Buttons(kit, body, Brass, lift: .056f, strapX, bibFoot + bibHeight * .86f);
            // This line is the opening of a trouser pocket.
            kit.Line(body, [(side * .2f, .62f, .006f), (side * .23f, .57f, .006f), (side * .3f, .55f, .006f)], look.Clothes * .72f, lift: .016f);
        }
    }

    /// <summary>Builds an apron over a skirt.</summary>
    static void Apron(Kit kit, PersonLook look)
    {
        const float waist = .68f;
        var skirt = FigureBody.CreateSkin(look, flare: .34f);
        Garments.Wrap(kit, skirt, .2f, waist, lift: .014f, look.Trousers);
        // The lower part of the apron is shorter at both sides. The bib above it has round upper corners.
        kit.Patch(skirt, (0, waist, 0), .6f,
            low: across => -.4f + .1f * across * across, high: across => .01f - .05f * across * across, lift: .024f, look.Clothes, rim: .014f);
        kit.Patch(skirt, (0, waist, 0), .36f,
            low: _ => 0, high: across => .22f * (.84f + .16f * MathF.Sqrt(Skins.Round(across))), lift: .03f, look.Clothes, rim: .02f);
        Garments.Belt(kit, skirt, waist, look.Clothes * .93f, lift: .02f, width: .04f);
        Garments.Pocket(kit, skirt, 0, .57f, .28f, .13f, look.Shirt.Lighter(.45f), lift: .032f);
        // A coloured stripe follows the lower edge of the apron.
        kit.Patch(skirt, (0, waist, 0), .55f,
            low: across => -.362f + .1f * across * across, high: across => -.35f + .1f * across * across, lift: .027f, look.Shirt);
        foreach (int side in Solids.Sides)
            Garments.Strap(kit, skirt, side, side * .14f, .88f, look.Clothes * .97f, lift: .042f);
    }

    /// <summary>Builds a dress with a belt and a bow, over a blouse.</summary>
    static void Dress(Kit kit, PersonLook look)
    {
        const float waist = .69f;
        var skirt = FigureBody.CreateSkin(look, flare: .42f);
        Garments.Wrap(kit, skirt, .22f, .7f, lift: .014f, look.Clothes);
        // The dress is cut out at the neck, so that the blouse is visible.
        foreach (int side in Solids.Sides)
            kit.Patch(skirt, (side * .235f, .68f, 0), .47f,
                low: _ => 0, high: across => MathF.Min(.36f, .15f + (across * side + 1) * .32f), lift: .018f, look.Clothes, rim: .016f);
        var trim = look.Clothes * .72f;
        Garments.Belt(kit, skirt, waist, trim, lift: .026f);
        Garments.Buttons(kit, skirt, Brass, lift: .034f, x: 0, waist);
        Garments.Buttons(kit, skirt, trim, lift: .02f, x: 0, .6f, .5f, .4f);
        Garments.Collar(kit, skirt, look.Shirt, lift: .02f);
        Garments.Bow(kit, skirt, 1, Palette.Rose, lift: .03f);
    }

    /// <summary>Builds a long coat with lapels, two rows of buttons and two pockets.</summary>
    static void Coat(Kit kit, PersonLook look)
    {
        const float lift = .034f, hem = .215f;
        var coat = FigureBody.CreateSkin(look, flare: .2f);
        Garments.Wrap(kit, coat, .2f, 1.07f, lift, look.Clothes);
        // The shirt is visible where the coat is open at the neck.
        kit.Patch(coat, (0, .83f, 0), .2f, low: across => MathF.Abs(across) * .2f, high: _ => .22f, lift: .038f, look.Shirt);
        foreach (int side in Solids.Sides)
        {
            Lapel(kit, coat, side, look.Clothes.Lighter(.12f));
            Garments.Buttons(kit, coat, Brass, lift: .04f, side * .085f, .5f, .6f, .7f);
            Garments.Pocket(kit, coat, side * .2f, .46f, .14f, .055f, look.Clothes * .88f, lift: .046f);
        }
        // These are the edge of the closed coat, and the seam of its hem on both sides.
        kit.Line(coat, [(0, .21f, .006f), (0, .5f, .006f), (0, .82f, .006f)], look.Clothes * .7f, lift);
        kit.Line(coat, [(.02f, hem, .004f), (.3f, hem, .004f), (.6f, hem, .004f)], look.Clothes * .75f, lift);
        kit.Line(coat, [(-.02f, hem, .004f), (-.3f, hem, .004f), (-.6f, hem, .004f)], look.Clothes * .75f, lift);
    }

    /// <summary>Builds half of the turned-down collar, which leads from the neck to the chest.</summary>
    static void Lapel(Kit kit, Skin coat, int side, Paint paint) =>
        kit.Patch(coat, (side * .085f, .8f, side * -21), .115f,
            low: across => .02f + .1f * MathF.Abs(across * side - .9f) * .4f, high: across => .27f - .07f * MathF.Abs(across),
            lift: .05f, paint, rim: .02f);

    /// <summary>Builds trousers and a waistcoat. Its two halves meet at the buttons, and are open above them.</summary>
    static void Waistcoat(Kit kit, PersonLook look, Skin body)
    {
        const float low = .52f, height = .47f;
        Garments.Seat(kit, body, .57f, look.Trousers);
        foreach (int side in Solids.Sides)
        {
            Half(side);
            // A dark edge runs along the front, and another one around the lower end.
            kit.Tube([.. Enumerable.Range(0, 7).Select(i => (body.At(side * Opening(i / 6f), low + i / 6f * height, .02f), .011f))],
                look.Clothes * .78f, facets: 8);
            kit.Tube([.. Enumerable.Range(0, 9).Select(i => (body.At(side * i * .09f, .522f, .016f), .012f))], look.Clothes * .85f, facets: 8);
            // This is the opening of a pocket.
            kit.Patch(body, (side * .16f, .68f, side * 6), .1f, low: _ => 0, high: _ => .018f, lift: .027f, look.Clothes * .74f, rim: .01f);
        }
        Garments.Buttons(kit, body, Brass, lift: .03f, x: .032f, .57f, .65f, .73f);
        if (look.Scarf == null)
            Garments.Bow(kit, body, 1.02f, look.HatBand, lift: .03f);

        // Builds the left or right half, from the front opening to the middle of the back. Its lower corner at the front is cut off.
        void Half(int side) => kit.Surface(
            (around, up) =>
            {
                float cutOff = around < .12f && up < .05f ? .02f : 0;
                return body.At(side * float.Lerp(Opening(up), FigureBody.Circumference / 2, around), low + up * height - cutOff, .022f);
            },
            36, 16, (_, _) => look.Clothes, new(side * .02f, .75f, -.02f), 60);

        // Returns half the width of the front opening, which widens above the middle of the waistcoat.
        static float Opening(float up) => .004f + MathF.Max(0, up - .5f) * .27f;
    }

    /// <summary>Builds a working suit in one piece, with a zip, a belt and two pockets on the chest.</summary>
    static void Overall(Kit kit, PersonLook look, Skin body)
    {
        const float waist = .62f;
        Garments.Seat(kit, body, waist, look.Clothes);
        // The shirt is visible above the zip.
        kit.Patch(body, (0, .88f, 0), .16f, low: across => MathF.Abs(across) * .14f, high: _ => .2f, lift: .004f, look.Shirt);
        kit.Line(body, [(0, .48f, .007f), (0, .7f, .007f), (0, .89f, .007f)], 0xE9E2D2, lift: .002f);
        Garments.Belt(kit, body, waist, look.Shoes, lift: .012f, width: .055f);
        Buckle();
        foreach (int side in Solids.Sides)
            Garments.Pocket(kit, body, side * .15f, .86f, .12f, .11f, look.Clothes * .9f, lift: .016f);
        // A stripe leads from the neck to each shoulder.
        foreach (int side in Solids.Sides)
            kit.Line(body, [(side * .1f, 1.02f, .012f), (side * .22f, .985f, .012f), (side * .3f, .96f, .012f)], look.Shirt, lift: .004f);

        void Buckle()
        {
            kit.Patch(body, (0, waist, 0), .085f, low: _ => -.034f, high: _ => .034f, lift: .026f, Brass, rim: .02f);
            kit.Patch(body, (0, waist, 0), .045f, low: _ => -.016f, high: _ => .016f, lift: .028f, look.Shoes);
        }
    }
}
