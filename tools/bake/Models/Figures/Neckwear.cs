namespace Corvane.Bake.Models;

/// <summary>Builds what figures wear around the neck: a collar, a bow or a scarf.</summary>
/// <remarks><see cref="Garments"/> explains positions on the body, and the parameters <c>lift</c> and <c>across</c>.</remarks>
static class Neckwear
{
    /// <summary>Adds the collar of a shirt: a ring around the neck, and two flaps in front.</summary>
    public static void Collar(Kit kit, Skin body, Paint paint, float lift)
    {
        const float height = 1.05f;
        using (kit.At(0, height, .004f))
            kit.Lathe([(.13f, 0), (.142f, .01f), (.132f, .05f), (.1f, .055f)], facets: 14, paint, smoothBelow: 70);
        foreach (int side in Solids.Sides)
            kit.Patch(body, (X: side * .07f, Y: height + .005f, Turn: side * 24), width: .14f,
                low: across => LowerEdge(across * side), high: _ => .015f, lift + .014f, paint, rim: .014f);

        // Returns the height of a flap's lower edge, from the middle of the chest (-1) to the shoulder (1).
        static float LowerEdge(float outwards)
        {
            // The flap has a point, where it is longest.
            const float point = -.4f;
            return -.05f - .04f * (1 - MathF.Abs(outwards - point));
        }
    }

    /// <summary>Adds a bow at the neck.</summary>
    public static void Bow(Kit kit, Skin body, float height, Paint paint, float lift)
    {
        // The middle of the bow is at the front of the neck, and z leads away from the body.
        using var front = kit.Turned(body.At(0, height, lift + .012f), top: Vector3.UnitY, front: body.Out(0, height));
        foreach (int side in Solids.Sides)
            kit.Tube([(new(side * .012f, 0, 0), .016f), (new(side * .05f, 0, 0), .036f), (new(side * .078f, 0, -.006f), .034f)],
                paint, flat: .5f, middle: new(0, 0, -.4f));
        kit.Ball(.021f, .024f, .022f, paint * .85f, detail: 3, smooth: true);
    }

    /// <summary>Adds a scarf that is wound around the neck twice. Its ends hang down in front, from a knot.</summary>
    public static void Scarf(Kit kit, Skin body, Paint paint)
    {
        // These are the two rounds of the scarf. The upper one is tighter. Both profiles lead from the neck around the outside and back to the neck.
        using (kit.At(0, 1.015f, .01f, pitch: 5))
            kit.Lathe([(.13f, 0), (.205f, .012f), (.228f, .05f), (.21f, .09f), (.15f, .115f), (.1f, .11f)], facets: 14, paint, smoothBelow: 80);
        using (kit.At(0, 1.075f, .01f, pitch: 9, roll: 4))
            kit.Lathe([(.12f, 0), (.185f, .012f), (.2f, .045f), (.18f, .08f), (.12f, .095f)], facets: 14, paint * .96f, smoothBelow: 80);
        var tassels = paint * .85f;
        ScarfEnd(kit, body, x: .15f, low: .8f, halfWidth: .062f, paint * .94f, tassels);
        ScarfEnd(kit, body, x: .07f, low: .86f, halfWidth: .056f, paint, tassels);
        // The knot hides the tops of both hanging ends.
        const float knotX = .06f;
        using (kit.Turned(body.At(knotX, 1.02f, .075f), top: Vector3.UnitY, front: body.Out(knotX, 1)))
            kit.Ball(.05f, .045f, .035f, paint * .9f, detail: 3, smooth: true);
    }

    /// <summary>Adds a hanging end of the scarf, with three tassels.</summary>
    /// <param name="x">The position of the lower edge.</param>
    /// <param name="low">The height of the lower edge.</param>
    static void ScarfEnd(Kit kit, Skin body, float x, float low, float halfWidth, Paint paint, Paint tassels)
    {
        const float topX = .07f, lift = .06f;
        Vector3 top = body.At(topX, 1, lift), middle = body.At((x + topX) / 2, .95f, .066f), bottom = body.At(x, low, lift);
        kit.Tube([(top, .035f), (middle, .05f), (bottom, halfWidth)], paint, flat: .34f, middle: new(0, .85f, -.2f));
        // The end of a tube is round and reaches below its last point. The tassels begin inside it.
        for (int i = -1; i <= 1; i++)
        {
            Vector3 start = body.At(x + i * .035f, low - .045f, lift), end = body.At(x + i * .04f, low - .085f, .056f);
            kit.Tube([(start, .01f), (end, .008f)], tassels, facets: 8);
        }
    }
}
