namespace Corvane.Bake.Models;

/// <summary>Builds scooters and bicycles, and what bicycles carry.</summary>
/// <remarks>Scooters and bicycles stand on y = 0, with their middle at x = 0, and face +z. A farm cell is 1.65 units wide.</remarks>
static class TwoWheelers
{
    const string FrontWheel = "wheelFront", BackWheel = "wheelBack";

    const int SaddleBrown = 0x7A4A28;

    public static IReadOnlyList<Movement> Driving { get; } = [Wheels.Rolling([FrontWheel, BackWheel])];

    /// <summary>Builds a scooter with an empty rack, which carries its load in the game.</summary>
    public static void Scooter(this Kit kit, Paint paint)
    {
        Seat(kit, .63f, -.3f);
        TwoWheels(kit, radius: .22f, width: .12f, front: .62f, back: -.5f);
        Body();
        Saddle();
        Handlebar();
        Headlight();
        using (kit.Part("rack", 0, .56f, -.82f)) Rack(kit);

        // The body consists of the round cover of the engine, the footboard and the shield in front of the legs.
        void Body()
        {
            using (kit.At(0, .3f, -.42f)) kit.Ball(.24f, .24f, .42f, paint, 3, smooth: true);
            using (kit.At(0, .22f, .12f)) kit.Box(.34f, .08f, .62f, paint, .03f);
            using (kit.At(0, .24f, .44f, pitch: -14)) kit.Box(.44f, .62f, .1f, paint, .05f, taper: .2f);
        }

        void Saddle()
        {
            using (kit.At(0, .53f, -.36f)) kit.Box(.28f, .1f, .52f, SaddleBrown, .04f);
        }

        void Handlebar()
        {
            kit.Limb(new(0, .4f, .5f), new(0, .98f, .36f), .04f, .035f, Palette.White, 6);
            kit.Limb(new(-.3f, .96f, .32f), new(.3f, .96f, .32f), .03f, .03f, Palette.Ink, 6);
        }

        void Headlight()
        {
            using (kit.At(0, .88f, .44f, pitch: 90)) kit.Lathe([(.09f, 0), (.1f, .06f), (0, .08f)], 10, 0xFFF3B8);
        }
    }

    /// <summary>Builds a bicycle.</summary>
    /// <param name="paint">The colour of the frame.</param>
    /// <param name="load">Builds the load in front of the handlebar.</param>
    public static void Bicycle(this Kit kit, Paint paint, Action<Kit> load)
    {
        const float wheelRadius = .3f, frontAxle = .55f, backAxle = -.48f;
        TwoWheels(kit, wheelRadius, width: .05f, frontAxle, backAxle);
        Seat(kit, .78f, -.18f);
        Frame();
        Saddle();
        Handlebar();
        Bell();
        using (kit.At(0, .62f, .7f)) load(kit);

        void Frame()
        {
            Vector3 front = new(0, wheelRadius, frontAxle), back = new(0, wheelRadius, backAxle);
            Vector3 pedals = new(0, .28f, .02f), seat = new(0, .72f, -.16f), bar = new(0, .84f, .4f);
            foreach (var (from, to) in (ReadOnlySpan<(Vector3, Vector3)>)
                [(front, bar), (back, pedals), (back, seat), (pedals, seat), (pedals, bar), (seat, bar)])
                kit.Limb(from, to, .028f, .028f, paint, 6);
        }

        void Saddle()
        {
            using (kit.At(0, .74f, -.18f)) kit.Ball(.1f, .045f, .16f, SaddleBrown, 2, smooth: true);
        }

        void Handlebar() => kit.Limb(new(-.24f, .9f, .32f), new(.24f, .9f, .32f), .025f, .025f, Palette.Ink, 6);

        void Bell()
        {
            using (kit.At(.14f, .94f, .33f)) kit.Ball(.04f, .03f, .04f, Palette.Wheat);
        }
    }

    /// <summary>Builds a basket of flowers for the front of a bicycle.</summary>
    public static void Basket(Kit kit)
    {
        // The last ring leads back down into the basket. It is the soil.
        kit.Lathe([(.13f, 0), (.18f, .2f), (.19f, .22f), (0, .2f)], 10, ring => ring == 2 ? 0x8A5630 : Palette.WoodLight);
        using (kit.At(0, .2f, 0, scale: .6f)) kit.Flowers(4, .16f);
    }

    /// <summary>Builds a box with three loaves of bread for the front of a bicycle.</summary>
    public static void CargoBox(Kit kit)
    {
        const float middle = .14f;
        using (kit.At(0, -.2f, middle)) kit.Box(.5f, .34f, .56f, Palette.WoodLight, .03f);
        for (int i = 0; i < 3; i++)
            using (kit.At(-.14f + i * .14f, .16f, middle, pitch: 70)) kit.Limb(new(0, -.18f, 0), new(0, .18f, 0), .05f, .05f, Palette.WheatDark, 6);
    }

    /// <summary>Adds the wheels. They are parts that can turn.</summary>
    /// <param name="front">The z position of the front axle.</param>
    /// <param name="back">The z position of the back axle.</param>
    static void TwoWheels(Kit kit, float radius, float width, float front, float back)
    {
        foreach (var (name, z) in (ReadOnlySpan<(string, float)>)[(FrontWheel, front), (BackWheel, back)])
            using (kit.Part(name, 0, radius, z)) kit.Wheel(radius, width, Palette.White);
    }

    /// <summary>Adds an empty part for the rider. A person attached to it sits in the right position while playing "ride" or "drive".</summary>
    static void Seat(Kit kit, float height, float z)
    {
        // A person is attached by the feet, so the part is as far below the seat as the hips of a person are above the ground.
        const float hips = .43f;
        using var _ = kit.Part("seat", 0, height - hips, z);
    }

    /// <summary>Builds a rack of five bars along the scooter and three across it.</summary>
    static void Rack(Kit kit)
    {
        const float radius = .014f;
        for (int i = -2; i <= 2; i++)
        {
            kit.Limb(new(i * .07f, .015f, -.17f), new(i * .07f, .015f, .17f), radius, radius, Palette.White, 5);
            if (i % 2 == 0)
                kit.Limb(new(-.16f, .01f, i * .08f), new(.16f, .01f, i * .08f), radius, radius, Palette.White, 5);
        }
    }
}
