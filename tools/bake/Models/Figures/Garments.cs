namespace Corvane.Bake.Models;

/// <summary>Builds pieces of clothing that several outfits share, such as belts, pockets and collars.</summary>
/// <remarks><see cref="Clothes"/> explains positions on the body, and the parameters <c>lift</c> and <c>across</c>.</remarks>
static class Garments
{
    /// <summary>The number of faces of a garment around the body.</summary>
    const int FacesAround = 72;

    /// <summary>The edges of garments stay visible if the normals of their faces differ by more than this. In degrees.</summary>
    const float SmoothBelow = 60;

    /// <summary>Adds a piece of cloth all around the body. Its lower edge is turned in.</summary>
    /// <param name="low">The height of the lower edge.</param>
    /// <param name="high">The height of the upper edge.</param>
    public static void Wrap(Kit kit, Skin body, float low, float high, float lift, Paint paint)
    {
        // The first of the rows is the part that is turned in. The others have the same height.
        const int rows = 25;
        const float turnedIn = 1f / rows, hemDepth = .045f, hemRise = .004f;
        kit.Surface(Point, FacesAround, rows, (_, _) => paint, inside: new(0, (low + high) / 2, 0), SmoothBelow);

        // Returns a point of the cloth. "Around" leads around the body, "up" from the inner end of the hem to the upper edge. Both range from 0 to 1.
        Vector3 Point(float around, float up)
        {
            float x = (around - .5f) * FigureBody.Circumference;
            return up == 0
                ? body.At(x, low + hemRise, lift - hemDepth)
                : body.At(x, low + (high - low) * (up - turnedIn) / (1 - turnedIn), lift);
        }
    }

    /// <summary>Adds the upper part of trousers, from the waist to the top of the legs.</summary>
    /// <param name="waist">The height of the upper edge.</param>
    public static void Seat(Kit kit, Skin body, float waist, Paint paint)
    {
        Wrap(kit, body, .5f, waist, lift: .012f, paint);
        // The lower end is a ball as wide as the body. The side of the body is about a quarter of the way around it.
        const float height = .52f, side = .47f;
        float radius = body.At(side, height, lift: .008f).X;
        using (kit.At(0, height, 0))
            kit.Ball(radius, .13f, radius * .87f, (_, _) => paint, 4, smooth: true);
    }

    /// <summary>Adds a belt with rounded edges.</summary>
    /// <param name="height">The height of the middle of the belt.</param>
    public static void Belt(Kit kit, Skin body, float height, Paint paint, float lift, float width = .045f)
    {
        // The cross-section of the belt, from its lower to its upper edge. "Up" is a share of the belt's width.
        (float Lift, float Up)[] profile = [(-.02f, -.5f), (0, -.45f), (.004f, 0), (0, .45f), (-.02f, .5f)];
        kit.Surface(Point, FacesAround, profile.Length - 1, (_, _) => paint, inside: new(0, height, 0), SmoothBelow);

        // Returns a point of the belt. "Around" leads around the body, "across" from the lower to the upper edge. Both range from 0 to 1.
        Vector3 Point(float around, float across)
        {
            var point = profile[(int)MathF.Round(across * (profile.Length - 1))];
            return body.At((around - .5f) * FigureBody.Circumference, height + point.Up * width, lift + point.Lift);
        }
    }

    /// <summary>Adds a column of buttons.</summary>
    public static void Buttons(Kit kit, Skin body, Paint paint, float lift, float x, params ReadOnlySpan<float> heights)
    {
        foreach (float height in heights)
            using (kit.Turned(body.At(x, height, lift), Vector3.UnitY, body.Out(x, height)))
                kit.Ball(.021f, .021f, .012f, paint, 3, smooth: true);
    }

    /// <summary>Adds a pocket with round lower corners, and a seam below its upper edge.</summary>
    /// <param name="x">The position of the pocket's middle.</param>
    /// <param name="top">The height of its upper edge.</param>
    public static void Pocket(Kit kit, Skin body, float x, float top, float width, float height, Paint paint, float lift)
    {
        kit.Patch(body, (x, top, 0), width, low: across => -height * (.78f + .22f * Skins.Round(across)), high: _ => 0, lift, paint, rim: .016f);
        kit.Patch(body, (x, top, 0), width * .94f, low: _ => -.022f, high: _ => -.014f, lift + .002f, paint.Lighter(.35f));
    }

    /// <summary>Adds a strap that leads from the chest over the shoulder to the back.</summary>
    /// <param name="side">1 for the person's left shoulder, -1 for the right one.</param>
    /// <param name="x">The position of the lower end on the chest.</param>
    /// <param name="y">The height of this end.</param>
    public static void Strap(Kit kit, Skin body, int side, float x, float y, Paint paint, float lift)
    {
        const float halfWidth = .036f;
        Vector3 chest = body.At(x, y, lift - .012f), collarbone = body.At(x * 1.06f, .97f, .03f);
        Vector3 shoulder = new(x * 1.02f, 1.075f, .05f), behindShoulder = new(x * .96f, 1.05f, -.12f), back = new(side * .1f, .9f, -.27f);
        kit.Tube([(chest, halfWidth), (collarbone, halfWidth), (shoulder, halfWidth), (behindShoulder, halfWidth), (back, halfWidth)],
            paint, flat: .36f, middle: new(x * .9f, .82f, -.02f));
    }

    /// <summary>Adds the collar of a shirt: a ring around the neck, and two flaps in front.</summary>
    public static void Collar(Kit kit, Skin body, Paint paint, float lift)
    {
        const float neck = 1.05f;
        using (kit.At(0, neck, .004f))
            kit.Lathe([(.13f, 0), (.142f, .01f), (.132f, .05f), (.1f, .055f)], 14, paint, 70);
        // Each flap has a point near the middle of the chest.
        foreach (int side in Solids.Sides)
            kit.Patch(body, (X: side * .07f, Y: 1.055f, Turn: side * 24), width: .14f,
                low: across => -.05f - .04f * (1 - MathF.Abs(across + side * .4f)), high: _ => .015f, lift + .014f, paint, rim: .014f);
    }

    /// <summary>Adds a bow at the neck.</summary>
    public static void Bow(Kit kit, Skin body, float height, Paint paint, float lift)
    {
        // The middle of the bow is at the front of the neck, and z leads away from the body.
        using var front = kit.Turned(body.At(0, height, lift + .012f), top: Vector3.UnitY, front: body.Out(0, height));
        foreach (int side in Solids.Sides)
            kit.Tube([(new(side * .012f, 0, 0), .016f), (new(side * .05f, 0, 0), .036f), (new(side * .078f, 0, -.006f), .034f)],
                paint, flat: .5f, middle: new(0, 0, -.4f));
        kit.Ball(.021f, .024f, .022f, paint * .85f, 3, smooth: true);
    }

    /// <summary>Adds a scarf that is wound around the neck twice. Its ends hang down in front, from a knot.</summary>
    public static void Scarf(Kit kit, Skin body, Paint paint)
    {
        // These are the two rounds of the scarf. The upper one is tighter.
        using (kit.At(0, 1.015f, .01f, pitch: 5))
            kit.Lathe([(.13f, 0), (.205f, .012f), (.228f, .05f), (.21f, .09f), (.15f, .115f), (.1f, .11f)], 14, paint, 80);
        using (kit.At(0, 1.075f, .01f, pitch: 9, roll: 4))
            kit.Lathe([(.12f, 0), (.185f, .012f), (.2f, .045f), (.18f, .08f), (.12f, .095f)], 14, paint * .96f, 80);
        var tassels = paint * .85f;
        ScarfEnd(kit, body, x: .15f, low: .8f, halfWidth: .062f, paint * .94f, tassels);
        ScarfEnd(kit, body, x: .07f, low: .86f, halfWidth: .056f, paint, tassels);
        const float knot = .06f;
        using (kit.Turned(body.At(knot, 1.02f, .075f), top: Vector3.UnitY, front: body.Out(knot, 1)))
            kit.Ball(.05f, .045f, .035f, paint * .9f, 3, smooth: true);
    }

    /// <summary>Adds a hanging end of the scarf, with three tassels.</summary>
    /// <param name="x">The position of the lower edge.</param>
    /// <param name="low">The height of the lower edge.</param>
    static void ScarfEnd(Kit kit, Skin body, float x, float low, float halfWidth, Paint paint, Paint tassels)
    {
        const float knot = .07f, lift = .06f;
        Vector3 top = body.At(knot, 1, lift), middle = body.At((x + knot) / 2, .95f, .066f), bottom = body.At(x, low, lift);
        kit.Tube([(top, .035f), (middle, .05f), (bottom, halfWidth)], paint, flat: .34f, middle: new(0, .85f, -.2f));
        for (int i = -1; i <= 1; i++)
            kit.Tube([(body.At(x + i * .035f, low - .045f, lift), .01f), (body.At(x + i * .04f, low - .085f, .056f), .008f)], tassels, facets: 8);
    }
}
