using Engine.Testing;

namespace Corvane.Client.Tests;

public sealed class WallTests : IDisposable
{
    static readonly EntityWallData Look = new() { width = .2f, height = .5f };

    readonly TestApp _app = TestApp.Start(new() { WindowSize = new(200, 200) });
    readonly SceneObject _site = App.Scenes.Persistent.Add(new SceneObject("site"));

    public void Dispose() => _app.Dispose();

    /// <summary>Each piece of the wall has eight vertices. An open wall has eight more for its two ends, and a loop has four more where it closes.</summary>
    /// <param name="count">The number of points of the line.</param>
    /// <param name="loop">Whether the wall should lead back to its first point. Two points aren't enough for that.</param>
    /// <param name="pieces">The expected number of pieces.</param>
    /// <param name="vertices">The expected number of vertices.</param>
    [Theory]
    [InlineData(2, true, 1, 2 * 4 + 8)]
    [InlineData(4, false, 3, 6 * 4 + 8)]
    [InlineData(4, true, 4, 9 * 4)]
    public void WallFollowsItsLine(int count, bool loop, int pieces, int vertices)
    {
        Vector3[] line = [new(-1, 0, -1), new(-1, 0, 1), new(1, 0, 1), new(1, 0, -1)];
        var wall = EntityWall.Create(new() { data = Look, loop = loop, positions = line[..count] }, _site);
        _app.Frames();
        var mesh = wall.Object.Get<MeshRenderer>()!.Mesh!;
        Assert.Equal(vertices, mesh.VertexCount);
        Assert.Equal(.5f, mesh.Bounds.Max.Y);
        Assert.Equal(-1.1f, mesh.Bounds.Min.X, 5);
        Assert.Equal(6 * pieces, wall.Object.Get<ShadowRenderer>()!.Mesh!.Triangles().Length);
        // This triangle belongs to the top of the wall's first piece.
        Assert.True(FacesUp(mesh, triangle: 2));
    }

    [Fact]
    public void WallIsRebuiltAndSinksWhenItIsHidden()
    {
        var wall = EntityWall.Create(new() { data = Look, loop = false, positions = [default, Vector3.UnitX, Vector3.UnitX] }, _site);
        _app.Frames();
        var mesh = wall.Object.Get<MeshRenderer>()!.Mesh!;
        // The last two points are equal, so there is no direction between them. The positions must still be finite numbers.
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
    public void SimpleWallConnectsItsCorners(bool isLoop)
    {
        Vector3[] corners = [new(-1, 0, -1), new(-1, 0, 1), new(1, 0, 1), new(1, 0, -1)];
        var wall = _site.AddChild(new BiohazardWall { wallMaterial = new(Shader.Model), width = .2f, height = .5f, positions = corners, isLoop = isLoop });
        var renderer = wall.Object.Get<MeshRenderer>()!;
        Assert.True(renderer.IsHit(new(new(0, .25f, 5), -Vector3.UnitZ)));
        Assert.False(renderer.IsHit(new(new(0, .6f, 5), -Vector3.UnitZ)));
        // Only a loop has a piece between the last corner and the first one.
        Assert.Equal(isLoop, renderer.IsHit(new(new(0, 5, -1), -Vector3.UnitY)));
    }

    static bool FacesUp(Mesh mesh, int triangle)
    {
        var corners = mesh.Triangles().Slice(3 * triangle, 3);
        var first = mesh.Positions[corners[0]];
        return Vector3.Cross(mesh.Positions[corners[1]] - first, mesh.Positions[corners[2]] - first).Y > 0;
    }
}
