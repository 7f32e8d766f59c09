namespace Corvane.Bake.Models;

/// <summary>Builds musical instruments that players can find on an expedition, with notes above them.</summary>
/// <remarks>
/// <para>The objects stand on y = 0, around x = z = 0, and are about 2 units wide. A farm cell is 1.65 units wide.</para>
/// <para>Players look from +x and +z, so an object with a yaw of 45 degrees faces them.</para>
/// </remarks>
static class MusicalFinds
{
    const int LightGold = 0xFFDC7A;

    /// <summary>Builds a music box under a willow, with four notes above it.</summary>
    public static void MusicBox(this Kit kit)
    {
        kit.SandPatch();
        using (kit.At(-.25f, 0, -.3f)) Willow(kit);
        using (kit.At(.3f, .04f, .36f, yaw: 42))
        {
            OpenBox(kit);
            Crank(kit);
        }
        RisingNote(-.3f, 1.1f, 1, Palette.Gold);
        RisingNote(.12f, 1.32f, 1.1f, Palette.Gold);
        RisingNote(.56f, 1.2f, 1, Palette.Gold);
        RisingNote(.95f, 1.5f, .7f, 0xFFF3D0);

        void RisingNote(float x, float y, float size, Paint paint)
        {
            using (kit.At(x, y, .62f - x * .5f, yaw: 42, scale: size)) Note(kit, paint);
        }
    }

    /// <summary>Builds a trumpet that leans against a stone, with two notes above it.</summary>
    public static void Trumpet(this Kit kit)
    {
        kit.SandPatch();
        using (kit.At(-.42f, .16f, -.3f)) kit.Ball(.42f, .3f, .36f, (_, facing) => (Paint)0xA9A59C * (.85f + .25f * facing.Y), lumps: .28f);
        using (kit.At(-.02f, .5f, .02f, yaw: 42, roll: 26))
        {
            TrumpetBell(kit);
            TrumpetTube(kit);
            for (int i = 0; i < 3; i++) Valve(kit, -.3f + i * .17f, pressed: i % 2 * .06f);
        }
        using (kit.At(.72f, 1.12f, -.4f, yaw: 38, scale: .9f)) Note(kit, Palette.Rose);
        using (kit.At(1, 1.36f, -.4f, yaw: 38, scale: .75f)) Note(kit, Palette.Sky);
    }

    /// <summary>Builds a musical note with a flag. The middle of its round head is at the current position.</summary>
    static void Note(Kit kit, Paint paint)
    {
        using (kit.At(0, 0, 0, roll: 24)) kit.Ball(.11f, .08f, .05f, paint, smooth: true);
        kit.Beam(new(.09f, .02f, 0), new(.09f, .38f, 0), .04f, .04f, paint);
        kit.Beam(new(.08f, .37f, 0), new(.24f, .26f, 0), .05f, .07f, paint);
    }

    /// <summary>Builds a willow whose twigs hang down only at the back and the sides, so that they don't hide the music box.</summary>
    static void Willow(Kit kit)
    {
        kit.Lathe([(.26f, 0), (.16f, .2f), (.14f, .9f), (.2f, 1.35f)], 7, 0xA9825A);
        using (kit.At(0, 1.65f, 0))
            kit.Ball(.72f, .5f, .66f, (_, facing) => ((Paint)0x7DB04A).Mix(0xC9E070, Math.Clamp(facing.Y + .2f, 0, 1)), lumps: .14f);
        for (int i = 0; i < 11; i++)
        {
            float length = kit.Random(.7f, 1.05f);
            var (sin, cos) = MathF.SinCos(1.9f + i * .42f);
            using (kit.At(cos * .66f, 1.7f - length, sin * .62f))
                kit.Lathe([(0, 0), (.1f, length * .45f), (.13f, length)], 4, ring => ring == 0 ? 0xB9D765 : 0x8FBF52);
        }
    }

    /// <summary>Builds a red box with an open lid. The roller that plays the tune lies in it.</summary>
    static void OpenBox(Kit kit)
    {
        const float width = .78f, height = .36f;
        kit.Box(width, height, .5f, Palette.Red, .03f);
        using (kit.At(0, .13f, 0)) kit.Box(.8f, .09f, .52f, Palette.Gold, .02f);
        using (kit.At(0, .35f, 0)) kit.Box(.68f, .02f, .4f, 0x7A2E2A, 0);
        using (kit.At(-.25f, .42f, .02f, roll: -90)) kit.Lathe([(0, 0), (.12f, 0), (.12f, .5f), (0, .5f)], 8, Palette.Gold);
        // The lid leans back, and has a light lining.
        using (kit.At(0, .34f, -.25f, pitch: -24))
        {
            kit.Box(width, .42f, .06f, Palette.Red, .02f);
            using (kit.At(0, .06f, .035f)) kit.Box(.64f, .3f, .02f, 0xFBE3C0, 0);
        }
    }

    /// <summary>Builds the crank at the right side of the music box.</summary>
    static void Crank(Kit kit)
    {
        Vector3 bend = new(.56f, .2f, 0);
        kit.Limb(new(.39f, .2f, 0), bend, .03f, .03f, Palette.Gold, 5);
        kit.Limb(bend, new(.56f, .36f, 0), .04f, .04f, Palette.White, 5);
    }

    /// <summary>Builds the wide end of the trumpet, which opens towards +x. Its rim is lighter, and its inside is darker.</summary>
    static void TrumpetBell(Kit kit)
    {
        const int rim = 3;
        using (kit.At(.28f, .14f, 0, roll: -90))
            kit.Lathe([(.055f, 0), (.08f, .22f), (.16f, .4f), (.36f, .56f), (.37f, .6f), (.28f, .56f), (0, .3f)], 12,
                ring => ring == rim ? LightGold : ring > rim + 1 ? 0xB9801E : Palette.Gold, 40);
    }

    /// <summary>Builds the tube, which leads from the bell around a loop to the mouthpiece.</summary>
    static void TrumpetTube(Kit kit)
    {
        Vector3 mouthpiece = new(-.92f, .06f, .1f);
        ReadOnlySpan<Vector3> tube =
        [
            new(.3f, .14f, 0), new(-.62f, .14f, 0), new(-.76f, 0, 0), new(-.62f, -.14f, 0),
            new(.24f, -.14f, 0), new(.34f, -.02f, .07f), new(.24f, .06f, .1f), mouthpiece
        ];
        for (int i = 0; i + 1 < tube.Length; i++) kit.Limb(tube[i], tube[i + 1], .05f, .05f, Palette.Gold, 6);
        using (kit.At(mouthpiece.X, mouthpiece.Y, mouthpiece.Z, roll: 90)) kit.Lathe([(.04f, 0), (.09f, .1f), (0, .08f)], 8, LightGold);
    }

    /// <summary>Builds a valve with a red button.</summary>
    /// <param name="pressed">How far the button is pressed down.</param>
    static void Valve(Kit kit, float x, float pressed)
    {
        const float z = .04f;
        using (kit.At(x, -.22f, z)) kit.Lathe([(.075f, 0), (.075f, .46f), (0, .46f)], 8, 0xF2AE2E);
        kit.Limb(new(x, .24f, z), new(x, .34f - pressed, z), .025f, .025f, Palette.White, 5);
        using (kit.At(x, .36f - pressed, z)) kit.Lathe([(.07f, 0), (.07f, .03f), (0, .035f)], 7, Palette.Red);
    }
}
