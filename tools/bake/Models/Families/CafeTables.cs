namespace Corvane.Bake.Models;

/// <summary>Builds the tables in front of cafés. They stand on y = 0. A farm cell is 1.65 units wide.</summary>
static class CafeTables
{
    /// <summary>Builds a round table with a parasol and two stools.</summary>
    /// <param name="paint">The colour of the stools, and of every second stripe of the parasol.</param>
    public static void CafeTable(this Kit kit, Paint paint)
    {
        kit.Limb(new(0, .05f, 0), new(0, 1.5f, 0), .04f, .04f, Palette.White, 6);
        using (kit.At(0, .5f, 0)) kit.Lathe([(0, 0), (.4f, 0), (.4f, .07f), (0, .07f)], 12, Palette.WoodLight);
        using (kit.At(0, 1.25f, 0)) Parasol(kit, paint);
        foreach (int side in Solids.Sides)
            using (kit.At(side * .55f, 0, .1f)) kit.Box(.26f, .32f, .26f, paint, .04f);
    }

    /// <summary>Builds the cloth of a parasol. Its edge is at y = 0.</summary>
    static void Parasol(Kit kit, Paint paint)
    {
        const int stripes = 8;
        const float radius = .72f;
        for (int i = 0; i < stripes; i++)
        {
            Vector3 left = OnEdge(i), right = OnEdge(i + 1);
            Paint stripe = i % 2 == 0 ? paint : Palette.White;
            kit.Face(inside: new(0, -9, 0), stripe, new(0, .34f, 0), left, right);
            // The underside is darker.
            kit.Face(inside: new(0, 9, 0), stripe * .75f, new(0, .3f, 0), left, right);
        }

        static Vector3 OnEdge(int stripe)
        {
            var (sin, cos) = MathF.SinCos(stripe * MathF.Tau / stripes);
            return new(cos * radius, 0, sin * radius);
        }
    }
}
