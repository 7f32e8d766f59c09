namespace Corvane.Bake.Models;

/// <summary>Builds decorations for parks: a cart of flowers, a tree with kites, and an arched bridge.</summary>
/// <remarks>They stand on y = 0 and face +z. A farm cell is 1.65 units wide.</remarks>
static class ParkDecorations
{
    /// <summary>Builds a cart full of flowers under an awning. Its two handles point towards +x.</summary>
    public static void FlowerCart(this Kit kit)
    {
        const float wheelRadius = .36f;
        using (kit.At(0, .42f, 0)) kit.Box(1.5f, .4f, .9f, Palette.Teal, .05f);
        using (kit.At(0, .78f, 0)) kit.Flowers(16, .42f);
        foreach (int side in Solids.Sides)
        {
            using (kit.At(-.25f, wheelRadius, side * .52f, yaw: 90)) kit.Wheel(wheelRadius, .1f, Palette.WoodLight);
            Handle(side);
        }
        AwningPole();
        using (kit.At(.05f, 1.8f, -.55f)) kit.Awning(1.7f, Palette.Pink, reach: 1, drop: .25f);

        void AwningPole()
        {
            using (kit.At(-.55f, .8f, -.3f)) kit.Limb(new(0, 0, 0), new(0, 1, 0), .04f, .04f, Palette.White, 6);
        }

        void Handle(int side) => kit.Limb(new(.7f, .6f, side * .36f), new(1.35f, .72f, side * .3f), .05f, .04f, Palette.Wood, 6);
    }

    /// <summary>Builds an oak in which three kites are caught.</summary>
    public static void KiteTree(this Kit kit)
    {
        kit.Oak();
        Kite(1.2f, 2.6f, 1, Palette.Red, Palette.Wheat);
        Kite(-1, 3.1f, .9f, Palette.Wheat, Palette.Blue);
        Kite(.2f, 3.7f, .8f, Palette.Blue, Palette.Pink);

        void Kite(float x, float y, float z, Paint paint, Paint tail)
        {
            using var _ = kit.At(x, y, z, yaw: 10, pitch: -12, roll: 18);
            kit.Extrude([new(0, .5f), new(.32f, .1f), new(0, -.45f), new(-.32f, .1f)], .04f, paint);
            // The tail consists of three bows, one below the other.
            for (int bow = 0; bow < 3; bow++)
                using (kit.At(MathF.Sin(bow * 2) * .08f, -.62f - bow * .2f, 0)) kit.Box(.16f, .07f, .04f, tail, 0);
        }
    }

    /// <summary>Builds an arched wooden bridge along the x axis, with red railings.</summary>
    public static void MoonBridge(this Kit kit)
    {
        const int planks = 12;
        const float length = 4.6f, width = 1.6f;
        for (int i = 0; i < planks; i++)
        {
            kit.Beam(OnDeck(i), OnDeck(i + 1), width, .16f, i % 2 == 0 ? Palette.WoodLight : Palette.Plank);
            foreach (int side in Solids.Sides)
                Railing(i, side);
        }
        foreach (int x in Solids.Sides)
            foreach (int z in Solids.Sides)
                using (kit.At(x * length / 2, 0, z * width / 2)) CornerPost();

        // Returns the point in the middle of the deck where a plank begins.
        Vector3 OnDeck(float plank) => new((plank / planks - .5f) * length, .12f + .95f * MathF.Sin(plank / planks * MathF.PI), 0);

        // Every second plank has a post on each side.
        void Railing(int plank, int side)
        {
            const float thickness = .1f;
            Vector3 edge = new(0, 0, side * width / 2), rail = edge + new Vector3(0, .62f, 0);
            kit.Beam(OnDeck(plank) + rail, OnDeck(plank + 1) + rail, thickness, thickness, Palette.Red);
            if (plank % 2 == 0)
                kit.Beam(OnDeck(plank) + edge, OnDeck(plank) + rail, thickness, thickness, Palette.Red);
        }

        // The posts are red, with a golden top.
        void CornerPost() => kit.Lathe([(.14f, 0), (.14f, .85f), (.2f, .9f), (0, 1.1f)], 8, ring => ring == 0 ? Palette.Red : Palette.Wheat);
    }
}
