using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Tests the mesh of the town's streets.</summary>
public sealed class StreetShapeTests : IDisposable
{
    /// <summary>The distances from the middle of a street to the inner and the outer border of its edge, in world units.</summary>
    /// <remarks>Both are slightly smaller than the real ones: the seam at the inner border is tested, too, but no point exactly on the outer border.</remarks>
    const float InnerBorder = .6f, OuterBorder = .79f;

    /// <summary>The distances from the centre of a crossroads between which the edges of its streets meet, in world units.</summary>
    const float CornerStart = .6f, CornerEnd = .9f;

    readonly TestApp _app = StreetApp.Start();
    readonly Random _random = new(5);

    public void Dispose() => _app.Dispose();

    /// <summary>Grass would be visible in a gap.</summary>
    [Fact]
    public void StreetsOfTheTownHaveNoGaps()
    {
        var streets = App.Scenes.Persistent.Add(_app.Await(GameSceneStreets.Build()));
        Triangle[] triangles = [.. streets.Meshes.SelectMany(GetTriangles)];
        foreach (var street in streets.Nodes.Where(IsStreet))
        {
            var curve = street.ToCurve()!;
            Vector2 from = ((Node)curve.StartNode!).Position.ToVector2(), to = ((Node)curve.EndNode!).Position.ToVector2();
            var surroundings = RectF.Around([from, to]).Grow(1);
            Triangle[] near = [.. triangles.Where(triangle => triangle.Bounds.Overlaps(surroundings))];
            foreach (var point in PickPoints(from, to))
                Assert.True(near.Any(triangle => triangle.Contains(point)), $"There is a hole at {point} between {from} and {to}.");
        }
    }

    static bool IsStreet(Node node) =>
        node.type == Node.NodeType.RoadConnectionNode && node.Desc<RoadConnectionDescription>()!.moveType == MovableMoveType.Vehicle;

    /// <summary>Returns random points on a street. Most are on its edges at the first crossroads, where gaps appear most easily.</summary>
    IEnumerable<Vector2> PickPoints(Vector2 from, Vector2 to)
    {
        Vector2 direction = Vector2.Normalize(to - from), side = new(-direction.Y, direction.X);
        for (int i = 0; i < 400; i++)
            yield return Vector2.Lerp(from, to, _random.NextSingle()) + side * Pick(-OuterBorder, OuterBorder);
        for (int i = 0; i < 800; i++)
        {
            int leftOrRight = _random.Next(2) * 2 - 1;
            yield return from + direction * Pick(CornerStart, CornerEnd) + side * leftOrRight * Pick(InnerBorder, OuterBorder);
        }
    }

    float Pick(float min, float max) => float.Lerp(min, max, _random.NextSingle());

    static IEnumerable<Triangle> GetTriangles(Mesh mesh)
    {
        for (int submesh = 0; submesh < mesh.SubmeshCount; submesh++)
            for (int first = 0; first < mesh.Triangles(submesh).Length; first += 3)
            {
                var corners = mesh.Triangles(submesh).Slice(first, 3);
                yield return new(mesh.Positions[corners[0]].ToVector2(), mesh.Positions[corners[1]].ToVector2(), mesh.Positions[corners[2]].ToVector2());
            }
    }

    /// <summary>A triangle of a street, seen from above.</summary>
    readonly record struct Triangle(Vector2 A, Vector2 B, Vector2 C)
    {
        public RectF Bounds => RectF.Around([A, B, C]);

        /// <summary>Returns whether a point is inside the triangle or on one of its sides. The corners can have any order.</summary>
        public bool Contains(Vector2 point)
        {
            float ab = MeshUtils.Cross(A, B, point), bc = MeshUtils.Cross(B, C, point), ca = MeshUtils.Cross(C, A, point);
            return ab >= 0 && bc >= 0 && ca >= 0 || ab <= 0 && bc <= 0 && ca <= 0;
        }
    }
}
