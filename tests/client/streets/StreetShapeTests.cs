using Engine.Testing;

namespace Corvane.Client.Tests;

public sealed class StreetShapeTests : IDisposable
{
    readonly TestApp _app = StreetApp.Start();

    public void Dispose() => _app.Dispose();

    /// <summary>Grass would be visible in a gap. Gaps appear most easily where the edges of streets meet at a corner.</summary>
    [Fact]
    public void StreetsOfTheTownHaveNoGaps()
    {
        var streets = App.Scenes.Persistent.Add(_app.Await(GameSceneStreets.Build()));
        var triangles = GetTriangles(streets);
        var random = new Random(5);
        foreach (var road in streets.Nodes
            .Where(node => node.type == Node.NodeType.RoadConnectionNode && node.Desc<RoadConnectionDescription>()!.moveType == MovableMoveType.Vehicle))
        {
            var curve = road.ToCurve()!;
            Vector3 from = ((Node)curve.StartNode!).Position, direction = ((Node)curve.EndNode!).Position - from, side = CurveExtensions.GetSide(direction);
            var near = triangles.Where(triangle => IsNear(triangle, from.ToVector2(), (from + direction).ToVector2())).ToArray();
            for (int i = 0; i < 400; i++)
                AssertCovered(from + direction * random.NextSingle() + side * ((random.NextSingle() - .5f) * 1.58f));
            for (int i = 0; i < 800; i++)
                AssertCovered(from + direction.Normalized() * (.6f + random.NextSingle() * .3f)
                    + side * (random.Next(2) * 2 - 1) * (.6f + random.NextSingle() * .19f));

            void AssertCovered(Vector3 position)
            {
                var point = position.ToVector2();
                Assert.True(near.Any(triangle => Contains(triangle, point)), $"There is a hole at {point} between {from} and {from + direction}.");
            }
        }
    }

    /// <summary>The control points of this yard's edges are at its corners, so they give no direction. The snow must still follow the edges.</summary>
    [Fact]
    public void SnowLiesAlongAllSidesOfAYard()
    {
        Vector3[] corners = [new(-1, 0, -1), new(1, 0, -1), new(1, 0, 1), new(-1, 0, 1)];
        var yard = App.Scenes.Persistent.Add(new AreaBuilder { area = new() { points = [.. corners.SelectMany(corner => Enumerable.Repeat(corner, 3))] } });
        var snow = App.Scenes.Persistent.Add(new SnowShadowCliffGenerator { areas = [yard] });
        snow.RebuildAreas();
        Assert.All(Assert.Single(snow.polygons).segments, corner =>
        {
            var across = corner.internalOffset;
            Assert.Equal(.2f, across.Length(), .001f);
            Assert.Equal(1, MathF.Abs(Vector3.Dot(across.Normalized(), corner.point.Normalized())), .001f);
        });
    }

    /// <summary>Surfaces find each other by name only when they are drawn, and not all of them are drawn in every town.</summary>
    [Fact]
    public void SurfacesReferToExistingSurfaces()
    {
        foreach (var surface in CityBuilderConfig.instance!.elements)
            foreach (var property in surface.GetType().GetProperties())
                // Throws an exception if the property looks for an unknown name.
                property.GetValue(surface);
    }

    static (Vector2, Vector2, Vector2)[] GetTriangles(CityBuilder streets) =>
        [.. from mesh in streets.Meshes
            from submesh in Enumerable.Range(0, mesh.SubmeshCount)
            from corner in Enumerable.Range(0, mesh.Triangles(submesh).Length / 3)
            select GetTriangle(mesh, submesh, corner * 3)];

    static (Vector2, Vector2, Vector2) GetTriangle(Mesh mesh, int submesh, int corner)
    {
        var corners = mesh.Triangles(submesh).Slice(corner, 3);
        return (mesh.Positions[corners[0]].ToVector2(), mesh.Positions[corners[1]].ToVector2(), mesh.Positions[corners[2]].ToVector2());
    }

    static bool IsNear((Vector2 A, Vector2 B, Vector2 C) triangle, Vector2 from, Vector2 to)
    {
        Vector2 low = Vector2.Min(triangle.A, Vector2.Min(triangle.B, triangle.C)), high = Vector2.Max(triangle.A, Vector2.Max(triangle.B, triangle.C));
        Vector2 width = new(1), first = Vector2.Min(from, to) - width, last = Vector2.Max(from, to) + width;
        return low.X < last.X && low.Y < last.Y && high.X > first.X && high.Y > first.Y;
    }

    static bool Contains((Vector2 A, Vector2 B, Vector2 C) triangle, Vector2 point)
    {
        float ab = MeshUtils.Cross(triangle.A, triangle.B, point),
            bc = MeshUtils.Cross(triangle.B, triangle.C, point),
            ca = MeshUtils.Cross(triangle.C, triangle.A, point);
        return ab >= 0 && bc >= 0 && ca >= 0 || ab <= 0 && bc <= 0 && ca <= 0;
    }
}
