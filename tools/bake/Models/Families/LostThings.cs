namespace Corvane.Bake.Models;

/// <summary>Builds things that somebody has lost, which players can find on an expedition: an umbrella, boots and a teapot.</summary>
/// <remarks>
/// <para>The objects stand on y = 0, around x = z = 0, and are about 2 units wide. A farm cell is 1.65 units wide.</para>
/// <para>Players look from +x and +z, so an object with a yaw of 45 degrees faces them.</para>
/// </remarks>
static class LostThings
{
    /// <summary>Builds an open umbrella that stands on its handle and leans to one side.</summary>
    public static void Umbrella(this Kit kit)
    {
        const float top = 1.56f;
        kit.SandPatch();
        using var leaning = kit.At(.1f, .1f, .1f, yaw: 45, roll: 15);
        kit.Limb(new(0, .16f, 0), new(0, 1.62f, 0), .035f, .035f, Palette.WoodDark, 6);
        UmbrellaHandle(kit);
        const int panels = 8;
        for (int i = 0; i < panels; i++)
        {
            Paint cloth = i % 2 == 0 ? 0x2FAE8F : Palette.WheatLight;
            kit.Sheet(cloth, new(0, top, 0), At(0, .5f, 1.4f), At(1, .5f, 1.4f));
            // The outer part is steeper. Its lower edge curves upwards between the ribs.
            kit.Sheet(cloth * .97f, At(0, .5f, 1.4f), At(0, .86f, 1.02f), At(.5f, .8f, 1.1f), At(1, .86f, 1.02f), At(1, .5f, 1.4f));

            // Returns a point of this panel. "Side" is 0 at one of its ribs and 1 at the other.
            Vector3 At(float side, float radius, float height) =>
                new(MathF.Cos((i + side) * MathF.Tau / panels) * radius, height, MathF.Sin((i + side) * MathF.Tau / panels) * radius);
        }
        using (kit.At(0, 1.54f, 0)) kit.Lathe([(.05f, 0), (0, .2f)], 6, Palette.Honey);
    }

    /// <summary>Builds a pair of red boots. One has fallen over, and flowers grow in the other.</summary>
    public static void Boots(this Kit kit)
    {
        const float size = 1.5f;
        kit.SandPatch();
        using (kit.At(-.28f, .04f, -.1f, yaw: 62, scale: size)) Boot(kit, Palette.Red);
        using (kit.At(.42f, .22f, .42f, yaw: 20, roll: 84))
        using (kit.At(0, -.2f, 0, yaw: 40, scale: size)) Boot(kit, Palette.Red);
        using (kit.At(-.3f, .94f, -.12f, scale: 1.6f))
        {
            kit.Flower(2);
            using (kit.At(.06f, 0, .03f)) kit.Flower(0);
        }
    }

    /// <summary>Builds a blue teapot with a starfish next to it.</summary>
    public static void Teapot(this Kit kit)
    {
        kit.SandPatch();
        using (kit.At(0, .04f, 0, yaw: 40, roll: 7)) Pot(kit, 0x3F87D0);
        using (kit.At(.62f, .1f, .5f, yaw: 20, pitch: -74)) kit.Star(.22f, Palette.Orange);
    }

    /// <summary>Builds a rubber boot that stands on y = 0 and is .67 units high. Its toes point towards +z.</summary>
    public static void Boot(Kit kit, Paint paint)
    {
        using (kit.At(0, 0, .09f)) kit.Box(.24f, .07f, .5f, paint * .62f, .03f);
        using (kit.At(0, .13f, .18f)) kit.Ball(.13f, .11f, .18f, paint, 2, smooth: true);
        // The upper edge is white, and the inside is dark.
        using (kit.At(0, .05f, -.02f))
            kit.Lathe([(.12f, 0), (.13f, .1f), (.12f, .3f), (.15f, .54f), (.165f, .55f), (.165f, .62f), (.12f, .62f), (.1f, .45f), (0, .42f)], 10,
                ring => ring is 4 or 5 ? Palette.White : ring > 5 ? paint * .5f : paint, 40);
    }

    /// <summary>Builds a teapot with dots and a chipped edge. It stands on y = 0 and is 1.1 units high. Its spout points towards +x.</summary>
    public static void Pot(Kit kit, Paint paint)
    {
        const float lid = .8f;
        kit.Lathe([(.3f, 0), (.34f, .05f), (.54f, .3f), (.54f, .5f), (.4f, .72f), (.27f, lid), (0, lid)], 14, ring => ring == 0 ? Palette.White : paint, 50);
        using (kit.At(0, lid, 0))
            kit.Lathe([(.29f, 0), (.3f, .04f), (.2f, .13f), (.05f, .17f)], 12, ring => ring == 0 ? Palette.White : paint.Lighter(.12f), 50);
        using (kit.At(0, 1.02f, 0)) kit.Ball(.085f, .085f, .085f, Palette.Wheat, smooth: true);
        Spout(kit, paint);
        PotHandle(kit);
        Dots(kit);
        // A chip is missing from the edge below the lid.
        using (kit.At(.16f, .775f, .24f, yaw: 35)) kit.Box(.13f, .06f, .06f, 0xFFE9C9, .01f);
    }

    /// <summary>Builds the curved handle: a semicircle that leads from the shaft down and to the right.</summary>
    static void UmbrellaHandle(Kit kit)
    {
        for (int i = 0; i < 5; i++)
            kit.Limb(Point(i), Point(i + 1), .045f, .045f, Palette.Honey, 6);

        static Vector3 Point(int step)
        {
            var (sin, cos) = MathF.SinCos(step * .7f);
            return new(.15f - .15f * cos, .16f - .15f * sin, 0);
        }
    }

    static void Spout(Kit kit, Paint paint)
    {
        Vector3 bend = new(.72f, .52f, 0);
        kit.Limb(new(.42f, .3f, 0), bend, .13f, .09f, paint);
        kit.Limb(bend, new(.86f, .76f, 0), .09f, .07f, paint);
        using (kit.At(.9f, .82f, 0, roll: -28))
            kit.Lathe([(.06f, -.02f), (.085f, .02f), (.05f, .025f), (0, 0)], 8, ring => ring > 1 ? Palette.Ink : Palette.White);
    }

    static void PotHandle(Kit kit)
    {
        ReadOnlySpan<Vector3> points = [new(-.42f, .66f, 0), new(-.74f, .66f, 0), new(-.8f, .4f, 0), new(-.5f, .24f, 0)];
        for (int i = 0; i + 1 < points.Length; i++) kit.Limb(points[i], points[i + 1], .06f, .06f, Palette.White, 7);
    }

    /// <summary>Builds white dots around the pot, alternately in a lower and an upper row.</summary>
    static void Dots(Kit kit)
    {
        const float radius = .53f;
        for (int i = 0; i < 9; i++)
        {
            float turn = i * .7f + .3f;
            var (sin, cos) = MathF.SinCos(turn);
            using (kit.At(cos * radius, i % 2 == 0 ? .3f : .5f, sin * radius, yaw: 90 - turn * 180 / MathF.PI)) kit.Ball(.065f, .065f, .025f, Palette.White);
        }
    }
}
