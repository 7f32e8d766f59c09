namespace Corvane.Bake.Models;

/// <summary>Builds animals that guard or use something unusual, which players can find on an expedition.</summary>
/// <remarks>
/// <para>The objects stand on y = 0, around x = z = 0, and are about 2 units wide. A farm cell is 1.65 units wide.</para>
/// <para>Players look from +x and +z, so an object with a yaw of 45 degrees faces them.</para>
/// <para>The three objects are independent. Each is followed by the parts that only it uses.</para>
/// </remarks>
static class AnimalFinds
{
    const int CrabRed = 0xE8503A, ClawRed = 0xF26A4A;

    /// <summary>Builds a nest full of spoons on a tree stump, and the heron that guards it.</summary>
    public static void SpoonNest(this Kit kit)
    {
        const float stumpHeight = .76f;
        kit.SandPatch();
        using (kit.At(.14f, 0, .16f))
        {
            kit.Lathe([(.4f, 0), (.26f, .16f), (.28f, stumpHeight)], 8, Palette.Wood);
            kit.Lathe([(.28f, stumpHeight), (0, stumpHeight)], 8, Palette.WoodCut);
            // The underside of the nest is .42 above this position, slightly inside the stump.
            using (kit.At(0, .3f, 0)) Nest(kit);
        }
        using (kit.At(-.6f, 0, -.3f, yaw: 50, scale: 1.12f)) Heron(kit);
    }

    /// <summary>Builds a nest with three eggs, and nine spoons that stick out all around.</summary>
    static void Nest(Kit kit)
    {
        const float underside = .42f;
        const int darkStraw = 0xB98A4A, lightStraw = 0xD9AE62;
        using (kit.At(0, underside, 0))
        {
            // The straw has two alternating colours. The floor between the eggs is darker.
            kit.Lathe([(.3f, 0), (.6f, .2f), (.64f, .34f), (.5f, .38f), (.36f, .2f)], 10, ring => ring % 2 == 0 ? darkStraw : lightStraw);
            kit.Lathe([(.36f, .2f), (0, .17f)], 10, (Paint)darkStraw * .8f);
        }
        // The eggs lean in slightly different directions.
        Egg(-.13f, .02f, yaw: -26);
        Egg(.14f, -.06f, yaw: 28);
        Egg(.03f, .18f, yaw: 6);
        const int spoons = 9;
        for (int i = 0; i < spoons; i++)
            using (kit.At(0, underside + .14f, 0, yaw: i * 360 / spoons + 14, pitch: 42 + i % 3 * 12))
                Spoon(kit, i % 4 == 0 ? Palette.Gold : 0xF2F7FA);

        void Egg(float x, float z, float yaw)
        {
            using (kit.At(x, underside + .3f, z, yaw, roll: 12)) kit.Ball(.13f, .17f, .13f, 0xA9DCE8, smooth: true);
        }
    }

    /// <summary>Builds a spoon that points up.</summary>
    /// <param name="bowl">The colour of the wide end. The handle is always silver.</param>
    static void Spoon(Kit kit, Paint bowl)
    {
        kit.Limb(new(0, .34f, 0), new(0, .74f, 0), .028f, .022f, 0xDCE8F1, 5);
        using (kit.At(0, .86f, 0)) kit.Ball(.095f, .15f, .035f, bowl, smooth: true);
    }

    /// <summary>Builds a heron that stands on one leg and faces +z.</summary>
    static void Heron(Kit kit)
    {
        kit.Limb(new(0, 0, 0), new(0, .74f, 0), .028f, .03f, 0xE8A84A, 5);
        using (kit.At(0, .95f, -.04f, pitch: 24))
            kit.Ball(.17f, .2f, .34f, (_, facing) => facing.Y < -.3f ? Palette.White : 0x8FA9C4, 2, smooth: true);
        // The neck is bent.
        Vector3 bend = new(0, 1.3f, .32f);
        kit.Limb(new(0, 1.02f, .18f), bend, .07f, .055f, Palette.White, 6);
        kit.Limb(bend, new(0, 1.62f, .22f), .055f, .05f, Palette.White, 6);
        using (kit.At(0, 1.7f, .26f)) HeronHead(kit);
    }

    /// <summary>Builds the head with a long beak, and a black feather that points backwards.</summary>
    static void HeronHead(Kit kit)
    {
        kit.Ball(.1f, .1f, .13f, Palette.White, smooth: true);
        using (kit.At(0, -.01f, .1f, pitch: 94)) kit.Lathe([(.045f, 0), (0, .34f)], 5, 0xF2A83A);
        using (kit.At(0, .06f, -.08f, pitch: -105)) kit.Lathe([(.05f, 0), (0, .3f)], 4, Palette.Ink);
        foreach (int side in Solids.Sides)
            using (kit.At(side * .085f, .02f, .05f)) kit.Ball(.02f, .025f, .02f, Palette.Ink, 0);
    }

    /// <summary>Builds a bell that lies on its side, with a dormouse asleep in it.</summary>
    public static void SleepingBell(this Kit kit)
    {
        // The opening of the bell and the dormouse face in this direction.
        const float yaw = 38;
        kit.SandPatch();
        using (kit.At(-.2f, .58f, -.22f, yaw, pitch: 82)) Bell(kit);
        // Two pieces of wood, one on each side of the bell, keep it from rolling away.
        foreach (int side in Solids.Sides)
            using (kit.At(side * .42f - .1f, 0, side * -.34f - .1f, yaw)) kit.Box(.2f, .2f, .5f, Palette.Wood, .03f);
        using (kit.At(.2f, .34f, .3f, yaw)) Dormouse(kit);
        // These are the letters Z that rise above a sleeper.
        using (kit.At(.35f, .95f, .35f, scale: .8f)) kit.Snooze();
    }

    /// <summary>Builds a bell whose opening is at the top.</summary>
    static void Bell(Kit kit)
    {
        const int bronze = 0xEBAE35, shiny = 0xFFDC7A, dark = 0xA9742A;
        // The profile leads up the outside, over the edge of the opening, and back inside. Each point has the colour of the ring that begins there.
        (float Radius, float Height, Paint Paint)[] profile =
        [
            (.1f, -.42f, bronze), (.3f, -.36f, bronze), (.4f, -.1f, bronze), (.44f, .25f, shiny), (.62f, .55f, bronze),
            (.64f, .62f, shiny), (.52f, .62f, bronze), (.4f, .3f, dark), (0, .2f, dark),
        ];
        kit.Lathe([.. profile.Select(point => (point.Radius, point.Height))], 14, ring => profile[ring].Paint, smoothBelow: 40);
        using (kit.At(0, -.5f, 0)) kit.Ball(.12f, .1f, .12f, bronze, smooth: true);
    }

    /// <summary>Builds a dormouse that is curled up, with its tail over its feet.</summary>
    static void Dormouse(Kit kit)
    {
        kit.Ball(.3f, .24f, .25f, (_, facing) => facing.Y < -.2f ? 0xF6E3C2 : 0xD98F52, 2, smooth: true);
        using (kit.At(.17f, .02f, .15f)) DormouseHead(kit);
        Vector3 bend = new(-.02f, -.14f, .28f);
        kit.Limb(new(-.22f, -.1f, .12f), bend, .07f, .09f, 0xC97B3F, 6);
        kit.Limb(bend, new(.24f, -.14f, .28f), .09f, .06f, 0xE8B98A, 6);
    }

    /// <summary>Builds the head with a pink nose, round ears and closed eyes.</summary>
    static void DormouseHead(Kit kit)
    {
        kit.Ball(.16f, .14f, .15f, 0xE09A5C, 2, smooth: true);
        using (kit.At(.04f, -.03f, .14f)) kit.Ball(.03f, .025f, .025f, Palette.Rose, 0);
        foreach (int side in Solids.Sides)
        {
            using (kit.At(side * .11f, .13f, 0)) kit.Ball(.07f, .07f, .035f, 0xF2B98A, smooth: true);
            using (kit.At(side * .07f + .01f, .02f, .14f, roll: side * 12)) kit.Box(.06f, .018f, .02f, Palette.Ink, 0);
        }
    }

    /// <summary>Builds a crab that wears a captain's cap.</summary>
    public static void CaptainsCap(this Kit kit)
    {
        kit.SandPatch();
        using var turned = kit.At(0, 0, 0, yaw: 40);
        foreach (int side in Solids.Sides)
        {
            CrabLegs(kit, side);
            Claw(kit, side);
            CrabEye(kit, side);
        }
        using (kit.At(0, .24f, .04f)) kit.Ball(.46f, .2f, .4f, CrabRed, smooth: true);
        using (kit.At(0, .44f, -.08f, pitch: -9, roll: 6)) Cap(kit);
    }

    /// <summary>Builds the three legs on one side of the crab. They spread towards their ends.</summary>
    static void CrabLegs(Kit kit, int side)
    {
        for (int leg = -1; leg <= 1; leg++)
            kit.Limb(new(side * .34f, .2f, leg * .2f), new(side * .7f, .04f, leg * .3f), .045f, .025f, CrabRed, 5);
    }

    /// <summary>Builds an arm with a raised claw. The inner one of its two pincers is larger.</summary>
    static void Claw(Kit kit, int side)
    {
        kit.Limb(new(side * .36f, .24f, .3f), new(side * .72f, .42f, .52f), .06f, .06f, CrabRed, 6);
        using var claw = kit.At(side * .78f, .56f, .56f, roll: side * -14);
        kit.Ball(.17f, .2f, .11f, ClawRed, smooth: true);
        using (kit.At(side * -.05f, .18f, 0, roll: side * 20)) kit.Lathe([(.07f, 0), (0, .18f)], 5, ClawRed);
        using (kit.At(side * .1f, .16f, 0, roll: side * -24)) kit.Lathe([(.06f, 0), (0, .16f)], 5, ClawRed);
    }

    /// <summary>Builds an eye on a stalk.</summary>
    static void CrabEye(Kit kit, int side)
    {
        const float height = .45f;
        kit.Limb(new(side * .13f, .3f, .42f), new(side * .14f, .42f, .5f), .03f, .03f, CrabRed, 5);
        using (kit.At(side * .14f, height, .52f)) kit.Ball(.07f, .08f, .06f, Palette.White, smooth: true);
        using (kit.At(side * .14f, height, .575f)) kit.Ball(.032f, .045f, .02f, Palette.Ink, 0);
    }

    /// <summary>Builds a white cap with a blue band, a golden cord, a black peak and a star.</summary>
    static void Cap(Kit kit)
    {
        // The lowest ring is the band.
        kit.Lathe([(.48f, 0), (.47f, .2f), (.62f, .34f), (.6f, .42f), (.3f, .5f), (0, .51f)], 14,
            ring => ring == 0 ? Palette.Navy : Palette.White, smoothBelow: 40);
        using (kit.At(0, .2f, 0)) kit.Lathe([(.475f, -.05f), (.49f, 0)], 14, Palette.Gold);
        using (kit.At(0, .03f, .4f, pitch: 14)) kit.Ball(.34f, .035f, .2f, Palette.Ink, smooth: true);
        using (kit.At(0, .23f, .52f, pitch: -22)) kit.Star(.15f, Palette.Gold);
    }
}
