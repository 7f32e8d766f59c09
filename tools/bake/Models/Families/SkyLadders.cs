namespace Corvane.Bake.Models;

/// <summary>Builds a ladder into the clouds, which players can find on an expedition.</summary>
/// <remarks>The model stands on y = 0, around x = z = 0, and is about 3 units high. A farm cell is 1.65 units wide.</remarks>
static class SkyLadders
{
    /// <summary>Builds a ladder that leans against a small cloud, and a signpost.</summary>
    public static void SkyLadder(this Kit kit)
    {
        kit.SandPatch();
        Ladder(kit, foot: new(.3f, 0, .3f), top: new(-.16f, 2.85f, -.16f));
        Puff(-.3f, 2.75f, -.3f, .5f);
        Puff(.2f, 2.68f, -.62f, .36f);
        Puff(-.72f, 2.68f, .12f, .38f);
        Puff(-.4f, 3.02f, -.5f, .36f);
        using (kit.At(.68f, 0, -.1f, yaw: 45, scale: .42f)) kit.SignPost();

        // Builds one of the balls that the cloud consists of.
        void Puff(float x, float y, float z, float radius)
        {
            using (kit.At(x, y, z))
                kit.Ball(radius, radius * .78f, radius,
                    (_, facing) => ((Paint)0xC3D5F2).Mix(0xFFFFFF, Math.Clamp(facing.Y * .8f + .65f, 0, 1)), 2, .03f, smooth: true);
        }
    }

    static void Ladder(Kit kit, Vector3 foot, Vector3 top)
    {
        // The ladder is a little narrower at the top.
        foreach (int side in Solids.Sides)
        {
            Vector3 beside = new(side * .21f, 0, side * -.21f);
            kit.Beam(foot + beside * 1.1f, top + beside * .85f, .08f, .08f, Palette.WoodLight);
        }
        Vector3 halfRung = new(.215f, 0, -.215f);
        for (int i = 0; i < 9; i++)
        {
            var middle = Vector3.Lerp(foot, top, (i + .7f) / 9.2f);
            kit.Beam(middle - halfRung, middle + halfRung, .07f, .06f, i % 3 == 2 ? Palette.Red : Palette.Wood);
        }
    }
}
