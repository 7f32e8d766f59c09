namespace Corvane.Bake.Models;

/// <summary>Builds an open garden house with eight sides.</summary>
/// <remarks>The gazebo stands on y = 0 and is about 4.4 units high. A farm cell is 1.65 units wide.</remarks>
static class Gazebos
{
    const int Sides = 8;

    /// <summary>The heights of the floor and of the lower edge of the roof, above the ground.</summary>
    const float Floor = .26f, Eaves = 2.34f;

    /// <summary>Builds a gazebo with stars on its roof, and a bench inside.</summary>
    public static void StarGazebo(this Kit kit)
    {
        kit.Lathe([(2.25f, 0), (2.2f, Floor), (0, Floor)], Sides, Palette.Stone);
        PostsAndRailings(kit);
        Roof(kit);
        RoofStars(kit);
        // The middle of this large star is slightly above the tip of the roof, so that its lower points are inside the roof.
        using (kit.At(0, Eaves + 1.71f, 0)) kit.Star(.36f, Palette.Wheat);
        using (kit.At(0, Floor, -.6f)) kit.Bench(0x8FA6D9);
    }

    /// <summary>Builds a post in the middle of each side. Two rails lead from each post to the next one, except at the entrance in front.</summary>
    static void PostsAndRailings(Kit kit)
    {
        // Posts are counted from the right (+x) to the front (+z). The entrance is between the second and the third one.
        const int postBeforeEntrance = 1;
        for (int post = 0; post < Sides; post++)
        {
            var foot = OnPost(post, Floor);
            // The post ends slightly above the lower edge of the roof, which hides its upper end.
            using (kit.At(foot.X, foot.Y, foot.Z))
                kit.Lathe([(.13f, 0), (.1f, .1f), (.1f, 2), (.16f, 2.1f)], 8, Palette.White);
            if (post == postBeforeEntrance)
                continue;
            foreach (float height in (ReadOnlySpan<float>)[.5f, .85f])
                kit.Beam(OnPost(post, height), OnPost(post + 1, height), .07f, .08f, Palette.White);
        }

        static Vector3 OnPost(int post, float height)
        {
            const float radius = 1.85f;
            var (sin, cos) = MathF.SinCos((post + .5f) * MathF.Tau / Sides);
            return new(cos * radius, height, sin * radius);
        }
    }

    /// <summary>Builds a blue roof with a white edge. It becomes lighter towards the top.</summary>
    static void Roof(Kit kit)
    {
        using (kit.At(0, Eaves, 0))
            kit.Lathe([(2.2f, 0), (2.25f, .1f), (1.5f, .62f), (.7f, 1.05f), (.2f, 1.5f), (0, 1.55f)], Sides,
                ring => ring == 0 ? Palette.White : ((Paint)0x4C62B0) * (.94f + ring * .05f));
    }

    /// <summary>Builds small stars on the roof, as simple yellow balls.</summary>
    static void RoofStars(Kit kit)
    {
        const int count = 7;
        const float radius = .09f, goldenAngle = 2.4f;
        for (int i = 0; i < count; i++)
        {
            // With the golden angle between two stars, they are spread evenly around the roof.
            var (sin, cos) = MathF.SinCos(i * goldenAngle);
            // The stars are at three distances from the middle of the roof. Their heights fall less steeply than the roof, so only the outer stars stand out.
            float distance = 1.1f + i % 3 * .3f;
            float height = Eaves + 1.08f - distance * .38f;
            using (kit.At(cos * distance, height, sin * distance))
                kit.Ball(radius, radius, radius, Palette.WheatLight, detail: 0);
        }
    }
}
