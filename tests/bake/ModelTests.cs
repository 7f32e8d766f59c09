using Corvane.Bake.Models;

namespace Corvane.Bake.Tests;

public class ModelTests
{
    /// <summary>The game doesn't draw the backs of faces, so faces that point inwards would look like holes.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void SolidShapesAreClosedAndFaceOutwards(bool isMirrored)
    {
        (string, Action<Kit>)[] shapes =
        [
            ("box", kit => kit.Box(1, 2, 3, Palette.Red)), ("beam", kit => kit.Beam(new(0, 1, 0), new(2, 2, 1), .3f, .2f, Palette.Red)),
            ("ball", kit => kit.Ball(1, 2, 1, Palette.Red, 2, .2f)), ("limb", kit => kit.Limb(new(0, 1, 0), new(1, 3, 1), .4f, .2f, Palette.Red)),
            ("lathe", kit => kit.Lathe([(0, 0), (1, 0), (.5f, 1), (1.2f, 2), (0, 2.5f)], 9, Palette.Red)),
            ("bowl", kit => kit.Lathe([(0, 0), (1, 0), (1.1f, 1), (.9f, 1), (.8f, .3f), (0, .3f)], 9, Palette.Red)),
            ("star", kit => kit.Star(1, Palette.Red)), ("arch", kit => kit.Extrude(Outlines.Arch(1, 2), .5f, Palette.Red)),
        ];
        foreach (var (name, build) in shapes)
        {
            var kit = new Kit(name);
            using (kit.Scaled(isMirrored ? -1 : 1, 1, 1))
                build(kit);
            // A closed surface has the same volume from every reference point. If its faces point inwards, the result is negative.
            Assert.True(Volume(kit, default) > .01f, name);
            Assert.Equal(Volume(kit, default), Volume(kit, new(5, -3, 2)), 3);
        }
    }

    static float Volume(Kit kit, Vector3 from)
    {
        float sum = 0;
        var corners = kit.Soup.Positions;
        for (int i = 0; i < corners.Count; i += 3)
            sum += Vector3.Dot(corners[i] - from, Vector3.Cross(corners[i + 1] - from, corners[i + 2] - from)) / 6;
        return sum;
    }

    /// <summary>The search tree of a model's triangles must find the same hits as a search through all triangles.</summary>
    [Fact]
    public void RaysEndAtTheNearestTriangle()
    {
        const float far = 3;
        var kit = new Kit("rays");
        for (int i = 0; i < 60; i++)
            using (kit.At(kit.Random(-3, 3), kit.Random(-3, 3), kit.Random(-3, 3)))
                kit.Ball(.4f, .3f, .5f, Palette.Red);
        var corners = kit.Soup.Positions;
        var tree = new RayTree(corners);
        int hits = 0;
        for (int turn = 0; turn < 60; turn++)
        {
            Vector3 Anywhere() => new(kit.Random(-1, 1), kit.Random(-1, 1), kit.Random(-1, 1));
            var origin = Anywhere() * 4;
            Vector3[] directions = [.. Enumerable.Range(0, 8).Select(_ => Vector3.Normalize(Anywhere()))];
            var distances = System.Runtime.Intrinsics.Vector256.Create(far);
            tree.Hit(origin, new EightRays(directions), ref distances);
            for (int ray = 0; ray < 8; ray++)
            {
                float nearest = far;
                for (int i = 0; i < corners.Count; i += 3)
                    nearest = MathF.Min(nearest, Distance(origin, directions[ray], corners[i], corners[i + 1], corners[i + 2]));
                Assert.Equal(nearest, distances[ray], 3);
                if (nearest < far)
                    hits++;
            }
        }
        Assert.InRange(hits, 60, 450);
    }

    /// <summary>Returns the distance at which a ray hits a triangle, or infinity if it misses the triangle.</summary>
    static float Distance(Vector3 origin, Vector3 direction, Vector3 a, Vector3 b, Vector3 c)
    {
        var normal = Vector3.Cross(b - a, c - a);
        float distance = Vector3.Dot(a - origin, normal) / Vector3.Dot(direction, normal);
        var at = origin + direction * distance;
        bool IsInside(Vector3 from, Vector3 to) => Vector3.Dot(Vector3.Cross(to - from, at - from), normal) >= 0;
        return distance > 0 && IsInside(a, b) && IsInside(b, c) && IsInside(c, a) ? distance : float.PositiveInfinity;
    }

    /// <summary>The calculation of shade splits triangles. If two neighbours were split differently, there would be a crack between them.</summary>
    [Fact]
    public void BakedShadeLeavesNoCracksInModels()
    {
        var kit = new Kit("corner");
        kit.Box(4, .5f, 4, Palette.White, 0);
        var floor = kit.Soup.Count;
        using (kit.At(0, .5f, 0))
            kit.Box(1, 2, 1, Palette.White, 0);
        var baked = SoftShade.Bake(kit.Soup, .5f, .2f, 5);
        Assert.True(baked.Count > floor * 4);

        // Each edge of a closed shape belongs to two triangles, in opposite directions. Such pairs cancel out, so the set ends up empty.
        var open = new HashSet<(Vector3, Vector3)>();
        for (int i = 0; i < baked.Positions.Count; i++)
        {
            Vector3 from = Vector3.Round(baked.Positions[i] * 1000), to = Vector3.Round(baked.Positions[i / 3 * 3 + (i + 1) % 3] * 1000);
            if (!open.Remove((to, from)))
                open.Add((from, to));
        }
        Assert.Empty(open);
    }
}
