namespace Corvane.Bake.Models;

/// <summary>Builds the outfits that figures wear over their shirts.</summary>
/// <remarks><see cref="Garments"/> explains positions on the body, and the parameters <c>lift</c> and <c>across</c>.</remarks>
static class Outfits
{
    /// <summary>The colour of metal buttons and buckles.</summary>
    const int Brass = 0xF7D27A;

    /// <summary>The height of the upper edge of trousers.</summary>
    const float TrouserTop = .57f;

    /// <summary>Builds trousers, and the buttons of a shirt over which the person wears nothing else.</summary>
    public static void Trousers(Kit kit, PersonLook look, Skin body)
    {
        var garments = new Garments(kit, body);
        garments.Seat(TrouserTop, look.Trousers);
        garments.Buttons(look.Shirt * .8f, lift: .012f, x: 0, .66f, .78f, .9f);
    }

    /// <summary>Builds trousers with a bib, which two straps hold.</summary>
    public static void Dungarees(Kit kit, PersonLook look, Skin body)
    {
        const float waist = .665f, bibFoot = .68f, bibHeight = .2f, bibWidth = .36f;
        var garments = new Garments(kit, body);
        garments.Seat(waist, look.Clothes);
        garments.Belt(waist, look.Clothes * .9f, lift: .02f);

        // The bib has round upper corners, a seam below its upper edge, and a pocket.
        kit.Patch(body, (0, bibFoot, 0), bibWidth,
            low: _ => -.03f, high: across => bibHeight * (.86f + .14f * MathF.Sqrt(Skins.Round(across))), lift: .034f, look.Clothes, rim: .036f);
        kit.Patch(body, (0, bibFoot, 0), bibWidth * .9f,
            low: _ => bibHeight - .032f, high: _ => bibHeight - .024f, lift: .036f, look.Clothes.Lighter(.4f));
        garments.Pocket(x: 0, top: bibFoot + bibHeight * .62f, width: bibWidth * .5f, height: bibHeight * .44f, look.Clothes * .9f, lift: .044f);
        foreach (int side in Solids.Sides)
        {
            float strapX = side * bibWidth * .4f;
            garments.Strap(side, strapX, y: bibFoot + bibHeight * .9f, look.Clothes, lift: .05f);
            garments.Buttons(Brass, lift: .056f, strapX, bibFoot + bibHeight * .86f);
            // This line is the opening of a trouser pocket.
            kit.Line(body, [(side * .2f, .62f, .006f), (side * .23f, .57f, .006f), (side * .3f, .55f, .006f)], look.Clothes * .72f, lift: .016f);
        }
    }

    /// <summary>Builds an apron over a skirt.</summary>
    public static void Apron(Kit kit, PersonLook look)
    {
        const float waist = .68f;
        var skirt = FigureBody.CreateSkin(look, flare: .34f);
        var garments = new Garments(kit, skirt);
        garments.Wrap(low: .2f, high: waist, look.Trousers, lift: .014f);
        // The lower part of the apron ends .4 below the waist. The bib above it has round upper corners.
        kit.Patch(skirt, (0, waist, 0), .6f,
            low: across => -.4f + Rise(across), high: across => .01f - .05f * across * across, lift: .024f, look.Clothes, rim: .014f);
        kit.Patch(skirt, (0, waist, 0), .36f,
            low: _ => 0, high: across => .22f * (.84f + .16f * MathF.Sqrt(Skins.Round(across))), lift: .03f, look.Clothes, rim: .02f);
        garments.Belt(waist, look.Clothes * .93f, lift: .02f, width: .04f);
        garments.Pocket(x: 0, top: .57f, width: .28f, height: .13f, look.Shirt.Lighter(.45f), lift: .032f);
        // A coloured stripe follows the lower edge of the apron.
        kit.Patch(skirt, (0, waist, 0), .55f,
            low: across => -.362f + Rise(across), high: across => -.35f + Rise(across), lift: .027f, look.Shirt);
        foreach (int side in Solids.Sides)
            garments.Strap(side, x: side * .14f, y: .88f, look.Clothes * .97f, lift: .042f);

        // Returns how much higher the lower edge of the apron is than at its middle. It rises towards both sides.
        static float Rise(float across) => .1f * across * across;
    }

    /// <summary>Builds a dress with a belt and a bow, over a blouse.</summary>
    public static void Dress(Kit kit, PersonLook look)
    {
        const float waist = .69f;
        var skirt = FigureBody.CreateSkin(look, flare: .42f);
        var garments = new Garments(kit, skirt);
        garments.Wrap(low: .22f, high: .7f, look.Clothes, lift: .014f);
        // The dress is cut out at the neck, so that the blouse is visible.
        foreach (int side in Solids.Sides)
            kit.Patch(skirt, (side * .235f, .68f, 0), .47f,
                low: _ => 0, high: across => MathF.Min(.36f, .15f + (across * side + 1) * .32f), lift: .018f, look.Clothes, rim: .016f);
        var trim = look.Clothes * .72f;
        garments.Belt(waist, trim, lift: .026f);
        garments.Buttons(Brass, lift: .034f, x: 0, waist);
        garments.Buttons(trim, lift: .02f, x: 0, .6f, .5f, .4f);
        Neckwear.Collar(kit, skirt, look.Shirt, lift: .02f);
        Neckwear.Bow(kit, skirt, 1, Palette.Rose, lift: .03f);
    }

    /// <summary>Builds a long coat with lapels, two rows of buttons and two pockets.</summary>
    public static void Coat(Kit kit, PersonLook look)
    {
        const float lift = .034f, hem = .215f;
        var coat = FigureBody.CreateSkin(look, flare: .2f);
        var garments = new Garments(kit, coat);
        garments.Wrap(low: .2f, high: 1.07f, look.Clothes, lift);
        // The shirt is visible where the coat is open at the neck.
        kit.Patch(coat, (0, .83f, 0), .2f, low: across => MathF.Abs(across) * .2f, high: _ => .22f, lift: .038f, look.Shirt);
        foreach (int side in Solids.Sides)
        {
            Lapel(kit, coat, side, look.Clothes.Lighter(.12f));
            garments.Buttons(Brass, lift: .04f, x: side * .085f, .5f, .6f, .7f);
            garments.Pocket(x: side * .2f, top: .46f, width: .14f, height: .055f, look.Clothes * .88f, lift: .046f);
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
    public static void Waistcoat(Kit kit, PersonLook look, Skin body)
    {
        const float low = .52f, height = .47f;
        var garments = new Garments(kit, body);
        garments.Seat(TrouserTop, look.Trousers);
        foreach (int side in Solids.Sides)
        {
            Half(side);
            // A dark edge runs along the front, and another one around the lower end.
            var front = Enumerable.Range(0, 7).Select(i => body.At(side * Opening(i / 6f), low + i / 6f * height, .02f));
            kit.Tube([.. front.Select(point => (point, .011f))], look.Clothes * .78f, facets: 8);
            var lowerEnd = Enumerable.Range(0, 9).Select(i => body.At(side * i * .09f, .522f, .016f));
            kit.Tube([.. lowerEnd.Select(point => (point, .012f))], look.Clothes * .85f, facets: 8);
            // This is the opening of a pocket.
            kit.Patch(body, (side * .16f, .68f, side * 6), .1f, low: _ => 0, high: _ => .018f, lift: .027f, look.Clothes * .74f, rim: .01f);
        }
        garments.Buttons(Brass, lift: .03f, x: .032f, .57f, .65f, .73f);
        if (look.Scarf == null)
            Neckwear.Bow(kit, body, 1.02f, look.HatBand, lift: .03f);

        // Builds the left or right half, from the front opening to the middle of the back. Its lower edge is a little lower at the front.
        void Half(int side)
        {
            kit.Surface(Point, stepsU: 36, stepsV: 16, (_, _) => look.Clothes, inside: new(side * .02f, .75f, -.02f), smoothBelow: 60);

            Vector3 Point(float around, float up)
            {
                float x = side * float.Lerp(Opening(up), FigureBody.Circumference / 2, around);
                float extraLength = around < .12f && up < .05f ? .02f : 0;
                return body.At(x, low + up * height - extraLength, .022f);
            }
        }

        // Returns half the width of the front opening, which widens above the middle of the waistcoat.
        static float Opening(float up) => .004f + MathF.Max(0, up - .5f) * .27f;
    }

    /// <summary>Builds a working suit in one piece, with a zip, a belt and two pockets on the chest.</summary>
    public static void Overall(Kit kit, PersonLook look, Skin body)
    {
        const float waist = .62f;
        var garments = new Garments(kit, body);
        garments.Seat(waist, look.Clothes);
        // The shirt is visible above the zip.
        kit.Patch(body, (0, .88f, 0), .16f, low: across => MathF.Abs(across) * .14f, high: _ => .2f, lift: .004f, look.Shirt);
        kit.Line(body, [(0, .48f, .007f), (0, .7f, .007f), (0, .89f, .007f)], 0xE9E2D2, lift: .002f);
        garments.Belt(waist, look.Shoes, lift: .012f, width: .055f);
        Buckle();
        foreach (int side in Solids.Sides)
            garments.Pocket(x: side * .15f, top: .86f, width: .12f, height: .11f, look.Clothes * .9f, lift: .016f);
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
