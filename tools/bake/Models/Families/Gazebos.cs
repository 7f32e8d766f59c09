namespace Corvane.Bake.Models;

/// <summary>Builds an open garden house with eight sides.</summary>
/// <remarks>The gazebo stands on y = 0 and is about 4.4 units high. A farm cell is 1.65 units wide.</remarks>
static class Gazebos
{
    const int Sides = 8;

    /// <summary>The height of the floor.</summary>
    const float Floor = .26f;

    /// <summary>Builds a gazebo with stars on its roof, and a bench inside.</summary>
    public static void StarGazebo(this Kit kit)
    {
        kit.Lathe([(2.25f, 0), (2.2f, Floor), (0, Floor)], Sides, Palette.Stone);
        PostsAndRailings(kit);
        Roof(kit);
        RoofStars(kit);
        using (kit.At(0, 4.05f, 0)) kit.Star(.36f, Palette.Wheat);
        using (kit.At(0, Floor, -.6f)) kit.Bench(0x8FA6D9);
    }

    /// <summary>Builds a post in the middle of each side. Two rails lead from each post to the next one, except at the entrance in front.</summary>
    static void PostsAndRailings(Kit kit)
    {
        const int entrance = 1;
        const float radius = 1.85f;
        for (int i = 0; i < Sides; i++)
        {
            var (sin, cos) = MathF.SinCos((i + .5f) * MathF.Tau / Sides);
            var (sinNext, cosNext) = MathF.SinCos((i + 1.5f) * MathF.Tau / Sides);
            using (kit.At(cos * radius, Floor, sin * radius)) kit.Lathe([(.13f, 0), (.1f, .1f), (.1f, 2), (.16f, 2.1f)], 8, Palette.White);
            if (i == entrance)
                continue;
            foreach (float y in (ReadOnlySpan<float>)[.5f, .85f])
                kit.Beam(new(cos * radius, y, sin * radius), new(cosNext * radius, y, sinNext * radius), .07f, .08f, Palette.White);
        }
    }

    /// <summary>Builds a blue roof with a white edge. It becomes lighter towards the top.</summary>
    static void Roof(Kit kit)
    {
        using (kit.At(0, 2.34f, 0))
            kit.Lathe([(2.2f, 0), (2.25f, .1f), (1.5f, .62f), (.7f, 1.05f), (.2f, 1.5f), (0, 1.55f)], Sides,
                ring => ring == 0 ? Palette.White : ((Paint)0x4C62B0) * (.94f + ring * .05f));
    }

    /// <summary>Builds seven small stars on the roof, as simple yellow balls. Only the lower ones are visible: the others are inside the roof.</summary>
    static void RoofStars(Kit kit)
    {
        for (int i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            float radius = 1.1f + i % 3 * .3f;
            using (kit.At(cos * radius, 3.42f - radius * .38f, sin * radius)) kit.Ball(.09f, .09f, .09f, Palette.WheatLight, 0);
        }
    }
}
