/*
 * Checks searches for colliders along a ray and inside a turned box. The tests place colliders
 * with Add in a scene of their own and then ask App.Picking, which takes no scene as an argument.
 * No frame runs in between, so a changed position, layer or active state must count in the very
 * next search. Most rays start at the origin and run along +z, which makes a hit's distance equal
 * to its z coordinate.
 */
using Engine.Testing;

namespace Engine.Tests;

public sealed class PickingTests : IDisposable
{
    static readonly Ray Ahead = new(Vector3.Zero, Vector3.UnitZ);

    readonly TestApp _app = TestApp.Start(new() { Draws = false });
    readonly Scene _scene = App.Scenes.Create("Colliders");

    public void Dispose() => _app.Dispose();

    [Fact]
    public void RaycastReturnsTheNearestHitsInOrder()
    {
        // Added out of order, so that the sorted result can't come from the order of adding. A
        // cube at z has its front at z - .5: the nearest three give 1.5, 3.5 and 5.5.
        foreach (float z in new[] { 8f, 2, 6, 4, 10 })
            Add(new BoxCollider { Box = Cube(1) }, new(0, 0, z));
        Add(new BoxCollider { Box = Cube(1) }, default); // Contains the start of the ray.
        Add(new BoxCollider { Box = Cube(1) }, new(0, 0, -3)); // Lies behind the start of the ray.
        Add(new BoxCollider { Box = Cube(1) }, new(2, 0, 3)); // Lies beside the ray.

        // Five boxes are hit but the array holds three. The search must keep the nearest three and
        // return the number it wrote, not the number it met.
        var hits = new Hit[3];
        Assert.Equal(3, App.Picking.Raycast(Ahead, hits));
        Assert.Equal([1.5f, 3.5f, 5.5f], hits.Select(hit => hit.Distance));
        Assert.Equal(new Vector3(0, 0, 1.5f), hits[0].Point);
        Assert.Equal(5, App.Picking.Raycast(Ahead, new Hit[10]));
        // The box at z = 2 begins at 1.5, within the limit. The next one begins at 3.5.
        Assert.Equal(1, App.Picking.Raycast(Ahead, new Hit[10], maxDistance: 2));
        Assert.True(App.Picking.Raycast(Ahead, out var first));
        Assert.Equal(1.5f, first.Distance);
    }

    [Fact]
    public void RaycastIgnoresOtherLayersAndInactiveColliders()
    {
        var layer = Layer.Named("Traffic");
        var box = Add(new BoxCollider { Box = Cube(1) }, new(0, 0, 5));
        // The box is still on its initial layer, so a search limited to "Traffic" passes through
        // it.
        Assert.False(App.Picking.Raycast(Ahead, out _, layer));
        box.Object.Layer = layer;
        Assert.True(App.Picking.Raycast(Ahead, out _, layer));
        box.Object.Active = false;
        Assert.False(App.Picking.Raycast(Ahead, out _));
    }

    [Fact]
    public void RaycastHitsRotatedAndScaledBoxesCorrectly()
    {
        var box = Add(new BoxCollider { Box = Cube(1) }, new(0, 0, 10));
        box.Object.Angles = new(0, 45, 0);
        box.Object.Scale = new(2);
        Assert.True(App.Picking.Raycast(Ahead, out var hit));
        // The scale makes the half size 1, and the turn points an edge at the ray. This edge is √2
        // ≈ 1.414 in front of the centre, so the hit is at about 8.586, compared to three
        // decimals. A ray at x = 1.5 passes just beside the box.
        Assert.Equal(10 - MathF.Sqrt(2), hit.Distance, 3);
        Assert.False(App.Picking.Raycast(Ahead with { Origin = new(1.5f, 0, 0) }, out _));
    }

    [Fact]
    public void FlatColliderHasHolesAndIsHitFromBothSides()
    {
        // The front of this box lies in the same plane as the flat collider, at z = 5. At equal
        // distance the flat one must win, although it was added later.
        Add(new BoxCollider { Box = new(new(-1, -1, 0), new(1, 1, 1)) }, new(0, 0, 5));
        var flat = Add(new FlatCollider(), new(0, 0, 5));
        flat.SetOutlines([new(-2, -2), new(2, -2), new(2, 2), new(-2, 2)], [new(1, 1), new(1.5f, 1), new(1.5f, 1.5f), new(1, 1.5f)]);
        Assert.True(App.Picking.Raycast(Ahead, out var hit));
        Assert.Same(flat, hit.Collider);
        // The point (1.2, 1.2) is inside the hole, which reaches from 1 to 1.5, and outside the
        // box, which ends at 1. So nothing is left to hit.
        Assert.False(App.Picking.Raycast(Ahead with { Origin = new(1.2f, 1.2f, 0) }, out _));
        Assert.True(App.Picking.Raycast(new(new(-1.5f, 0, 9), -Vector3.UnitZ), out _));
        // Contains looks at the outline and ignores depth: a point at z = 77 counts as inside, and
        // a point in the hole doesn't.
        Assert.Equal((true, false), (flat.Contains(new(-1.5f, 1.5f, 77)), flat.Contains(new(1.2f, 1.2f, 5))));
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(-1, false)] // The ray meets the back.
    public void MeshColliderIsHitOnlyFromItsFront(float direction, bool hits)
    {
        var mesh = new Mesh();
        mesh.SetPositions([new(-1, -1, 0), new(-1, 1, 0), new(1, 1, 0)]);
        mesh.SetTriangles([0, 1, 2]);
        // The mesh and the ray switch sides together, so the ray always reaches the triangle after
        // 5 units, but from the opposite side.
        Add(new MeshCollider { Mesh = mesh }, new(0, 0, 5 * direction));
        var ray = new Ray(new(-.5f, .5f, 0), new(0, 0, direction));
        Assert.Equal(hits, App.Picking.Raycast(ray, out var hit));
        // After a miss, the hit has its default value, with a distance of 0.
        Assert.Equal(hits ? 5 : 0, hit.Distance);
        Assert.False(App.Picking.Raycast(ray with { Origin = new(.5f, -.5f, 0) }, out _));
    }

    /// <summary>Searches a box of 2 x 2 x 2 units, turned by 45 degrees around the y axis. It reaches 1.41 units along the x and z axes.</summary>
    /// <param name="x">The position of two colliders along the x axis, relative to the centre of the box.</param>
    /// <param name="z">Their position along the z axis.</param>
    /// <param name="touches">Whether the search must find the colliders.</param>
    [Theory]
    [InlineData(1.8f, 0, true)]
    [InlineData(2, 0, false)]
    [InlineData(1.4f, 1.4f, false)] // Only the axis-aligned boxes around both shapes overlap.
    [InlineData(1, 1, true)]
    public void OverlapConsidersTheRotationOfTheBox(float x, float z, bool touches)
    {
        var flat = Add(new FlatCollider(), new(x, 0, z));
        flat.SetOutlines([[new(-.5f, -.5f), new(.5f, -.5f), new(.5f, .5f), new(-.5f, .5f)]]);
        // Lays the outline into the xz plane. Seen from above, it then covers the same square as
        // the box collider, so both must give the same answer.
        flat.Object.Angles = new(90, 0, 0);
        var box = Add(new BoxCollider { Box = Cube(1) }, new(x, 0, z));
        var rotation = Rotation.FromDegrees(0, 45, 0);
        // Seen from above, the turned box covers |x| + |z| ≤ 1.41. At x = 1.8 the colliders begin
        // at 1.3, inside its corner; at x = 2 they begin at 1.5. At (1.4, 1.4) their nearest
        // corner is (.9, .9), whose sum of 1.8 is too large, while (1, 1) gives .5 + .5 = 1.
        Assert.Equal(touches ? [flat, box] : [], App.Picking.GetOverlaps(default, new(2), rotation));
        Assert.Equal(touches, App.Picking.Overlaps(default, new(2), rotation));
    }

    T Add<T>(T collider, Vector3 position) where T : Collider
    {
        collider.Object.Position = position;
        return _scene.Add(collider);
    }

    static Bounds Cube(float size) => new(new(-size / 2), new(size / 2));
}
