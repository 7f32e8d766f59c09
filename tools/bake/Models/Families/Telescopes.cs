namespace Corvane.Bake.Models;

/// <summary>Builds telescopes. A farm cell is 1.65 units wide.</summary>
static class Telescopes
{
    /// <summary>Builds the large telescope of the observatory. It begins at the current position and points upwards.</summary>
    public static void LargeTelescope(this Kit kit)
    {
        const float length = 1.9f;
        Paint[] rings = [Palette.Wheat, Palette.Wheat, Palette.Wheat, Palette.WheatDark, Palette.WheatDark, Palette.Glass];
        kit.Lathe([
            (.26f, 0), (.26f, length * .3f), (.34f, length * .32f), (.34f, length * .85f),
            (.44f, length * .88f), (.44f, length), (0, length * .96f)
        ], 10, ring => rings[ring], 30);
    }

    /// <summary>Builds a telescope on three legs, which stands on y = 0. It points upwards and to the front.</summary>
    public static void TelescopeOnStand(this Kit kit, Paint paint)
    {
        const int legs = 3;
        for (int leg = 0; leg < legs; leg++)
        {
            var (sin, cos) = MathF.SinCos(leg * MathF.Tau / legs);
            kit.Limb(new(sin * .42f, 0, cos * .42f), new(0, .95f, 0), .05f, .05f, Palette.Wood, 6);
        }
        // The telescope is turned about a point near its middle.
        using (kit.At(0, 1, 0, yaw: 20, pitch: 48))
        using (kit.At(0, -.6f, 0)) Tube(kit, paint);
    }

    /// <summary>Builds an upright tube whose three sections become wider towards the lens.</summary>
    static void Tube(Kit kit, Paint paint)
    {
        Paint step = paint * .88f;
        Paint[] rings = [paint, step, paint, step, paint, Palette.GlassLight];
        kit.Lathe([(.13f, 0), (.13f, .45f), (.19f, .47f), (.19f, 1.15f), (.25f, 1.18f), (.25f, 1.35f), (0, 1.3f)], 10, ring => rings[ring]);
    }
}
