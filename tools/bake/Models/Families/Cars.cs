namespace Corvane.Bake.Models;

/// <summary>Builds cars, vans, the school bus and the sorting truck.</summary>
/// <remarks>They stand on y = 0, with their middle at x = 0, and face +z. A farm cell is 1.65 units wide.</remarks>
static class Cars
{
    /// <summary>The names of the wheels' parts. <see cref="FourWheels"/> depends on their order.</summary>
    static readonly string[] WheelNames = ["wheelFrontLeft", "wheelFrontRight", "wheelBackLeft", "wheelBackRight"];

    public static IReadOnlyList<Movement> Driving { get; } = [Wheels.Rolling(WheelNames)];

    /// <summary>Builds a small car with luggage on its roof.</summary>
    public static void Car(this Kit kit, Paint paint)
    {
        const float halfLength = 1;
        FourWheels(kit, radius: .24f, halfWidth: .5f, front: .62f, back: -.6f);
        using (kit.At(0, .2f, 0))
        {
            kit.Box(1.06f, .46f, 2 * halfLength, paint, .12f);
            using (kit.At(0, .44f, -.16f)) CarCabin(kit, paint);
            Bumper();
        }
        Lights(kit, halfDistance: .36f, height: .46f, front: halfLength, back: -halfLength);

        void Bumper()
        {
            using (kit.At(0, .04f, halfLength)) kit.Box(1, .1f, .08f, Palette.White, .02f);
        }
    }

    /// <summary>Builds a delivery van.</summary>
    /// <param name="paint">The colour of the van.</param>
    /// <param name="stripe">The colour of the stripe around it.</param>
    /// <param name="badge">Builds the badge on each side.</param>
    public static void Van(this Kit kit, Paint paint, Paint stripe, Action<Kit> badge)
    {
        const float floor = .22f, holdZ = -.28f;
        FourWheels(kit, radius: .26f, halfWidth: .54f, front: .78f, back: -.72f);
        Hold();
        Bonnet();
        Windows();
        Stripe();
        foreach (int side in Solids.Sides)
            using (kit.At(side * .6f, .92f, -.3f, yaw: side * 90)) badge(kit);
        Lights(kit, halfDistance: .38f, height: .5f, front: 1.24f, back: -1.16f);

        void Hold()
        {
            using (kit.At(0, floor, holdZ)) kit.Box(1.16f, 1.12f, 1.75f, paint, .1f);
        }

        void Bonnet()
        {
            using (kit.At(0, floor, .88f)) kit.Box(1.1f, .62f, .72f, paint, .12f);
        }

        void Windows()
        {
            using (kit.At(0, .8f, .74f)) kit.Box(1, .42f, .46f, Palette.GlassLight, .06f, taper: .1f);
        }

        void Stripe()
        {
            using (kit.At(0, .46f, holdZ)) kit.Box(1.19f, .12f, 1.78f, stripe, .02f);
        }
    }

    /// <summary>Builds the face of a cow, as a flat badge with its middle at the current position.</summary>
    public static void CowBadge(Kit kit)
    {
        kit.Ball(.24f, .22f, .03f, Palette.White, 2, smooth: true);
        Muzzle();
        foreach (int side in Solids.Sides)
        {
            Eye(side);
            Ear(side);
        }

        void Muzzle()
        {
            using (kit.At(0, -.08f, .02f)) kit.Ball(.15f, .09f, .03f, Palette.Pink, 2, smooth: true);
        }

        void Eye(int side)
        {
            using (kit.At(side * .09f, .05f, .025f)) kit.Ball(.03f, .04f, .015f, Palette.Ink, 1);
        }

        void Ear(int side)
        {
            using (kit.At(side * .24f, .1f, 0, roll: side * -20)) kit.Ball(.1f, .05f, .02f, 0x5A4038, 1);
        }
    }

    /// <summary>Builds the school bus, with a lantern on its roof.</summary>
    public static void Bus(this Kit kit)
    {
        const float length = 3.3f, windowSill = .68f, windowHeight = .52f;
        Paint paint = 0xF28A2E;
        FourWheels(kit, radius: .28f, halfWidth: .6f, front: 1.05f, back: -1.05f);
        using (kit.At(0, .24f, 0))
        {
            kit.Box(1.34f, .72f, length, paint, .16f);
            using (kit.At(0, windowSill, 0)) kit.Box(1.24f, windowHeight, 3.12f, Palette.GlassLight, .1f, taper: .04f);
            WindowPosts();
            Roof();
            Stripe();
            using (kit.At(0, 1.4f, 1)) RoofLantern(kit);
        }
        Lights(kit, halfDistance: .46f, height: .56f, front: length / 2, back: -length / 2);

        void WindowPosts()
        {
            const int windows = 5;
            for (int post = 0; post <= windows; post++)
                foreach (int side in Solids.Sides)
                    using (kit.At(side * .6f, windowSill, -1.5f + post * .6f)) kit.Box(.08f, windowHeight, .12f, paint, .02f);
        }

        void Roof()
        {
            using (kit.At(0, 1.16f, 0)) kit.Box(1.3f, .2f, 3.2f, Palette.White, .09f);
        }

        void Stripe()
        {
            using (kit.At(0, .3f, 0)) kit.Box(1.37f, .1f, 3.33f, Palette.White, .02f);
        }
    }

    /// <summary>Builds a truck with a green container and a yellow cab.</summary>
    public static void SortingTruck(this Kit kit)
    {
        FourWheels(kit, radius: .28f, halfWidth: .56f, front: 1, back: -.7f);
        Container();
        using (kit.At(0, .3f, .98f))
        {
            kit.Box(1.12f, .95f, .8f, Palette.Wheat, .1f);
            Windscreen();
        }
        Lights(kit, halfDistance: .38f, height: .5f, front: 1.4f, back: -1.27f);

        void Container()
        {
            using (kit.At(0, .3f, -.35f)) kit.Box(1.2f, 1.15f, 1.8f, 0x4F9E58, .08f, taper: .04f);
            for (int rib = 0; rib < 3; rib++)
                using (kit.At(0, .34f, -.95f + rib * .6f)) kit.Box(1.25f, 1.1f, .1f, 0x3F8548, .02f, taper: .04f);
        }

        void Windscreen()
        {
            using (kit.At(0, .46f, .39f)) kit.Box(.9f, .36f, .05f, Palette.Glass, .02f);
        }
    }

    /// <summary>Adds the wheels. They are parts that can turn.</summary>
    /// <param name="halfWidth">The distance between the middle of the car and each wheel.</param>
    /// <param name="front">The z position of the front axle.</param>
    /// <param name="back">The z position of the back axle.</param>
    static void FourWheels(Kit kit, float radius, float halfWidth, float front, float back)
    {
        for (int i = 0; i < WheelNames.Length; i++)
        {
            bool isLeft = i % 2 == 0, isFront = i < 2;
            using (kit.Part(WheelNames[i], isLeft ? halfWidth : -halfWidth, radius, isFront ? front : back)) kit.Wheel(radius, .16f, Palette.White);
        }
    }

    /// <summary>Adds two headlights and two rear lights.</summary>
    /// <param name="halfDistance">The distance between the middle of the car and each light.</param>
    /// <param name="front">The z position of the car's front.</param>
    /// <param name="back">The z position of the car's back.</param>
    static void Lights(Kit kit, float halfDistance, float height, float front, float back)
    {
        foreach (int side in Solids.Sides)
        {
            using (kit.At(side * halfDistance, height, front, pitch: 90)) kit.Lathe([(.1f, 0), (.1f, .04f), (0, .06f)], 8, 0xFFF3B8);
            using (kit.At(side * halfDistance, height, back)) kit.Box(.14f, .1f, .04f, Palette.Red, .01f);
        }
    }

    /// <summary>Builds the windows and the roof of a small car, with a suitcase on a roof rack.</summary>
    static void CarCabin(Kit kit, Paint paint)
    {
        const float height = .42f;
        kit.Box(.94f, height, 1.16f, Palette.GlassLight, .06f, taper: .14f);
        foreach (int x in Solids.Sides)
            foreach (int z in Solids.Sides) kit.Beam(new(x * .46f, 0, z * .57f), new(x * .4f, height, z * .5f), .07f, .07f, paint);
        using (kit.At(0, .4f, 0)) kit.Box(.86f, .08f, 1.04f, paint, .03f);
        RoofRack();
        Suitcase();

        void RoofRack()
        {
            foreach (int bar in Solids.Sides) kit.Beam(new(-.4f, .54f, bar * .3f), new(.4f, .54f, bar * .3f), .05f, .05f, Palette.Iron);
        }

        void Suitcase()
        {
            using (kit.At(.06f, .56f, -.02f)) kit.Box(.42f, .2f, .6f, 0xA9693A, .03f);
        }
    }

    static void RoofLantern(Kit kit)
    {
        kit.Lathe([(.14f, -.06f), (.2f, .02f), (.18f, .24f)], 8, 0xFFE28A);
        using (kit.At(0, .24f, 0)) kit.Lathe([(.25f, 0), (.1f, .13f), (0, .17f)], 8, Palette.BarnRed);
    }
}
