/*
 * Checks the geometry and materials of ground decals, and the search for the point where two
 * curves cross. The decal tests go from one group's raw vertices to a whole area, whose mesh and
 * materials are rebuilt by DoValidate after its groups change.
 */
using Engine.Testing;

namespace Corvane.Client.Tests;

public sealed class DecalTests : IDisposable
{
    /// <summary>
    /// Field initializers run in textual order, so the app starts before the material and the
    /// sprites are created.
    /// </summary>
    readonly TestApp _app = TestApp.Start(new() { Draws = false });
    readonly Material _material = new(Shader.Model);
    readonly Sprite _leaf = new(new Bitmap(200, 100, new byte[200 * 100 * 4]), new(100, 50, 100, 50)), _stone = new(new Bitmap(8, 8, new byte[8 * 8 * 4]));

    public void Dispose() => _app.Dispose();

    /// <summary>The sprite is only a part of its texture, so the texture coordinates must cover just that part.</summary>
    [Fact]
    public void EachPositionGetsASquareWithItsSprite()
    {
        var vertices = new List<Vector3>();
        var uvs = new List<Vector2>();
        int[] indices = new DecalGroup { sprite = _leaf, positions = [new(3, 4)] }.Generate(vertices, uvs);

        // The sprite is 100 by 50 pixels, so the quad is 1 wide and .5 deep: x runs from 2.5 to
        // 3.5 around 3, and 4 becomes the height.
        Assert.Equal([new(3.5f, 4, -.5f), new(3.5f, 4, 0), new(2.5f, 4, -.5f), new(2.5f, 4, 0)], vertices);
        // The sprite starts at pixel (100, 50) of a 200 by 100 texture, hence .5 to 1 on both
        // axes. U falls as x grows.
        Assert.Equal([new(.5f, 1), new(.5f), new(1, 1), new(1, .5f)], uvs);
        Assert.Equal([0, 1, 2, 2, 1, 3], indices);
    }

    [Fact]
    public void OnlySpritesFromDifferentTexturesNeedTheirOwnMaterials()
    {
        DecalGroup leaves = new() { sprite = _leaf, positions = [default, Vector2.One] }, stones = new() { sprite = _stone, positions = [default] };
        var area = App.Scenes.Persistent.Add(new DecalArea { material = _material, decals = [leaves, leaves] });
        var renderer = area.Object.Get<MeshRenderer>()!;
        Assert.Equal(2, renderer.Mesh!.SubmeshCount);
        // Both groups share a texture, so two submeshes manage with the one given material.
        Assert.Equal([_material], renderer.Materials);

        area.decals = [leaves, stones, new()];
        area.DoValidate();
        // The empty group still gets a submesh but no vertices: (2 + 1 + 0) positions times 4
        // corners make 12.
        Assert.Equal((3, 12), (renderer.Mesh.SubmeshCount, renderer.Mesh.VertexCount));
        Assert.DoesNotContain(_material, renderer.Materials);
    }

    [Fact]
    public void IntersectionOfTwoCurvesIsFound()
    {
        var curves = App.Scenes.Create("Curves", isPlaying: false).Add(new BezierDebug());
        curves.Points = [default, new(1, 0, 0), new(3, 0, 0), new(4, 0, 0)];
        curves.Points2 = [new(2, 0, -1), new(2, 0, -.5f), new(2, 0, .5f), new(2, 0, 1)];
        curves.toT = 1;
        curves.DoValidate();
        Assert.Equal((default, new(4, 0, 0)), (curves.cachePoints[0], curves.cachePoints[^1]));
        Assert.Equal(new(2, 0, 1), curves.cachePoints2[^1]);
        // The second curve crosses the first at x = 2, where the cropped points must end. Rounding
        // allows for a small error in the search.
        Assert.Equal((2, 4), (MathF.Round(curves.cropPoints[^1].X, 3), curves.findValue.X));
    }
}
