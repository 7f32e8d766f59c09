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
        const float length = 2, front = length / 2;
        FourWheels(kit, radius: .24f, halfWidth: .5f, frontAxle: .62f, backAxle: -.6f);
        using (kit.At(0, .2f, 0))
        {
            kit.Box(1.06f, .46f, length, paint, .12f);
            using (kit.At(0, .44f, -.16f)) CarCabin(kit, paint);
            // This is the bumper.
            using (kit.At(0, .04f, front)) kit.Box(1, .1f, .08f, Palette.White, .02f);
        }
        Lights(kit, halfDistance: .36f, height: .46f, front, back: -front);
    }

    /// <summary>Builds the windows and the roof of a small car, with a suitcase on a roof rack.</summary>
    static void CarCabin(Kit kit, Paint paint)
    {
        const float height = .42f, rackHeight = .54f;
        kit.Box(.94f, height, 1.16f, Palette.GlassLight, .06f, taper: .14f);
        // The posts at the corners follow the glass, which is narrower at the top.
        foreach (int x in Solids.Sides)
            foreach (int z in Solids.Sides)
                kit.Beam(new(x * .46f, 0, z * .57f), new(x * .4f, height, z * .5f), .07f, .07f, paint);
        using (kit.At(0, .4f, 0)) kit.Box(.86f, .08f, 1.04f, paint, .03f);
        // The rack consists of two bars, on which the suitcase lies.
        foreach (int bar in Solids.Sides)
            kit.Beam(new(-.4f, rackHeight, bar * .3f), new(.4f, rackHeight, bar * .3f), .05f, .05f, Palette.Iron);
        using (kit.At(.06f, rackHeight + .02f, -.02f)) kit.Box(.42f, .2f, .6f, 0xA9693A, .03f);
    }

    /// <summary>Builds a delivery van.</summary>
    /// <param name="paint">The colour of the van.</param>
    /// <param name="stripe">The colour of the stripe around it.</param>
    /// <param name="badge">Builds the badge on each side.</param>
    public static void Van(this Kit kit, Paint paint, Paint stripe, Action<Kit> badge)
    {
        const float floor = .22f, holdLength = 1.75f, holdZ = -.28f, bonnetLength = .72f, bonnetZ = .88f;
        FourWheels(kit, radius: .26f, halfWidth: .54f, frontAxle: .78f, backAxle: -.72f);
        // The van consists of a tall hold and a low bonnet. The windows are above the bonnet.
        using (kit.At(0, floor, holdZ)) kit.Box(1.16f, 1.12f, holdLength, paint, .1f);
        using (kit.At(0, floor, bonnetZ)) kit.Box(1.1f, .62f, bonnetLength, paint, .12f);
        using (kit.At(0, .8f, .74f)) kit.Box(1, .42f, .46f, Palette.GlassLight, .06f, taper: .1f);
        // The stripe is a box that is slightly larger than the hold, which would otherwise hide it.
        using (kit.At(0, .46f, holdZ)) kit.Box(1.19f, .12f, holdLength + .03f, stripe, .02f);
        foreach (int side in Solids.Sides)
            using (kit.At(side * .6f, .92f, holdZ - .02f, yaw: side * 90)) badge(kit);
        Lights(kit, halfDistance: .38f, height: .5f, front: bonnetZ + bonnetLength / 2, back: -1.16f);
    }

    /// <summary>Builds the face of a cow, as a flat badge with its middle at the current position.</summary>
    public static void CowBadge(Kit kit)
    {
        kit.Ball(.24f, .22f, .03f, Palette.White, 2, smooth: true);
        // This is the muzzle.
        using (kit.At(0, -.08f, .02f)) kit.Ball(.15f, .09f, .03f, Palette.Pink, 2, smooth: true);
        foreach (int side in Solids.Sides)
        {
            // These are an eye and an ear.
            using (kit.At(side * .09f, .05f, .025f)) kit.Ball(.03f, .04f, .015f, Palette.Ink, 1);
            using (kit.At(side * .24f, .1f, 0, roll: side * -20)) kit.Ball(.1f, .05f, .02f, 0x5A4038, 1);
        }
    }

    /// <summary>Builds the school bus, with a lantern on its roof.</summary>
    public static void Bus(this Kit kit)
    {
        const float width = 1.34f, length = 3.3f, windowSill = .68f, windowHeight = .52f, roof = 1.16f;
        Paint paint = 0xF28A2E;
        FourWheels(kit, radius: .28f, halfWidth: .6f, frontAxle: 1.05f, backAxle: -1.05f);
        using (kit.At(0, .24f, 0))
        {
            kit.Box(width, .72f, length, paint, .16f);
            // A single block of glass reaches through the whole bus. The posts divide it into windows.
            using (kit.At(0, windowSill, 0)) kit.Box(width - .1f, windowHeight, length - .18f, Palette.GlassLight, .1f, taper: .04f);
            WindowPosts();
            using (kit.At(0, roof, 0)) kit.Box(1.3f, .2f, length - .1f, Palette.White, .09f);
            // The stripe is a box that is slightly larger than the bus, so that it is visible on all sides.
            using (kit.At(0, .3f, 0)) kit.Box(width + .03f, .1f, length + .03f, Palette.White, .02f);
            using (kit.At(0, roof + .24f, 1)) RoofLantern(kit);
        }
        Lights(kit, halfDistance: .46f, height: .56f, front: length / 2, back: -length / 2);

        void WindowPosts()
        {
            const int windows = 5;
            const float windowWidth = .6f, firstPost = -windows * windowWidth / 2;
            for (int post = 0; post <= windows; post++)
                foreach (int side in Solids.Sides)
                    using (kit.At(side * .6f, windowSill, firstPost + post * windowWidth))
                        kit.Box(.08f, windowHeight, .12f, paint, .02f);
        }
    }

    static void RoofLantern(Kit kit)
    {
        const float glassTop = .24f;
        kit.Lathe([(.14f, -.06f), (.2f, .02f), (.18f, glassTop)], 8, 0xFFE28A);
        using (kit.At(0, glassTop, 0)) kit.Lathe([(.25f, 0), (.1f, .13f), (0, .17f)], 8, Palette.BarnRed);
    }

    /// <summary>Builds a truck with a green container and a yellow cab.</summary>
    public static void SortingTruck(this Kit kit)
    {
        const float floor = .3f, containerLength = 1.8f, containerZ = -.35f, cabLength = .8f, cabZ = .98f;
        FourWheels(kit, radius: .28f, halfWidth: .56f, frontAxle: 1, backAxle: -.7f);
        using (kit.At(0, floor, containerZ)) kit.Box(1.2f, 1.15f, containerLength, 0x4F9E58, .08f, taper: .04f);
        // Three ribs stand out from the sides of the container.
        for (int rib = 0; rib < 3; rib++)
            using (kit.At(0, floor + .04f, -.95f + rib * .6f)) kit.Box(1.25f, 1.1f, .1f, 0x3F8548, .02f, taper: .04f);
        using (kit.At(0, floor, cabZ))
        {
            kit.Box(1.12f, .95f, cabLength, Palette.Wheat, .1f);
            // This is the windscreen.
            using (kit.At(0, .46f, .39f)) kit.Box(.9f, .36f, .05f, Palette.Glass, .02f);
        }
        // The lights stand out slightly at both ends.
        Lights(kit, halfDistance: .38f, height: .5f, front: cabZ + cabLength / 2 + .02f, back: containerZ - containerLength / 2 - .02f);
    }

    /// <summary>Adds the wheels. They are parts that can turn.</summary>
    /// <param name="halfWidth">The distance between the middle of the car and each wheel.</param>
    /// <param name="frontAxle">The z position of the front wheels.</param>
    /// <param name="backAxle">The z position of the back wheels.</param>
    static void FourWheels(Kit kit, float radius, float halfWidth, float frontAxle, float backAxle)
    {
        for (int i = 0; i < WheelNames.Length; i++)
        {
            // Cars face +z, so their left side is at +x.
            bool isLeft = i % 2 == 0, isFront = i < 2;
            using (kit.Part(WheelNames[i], isLeft ? halfWidth : -halfWidth, radius, isFront ? frontAxle : backAxle))
                kit.Wheel(radius, .16f, Palette.White);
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
}
