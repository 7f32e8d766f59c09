namespace Corvane.Bake.Models;

/// <summary>Builds the lanterns of streets and gardens.</summary>
/// <remarks>A farm cell is 1.65 units wide.</remarks>
static class Lanterns
{
    /// <summary>Builds a lantern on an iron post, which stands on the current position.</summary>
    /// <param name="size">The factor by which the lantern is scaled. With 1, it is 3.26 units high.</param>
    public static void Lantern(this Kit kit, float size = 1)
    {
        const float postHeight = 2.2f;
        using var scaled = kit.At(0, 0, 0, scale: size);
        kit.Lathe([(.34f, 0), (.3f, .22f), (.12f, .3f), (.08f, .4f), (.08f, 2.1f), (.2f, postHeight)], 8, Palette.Iron);
        using (kit.At(0, postHeight, 0)) kit.LanternHead();
    }

    /// <summary>Builds a lantern without a post: yellow glass below a red roof. It stands on the current position and is 1.06 units high.</summary>
    public static void LanternHead(this Kit kit)
    {
        kit.Lathe([(.2f, 0), (.34f, .3f), (.3f, .62f)], 8, ring => ring == 0 ? 0xFFC850 : 0xFFE28A);
        kit.Lathe([(.42f, .6f), (.4f, .66f), (.2f, .86f), (0, 1)], 8, Palette.BarnRed);
        using (kit.At(0, .98f, 0)) kit.Ball(.06f, .08f, .06f, Palette.Wheat);
    }
}
