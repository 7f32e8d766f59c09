/*
 * Builds two scenes: a statue beside its mirrored twin, and four ponds on a common map. Turn
 * mirrors the twin once during setup and again on each click. The ponds share one material, whose
 * texture is drawn by Rings, so that the pattern can be followed from one pond to the next.
 */
namespace Corvane.Gallery;

/// <summary>Presents components that help developers to place objects on the land.</summary>
static class PlacingExhibits
{
    public static Task<Exhibit[]> Create() => Task.WhenAll(Mirror(), Ponds());

    static async Task<Exhibit> Mirror()
    {
        var gate = new Diorama(2.6f, .6f);
        await gate.PlaceModel("catStatue", -.6f, -.6f);
        var twin = await gate.PlaceModel("catStatue", .6f, .6f, -90);
        var mirror = new MirrorMesh();
        twin.Add(mirror);
        Turn();
        return new("MirrorMesh", "Gives a mirrored model its own meshes, so that it needs no negative scale.", gate, Exhibit.Button("Mirror", Turn));

        void Turn()
        {
            // The scale is negated first, because FlipMesh is there to replace a negative scale
            // with mirrored meshes.
            twin.Scale *= new Vector3(-1, 1, 1);
            mirror.FlipMesh();
        }
    }

    static async Task<Exhibit> Ponds()
    {
        const int Side = 4;
        var meadow = new Diorama(3.8f, .1f);
        var water = meadow.Own(new Material(Shader.Model));
        water.Values.Set("_MainTex", meadow.Own(Rings()));
        var map = new SplatManager { size = new(Side, Side), Object = { Position = new(-Side / 2f, .05f, -Side / 2f) } };
        meadow.Add(map);
        // The ponds' centres are 2 units apart and each reaches .95 to every side, which leaves a
        // gap of .1, from 1.95 to 2.05.
        foreach (var (x, z) in new[] { (1, 1), (3, 1), (1, 3), (3, 3) })
        {
            Vector3 At(float right, float far) => new(x + .95f * right, 0, z + .95f * far);
            var pond = new WaterArea
            {
                step = .05f,
                points =
                [
                    At(-1, .5f), At(-1, 0), At(-1, -.5f),
                    At(-.5f, -1), At(0, -1), At(.5f, -1),
                    At(1, -.5f), At(1, 0), At(1, .5f),
                    At(.5f, 1), At(0, 1), At(-.5f, 1)
                ],
                With = [new MeshRenderer { Material = water, CastsShadow = false }],
            };
            map.Object.AddChild(pond);
            // Refresh comes last, when the pond has its points and its place below the map.
            pond.Refresh();
        }
        await meadow.PlaceModel("flowers2");
        return new("WaterArea", "Shows water whose pattern continues from one pond to the next.", meadow);
    }

    static Bitmap Rings()
    {
        const int Side = 128;
        byte[] pixels = new byte[Side * Side * 4];
        for (int i = 0; i < Side * Side; i++)
        {
            // Whole-number division makes rings 8 pixels wide. A distance of 20 gives 2, which is
            // even, so the first colour is used.
            float away = Vector2.Distance(new(i % Side, i / Side), new(Side / 2f));
            ((ReadOnlySpan<byte>)((int)away / 8 % 2 == 0 ? [0x58, 0xC4, 0xEE, 255] : [0x8A, 0xDB, 0xF7, 255])).CopyTo(pixels.AsSpan(4 * i));
        }
        return new(Side, Side, pixels);
    }
}
