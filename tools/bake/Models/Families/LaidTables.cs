namespace Corvane.Bake.Models;

/// <summary>Builds a table that is laid for two, for an expedition.</summary>
/// <remarks>The ground is at y = 0. A chair stands at each side, at -x and +x.</remarks>
static class LaidTables
{
    /// <summary>The height of the table, including its cloth.</summary>
    const float Top = .76f;

    /// <summary>Builds a round table with two chairs, and a place for each guest.</summary>
    /// <param name="hasLetter">Whether the pie and the letter that the player brings are on the table.</param>
    public static void LaidTable(this Kit kit, bool hasLetter)
    {
        using var _ = kit.At(0, 0, 0, scale: 1.15f);
        kit.TroddenGround(1.36f, 1.2f, facets: 12);
        Table(kit);
        foreach (int side in Solids.Sides)
        {
            using (kit.At(side * 1.12f, 0, 0, yaw: side * -90)) Chair(kit);
            using (kit.At(side * .42f, Top, 0)) Plate(kit);
            using (kit.At(side * .4f, Top + .01f, .34f)) Cup(kit, side > 0 ? Palette.Red : Palette.Teal);
        }
        using (kit.At(0, Top, -.3f)) Lantern(kit);
        if (!hasLetter)
            return;
        using (kit.At(.02f, Top + .01f, .18f)) Pie(kit);
        Letter(kit);
    }

    static void Table(Kit kit)
    {
        kit.Lathe([(.36f, 0), (.3f, .08f), (.1f, .12f), (.09f, .7f)], 9, Palette.Wood);
        // The tablecloth hangs down at the edge. The hanging part is darker, and has a red stripe.
        const float thickness = .08f;
        using (kit.At(0, Top - thickness, 0))
        {
            kit.Lathe([(.7f, -.3f), (.74f, .04f)], 12, 0xF2E4CF);
            kit.Lathe([(.74f, .04f), (.7f, thickness), (0, thickness)], 12, Palette.White);
        }
        using (kit.At(0, Top - .26f, 0)) kit.Lathe([(.735f, -.09f), (.745f, 0)], 12, Palette.Red);
    }

    /// <summary>Builds a chair that faces +z.</summary>
    static void Chair(Kit kit)
    {
        // The legs end inside the seat.
        const float seat = .42f, seatThickness = .08f, legTop = seat + .02f, backTop = seat + .6f;
        foreach (int x in Solids.Sides)
        {
            foreach (int z in Solids.Sides)
                Leg(new(x * .2f, 0, z * .2f), new(x * .18f, legTop, z * .18f));
            // The back legs continue as the frame of the backrest.
            Leg(new(x * .19f, legTop, -.19f), new(x * .17f, backTop, -.27f));
        }
        using (kit.At(0, seat, 0)) kit.Box(.48f, seatThickness, .48f, Palette.WoodLight, .02f);
        // This is the cushion.
        using (kit.At(0, seat + seatThickness, 0)) kit.Box(.38f, .05f, .38f, Palette.Rose, .02f);
        // The two boards of the backrest lean back like its frame.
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

    /// <summary>Builds an envelope on the table, with a red seal on top.</summary>
    static void Letter(Kit kit)
    {
        const float x = .36f, z = .42f, yaw = 18;
        using (kit.At(x, Top + .015f, z, yaw)) kit.Box(.3f, .02f, .2f, 0xFFFDF4, 0);
        using (kit.At(x, Top + .035f, z, yaw)) kit.Box(.06f, .01f, .06f, Palette.Red, 0);
    }
}
