namespace Corvane.Bake.Models;

/// <summary>Builds the statue of a cat.</summary>
/// <remarks>The statue stands on y = 0. The cat's head is at the left (-x), and turned towards the front (+z). A farm cell is 1.65 units wide.</remarks>
static class StoneCats
{
    const int Stone = 0xB9B4AE, DarkStone = 0x99938F, Moss = 0x86AE55;

    /// <summary>The heights of the two steps of the pedestal.</summary>
    const float LowerStep = .3f, UpperStep = .14f;

    /// <summary>Builds a stone cat with moss on its back.</summary>
    public static void StoneCat(this Kit kit)
    {
        using (kit.Part(BuriedFinds.Stand, 0, 0, 0)) Pedestal(kit);
        using var top = kit.At(0, LowerStep + UpperStep, 0);
        Legs(kit);
        using (kit.At(0, .58f, 0)) kit.Ball(.58f, .27f, .27f, BodyPaint, 3, smooth: true);
        Tail(kit);
        using (kit.At(-.5f, .98f, .05f, yaw: -38)) Head(kit);
    }

    /// <summary>Builds a pedestal with two steps, and a plate at its front.</summary>
    static void Pedestal(Kit kit)
    {
        kit.Box(1.6f, LowerStep, 1.05f, Palette.Stone, .06f);
        using (kit.At(0, LowerStep, 0)) kit.Box(1.4f, UpperStep, .86f, Palette.Cream, .03f);
        using (kit.At(0, .06f, .53f)) kit.Box(.44f, .18f, .03f, Palette.Wheat, .01f);
    }

    /// <summary>Returns the colour of a facet of the body. Moss covers the upper side, except for its front half.</summary>
    static Paint BodyPaint(Vector3 at, Vector3 facing)
    {
        bool isOnTop = facing.Y > .62f, isGap = MathF.Sin(at.X * 9) <= -.4f;
        return isOnTop && !isGap ? Moss : Stone;
    }

    /// <summary>Builds the upright tail, which has the shape of an S.</summary>
    static void Tail(Kit kit) => kit.Tube(
    [
        (new(.5f, .66f, 0), .09f),
        (new(.72f, .86f, 0), .09f),
        (new(.7f, 1.14f, 0), .085f),
        (new(.52f, 1.32f, 0), .08f),
        (new(.62f, 1.54f, 0), .07f),
    ], (Paint)Stone, facets: 10);

    static void Legs(Kit kit)
    {
        foreach (float x in (ReadOnlySpan<float>)[-.34f, .36f])
            foreach (int side in Solids.Sides)
            {
                float z = side * .15f;
                kit.Limb(new(x, .42f, z), new(x, .08f, z), .12f, .1f, Stone);
                using (kit.At(x - .05f, .07f, z)) kit.Ball(.14f, .08f, .11f, Stone, 2, smooth: true);
            }
    }

    /// <summary>Builds the head around the current position.</summary>
    static void Head(Kit kit)
    {
        kit.Ball(.36f, .31f, .31f, Stone, 3, smooth: true);
        foreach (int side in Solids.Sides)
        {
            Ear(kit, side);
            ClosedEye(kit, side);
            Whiskers(kit, side);
        }
        Muzzle(kit);
    }

    static void Ear(Kit kit, int side)
    {
        using (kit.At(side * .21f, .22f, 0, roll: side * -14)) kit.Lathe([(.14f, 0), (0, .25f)], 5, Stone);
    }

    /// <summary>Builds an eye as an arc that is carved into the stone.</summary>
    static void ClosedEye(Kit kit, int side)
    {
        Vector3 outerCorner = new(side * .21f, .035f, .262f), middle = new(side * .155f, .085f, .278f), innerCorner = new(side * .1f, .035f, .298f);
        kit.Tube([(outerCorner, .02f), (middle, .026f), (innerCorner, .02f)], (Paint)DarkStone * .55f, facets: 6);
    }

    /// <summary>Builds two whiskers on one side of the head.</summary>
    static void Whiskers(Kit kit, int side)
    {
        for (int i = 0; i < 2; i++)
        {
            Vector3 root = new(side * .12f, -.09f - i * .04f, .3f), tip = new(side * .36f, -.07f - i * .08f, .26f);
            kit.Limb(root, tip, .012f, .009f, DarkStone, 4);
        }
    }

    /// <summary>Builds the lighter part around the mouth, with a dark nose on it.</summary>
    static void Muzzle(Kit kit)
    {
        using (kit.At(0, -.1f, .25f)) kit.Ball(.15f, .1f, .1f, ((Paint)Stone).Lighter(.25f), 2, smooth: true);
        using (kit.At(0, -.05f, .35f)) kit.Ball(.04f, .03f, .03f, (Paint)DarkStone * .7f, smooth: true);
    }
}
