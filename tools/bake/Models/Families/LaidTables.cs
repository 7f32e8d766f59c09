namespace Corvane.Bake.Models;

/// <summary>Builds a table that is laid for two, for an expedition.</summary>
/// <remarks>The ground is at y = 0. A chair stands at each side, at -x and +x.</remarks>
static class LaidTables
{
    /// <summary>The height at which things stand on the table.</summary>
    const float Top = .76f;

    /// <summary>Builds a round table with two chairs, and a place for each guest.</summary>
    /// <param name="hasLetter">Whether a pie and a letter are on the table.</param>
    public static void LaidTable(this Kit kit, bool hasLetter)
    {
        using var _ = kit.At(0, 0, 0, scale: 1.15f);
        kit.TroddenGround(1.36f, 1.2f, facets: 12);
        Table(kit);
        foreach (int side in Solids.Sides)
        {
            using (kit.At(side * 1.12f, 0, 0, yaw: side * -90)) Chair(kit);
            using (kit.At(side * .42f, Top, 0)) Plate(kit);
            using (kit.At(side * .4f, .77f, .34f)) Cup(kit, side > 0 ? Palette.Red : Palette.Teal);
        }
        using (kit.At(0, Top, -.3f)) Lantern(kit);
        if (!hasLetter)
            return;
        using (kit.At(.02f, .77f, .18f)) Pie(kit);
        Letter(kit);
    }

    static void Table(Kit kit)
    {
        const float tablecloth = .68f, redStripe = .5f;
        kit.Lathe([(.36f, 0), (.3f, .08f), (.1f, .12f), (.09f, .7f)], 9, Palette.Wood);
        using (kit.At(0, tablecloth, 0))
            kit.Lathe([(.7f, -.3f), (.74f, .04f), (.7f, .08f), (0, .08f)], 12, ring => ring == 0 ? 0xF2E4CF : Palette.White);
        using (kit.At(0, redStripe, 0)) kit.Lathe([(.735f, -.09f), (.745f, 0)], 12, Palette.Red);
    }

    /// <summary>Builds a chair that faces +z.</summary>
    static void Chair(Kit kit)
    {
        const float seat = .42f;
        foreach (int x in Solids.Sides)
        {
            foreach (int z in Solids.Sides) Leg(new(x * .2f, 0, z * .2f), new(x * .18f, .44f, z * .18f));
            // The back legs continue as the frame of the backrest.
            Leg(new(x * .19f, .44f, -.19f), new(x * .17f, 1.02f, -.27f));
        }
        using (kit.At(0, seat, 0)) kit.Box(.48f, .08f, .48f, Palette.WoodLight, .02f);
        using (kit.At(0, .5f, 0)) kit.Box(.38f, .05f, .38f, Palette.Rose, .02f);
        foreach (float y in (ReadOnlySpan<float>)[.66f, .88f])
            using (kit.At(0, y, -.23f, pitch: -8)) kit.Box(.4f, .1f, .05f, Palette.WoodLight, .01f);

        void Leg(Vector3 from, Vector3 to) => kit.Beam(from, to, .07f, .07f, Palette.Wood);
    }

    static void Plate(Kit kit) => kit.Lathe([(.12f, 0), (.2f, .03f), (0, .02f)], 10, Palette.Sky);

    static void Cup(Kit kit, Paint paint)
    {
        kit.Lathe([(.06f, 0), (.1f, .1f), (.1f, .17f), (.07f, .17f)], 8, paint);
        // This is the tea in the cup.
        kit.Lathe([(.07f, .17f), (0, .12f)], 8, 0x8A5A34);
    }

    static void Lantern(Kit kit)
    {
        kit.Lathe([(.1f, 0), (.09f, .06f)], 7, Palette.Iron);
        using (kit.At(0, .06f, 0)) kit.Lathe([(.08f, 0), (.13f, .14f), (.11f, .26f)], 7, 0xFFE28A);
        using (kit.At(0, .31f, 0)) kit.Lathe([(.16f, 0), (.06f, .09f), (0, .12f)], 7, Palette.BarnRed);
    }

    static void Pie(Kit kit)
    {
        kit.Lathe([(.14f, 0), (.2f, .08f)], 10, 0xC97B3A);
        kit.Lathe([(.2f, .08f), (.17f, .1f), (0, .14f)], 10, 0xF0B85A);
        using (kit.At(0, .13f, 0)) kit.Ball(.04f, .03f, .04f, Palette.Red);
    }

    /// <summary>Builds an envelope with a red seal.</summary>
    static void Letter(Kit kit)
    {
        using (kit.At(.36f, .775f, .42f, yaw: 18)) kit.Box(.3f, .02f, .2f, 0xFFFDF4, 0);
        using (kit.At(.36f, .795f, .42f, yaw: 18)) kit.Box(.06f, .01f, .06f, Palette.Red, 0);
    }
}
