namespace Corvane.Bake.Models;

/// <summary>Builds the legs of figures, with their trousers and shoes.</summary>
/// <remarks>The soles stand on y = 0, and the toes point to +z. The legs end inside the body, a little below <see cref="Figures.Hips"/>.</remarks>
static class FigureLegs
{
    public static void Legs(Kit kit, PersonLook look)
    {
        foreach (int side in Solids.Sides)
        {
            // The ankles are a little farther apart than the hips.
            float hipX = side * .135f, ankleX = hipX + side * .012f;
            switch (look.Outfit)
            {
                case Outfit.Dress:
                    BareLeg(kit, hipX, ankleX, 0xF3E4D0);
                    break;
                case Outfit.Apron:
                    BareLeg(kit, hipX, ankleX, look.Skin);
                    break;
                default:
                    TrouserLeg(kit, hipX, ankleX, look.Outfit is Outfit.Dungarees or Outfit.Overall ? look.Clothes : look.Trousers);
                    break;
            }
            using (kit.At(hipX + side * .02f, 0, .045f, yaw: side * 9))
                Shoe(kit, look.Shoes);
        }
    }

    /// <summary>Builds a leg without trousers.</summary>
    /// <param name="paint">The colour of the skin or of a stocking.</param>
    static void BareLeg(Kit kit, float hipX, float ankleX, Paint paint) =>
        kit.Tube([(new(hipX, .5f, 0), .09f), (new(hipX, .3f, .01f), .08f), (new(ankleX, .1f, 0), .07f)], paint);

    /// <summary>Builds a trouser leg that is turned up at the ankle.</summary>
    static void TrouserLeg(Kit kit, float hipX, float ankleX, Paint paint)
    {
        kit.Tube([(new(hipX * .96f, .5f, 0), .142f), (new(hipX, .3f, .012f), .124f), (new(ankleX, .15f, 0), .118f)], paint);
        using (kit.At(ankleX, .1f, 0))
            kit.Lathe([(.08f, 0), (.126f, .004f), (.132f, .03f), (.13f, .06f), (.11f, .068f)], 12, paint * .9f, 70);
    }

    /// <summary>Builds a shoe with a dark sole and two laces.</summary>
    static void Shoe(Kit kit, Paint paint)
    {
        using (kit.At(0, .034f, 0))
            kit.Ball(.112f, .056f, .178f, (_, _) => paint * .58f, 3, smooth: true, press: FlattenSole);
        using (kit.At(0, .062f, 0))
            kit.Ball(.104f, .088f, .168f, (_, _) => paint, 3, smooth: true, press: LowerToe);
        // This is the opening around the ankle.
        using (kit.At(0, .1f, -.05f))
            kit.Lathe([(.09f, 0), (.1f, .03f), (.104f, .06f), (.085f, .066f)], 12, paint * .92f, 70);
        Laces(kit);

        // Both functions get and return a point of a ball with the radius 1.
        static Vector3 FlattenSole(Vector3 at) => at with { Y = Math.Clamp(at.Y, -.6f, .6f) };
        static Vector3 LowerToe(Vector3 at) => at with { Y = MathF.Max(at.Y, -.4f) * (at.Z > 0 ? 1 - .18f * at.Z : 1) };
    }

    static void Laces(Kit kit)
    {
        for (int lace = 0; lace < 2; lace++)
        {
            // The second lace is closer to the toes, where the shoe is lower.
            float endY = .128f - lace * .016f, middleY = .146f - lace * .014f, forward = lace * .036f;
            kit.Tube([
                (new(-.045f, endY, .05f + forward), .009f),
                (new(0, middleY, .054f + forward), .009f),
                (new(.045f, endY, .05f + forward), .009f)
            ], 0xF6E3C6, facets: 8);
        }
    }
}
