namespace Corvane.Bake.Models;

/// <summary>Builds rowing boats. The water is at y = 0, and the bow points towards +z. A farm cell is 1.65 units wide.</summary>
static class Rowboats
{
    const float Length = 2.6f, HalfWidth = .62f;

    /// <summary>Builds a rowing boat with two benches and two oars.</summary>
    /// <param name="paint">The colour of the outside. The rim is always yellow.</param>
    public static void Rowboat(this Kit kit, Paint paint)
    {
        using var afloat = kit.At(0, -.05f, 0);
        kit.Surface((u, v) => OnHull(u, (v - .5f) * 2), 9, 12, (at, _) => at.Y > .3f ? Palette.WheatLight : paint, new(0, 1.5f, 0), twoSided: true);
        Floor();
        foreach (float z in (ReadOnlySpan<float>)[-.45f, .4f])
            Bench(z);
        foreach (int side in Solids.Sides)
            Oar(side);

        // The floor is above the surface of the water, which would otherwise be visible inside the boat.
        void Floor() => kit.Surface((u, v) => OnHull(u, (v - .5f) * 2 * .77f) with { Y = .17f }, 9, 1, (_, _) => Palette.Wood, new(0, -5, 0));

        void Bench(float z)
        {
            using (kit.At(0, .22f, z)) kit.Box(.84f, .06f, .24f, Palette.WoodLight, .02f);
        }

        void Oar(int side)
        {
            Vector3 handle = new(side * .35f, .5f, .1f), blade = new(side * .92f, .11f, -.58f);
            kit.Limb(handle, blade, .03f, .03f, Palette.Wood, 6);
            using (kit.At(blade.X, blade.Y, blade.Z, yaw: side * -40)) kit.Box(.1f, .04f, .34f, Palette.Wood, .01f);
        }
    }

    /// <summary>Builds a rowing boat with a lantern, which scenarios can light.</summary>
    public static void LanternBoat(this Kit kit)
    {
        kit.Rowboat(Palette.Red);
        kit.Limb(new(0, .1f, 0), new(0, .68f, 0), .045f, .045f, Palette.Wood, 6);
        using (kit.At(0, .66f, 0, scale: .5f)) kit.LanternHead();
    }

    /// <summary>Returns a point on the hull.</summary>
    /// <param name="along">The position from the stern (0) to the bow (1).</param>
    /// <param name="across">The position from one side (-1) to the other (1).</param>
    static Vector3 OnHull(float along, float across)
    {
        // The boat is widest in the middle. Both ends are narrow, but not quite pointed.
        float halfWidth = HalfWidth * MathF.Sin(MathF.PI * (along * .92f + .04f));
        // The boat has a flat bottom and steep sides, which are visible from above.
        float height = .02f + .42f * MathF.Pow(across, 4);
        return new(across * halfWidth, height, (along - .5f) * Length);
    }
}
