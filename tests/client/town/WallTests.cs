using Engine.Testing;

namespace Corvane.Client.Tests;

public sealed class WallTests : IDisposable
{
    static readonly EntityWallData Look = new() { width = .2f, height = .5f };

    readonly TestApp _app = TestApp.Start(new() { WindowSize = new(200, 200) });
    readonly SceneObject _site = App.Scenes.Persistent.Add(new SceneObject("site"));

    public void Dispose() => _app.Dispose();

    /// <summary>Each piece has two sections of four points. A loop has one more at its end, an open wall two ends of four points.</summary>
    [Theory]
    [InlineData(2, true, 1, 2 * 4 + 8)]
    [InlineData(4, false, 3, 6 * 4 + 8)]
    [InlineData(4, true, 4, 9 * 4)]
    public void AWallStandsOnItsLine(int count, bool loop, int pieces, int vertices)
    {
        Vector3[] line = [new(-1, 0, -1), new(-1, 0, 1), new(1, 0, 1), new(1, 0, -1)];
        var wall = EntityWall.Create(new() { data = Look, loop = loop, positions = line[..count] }, _site);
        _app.Frames();
        var mesh = wall.Object.Get<MeshRenderer>()!.Mesh!;
        Assert.Equal(vertices, mesh.VertexCount);
        Assert.Equal(.5f, mesh.Bounds.Max.Y);
        Assert.Equal(-1.1f, mesh.Bounds.Min.X, 5);
        Assert.Equal(6 * pieces, wall.Object.Get<ShadowRenderer>()!.Mesh!.Triangles().Length);
        // The second of the three faces of the first piece.
        Assert.True(FacesUp(mesh, triangle: 2));
    }

    [Fact]
    public void AWallIsBuiltAnewAndSinksWhenItIsDone()
    {
        var wall = EntityWall.Create(new() { data = Look, loop = false, positions = [default, Vector3.UnitX, Vector3.UnitX] }, _site);
        _app.Frames();
        var mesh = wall.Object.Get<MeshRenderer>()!.Mesh!;
        // A point that stands twice has no direction.
        Assert.All(mesh.Positions.ToArray(), point => Assert.True(float.IsFinite(point.X)));
        wall.Build(new());
        Assert.Equal(0, mesh.VertexCount);

        var gone = wall.Hide();
        _app.Advance(.35f);
        Assert.InRange(wall.Object.Scale.Y, .1f, .9f);
        _app.Await(gone);
        Assert.Null(wall.Alive());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void APlainWallStandsWhereTheSceneHasIt(bool isLoop)
    {
        Vector3[] corners = [new(-1, 0, -1), new(-1, 0, 1), new(1, 0, 1), new(1, 0, -1)];
        var wall = _site.AddChild(new BiohazardWall { wallMaterial = new(Shader.Model), width = .2f, height = .5f, positions = corners, isLoop = isLoop });
        var renderer = wall.Object.Get<MeshRenderer>()!;
        Assert.True(renderer.IsHit(new(new(0, .25f, 5), -Vector3.UnitZ)));
        Assert.False(renderer.IsHit(new(new(0, .6f, 5), -Vector3.UnitZ)));
        // Only the last piece stands between the first and the last corner.
        Assert.Equal(isLoop, renderer.IsHit(new(new(0, 5, -1), -Vector3.UnitY)));
    }

    static bool FacesUp(Mesh mesh, int triangle)
    {
        var corners = mesh.Triangles().Slice(3 * triangle, 3);
        var first = mesh.Positions[corners[0]];
        return Vector3.Cross(mesh.Positions[corners[1]] - first, mesh.Positions[corners[2]] - first).Y > 0;
    }
}
