using Engine.Testing;

namespace Corvane.Client.Tests;

public sealed class StreetShapeTests : IDisposable
{
    readonly TestApp _app = StreetApp.Start();

    public void Dispose() => _app.Dispose();

    /// <summary>Grass would shine through, or a wheel would run beside the street.</summary>
    [Fact]
    public void TheStreetsOfTheTownArePavedWithoutAGap()
    {
        var streets = App.Scenes.Persistent.Add(_app.Await(GameSceneStreets.Build()));
        var triangles = GetTriangles(streets);
        var random = new Random(5);
        foreach (var road in streets.Nodes.Where(node => node.type == Node.NodeType.RoadConnectionNode && node.Desc<RoadConnectionDescription>()!.moveType == MovableMoveType.Vehicle))
        {
            var curve = road.ToCurve()!;
            Vector3 from = ((Node)curve.StartNode!).Position, way = ((Node)curve.EndNode!).Position - from, side = CurveExtensions.GetSide(way);
            for (int i = 0; i < 400; i++)
            {
                var point = (from + way * random.NextSingle() + side * ((random.NextSingle() - .5f) * 1.28f)).ToVector2();
                Assert.True(triangles.Any(triangle => Contains(triangle, point)), $"There is a hole at {point} between {from} and {from + way}.");
            }
        }
    }

    static (Vector2, Vector2, Vector2)[] GetTriangles(CityBuilder streets) =>
        [.. from mesh in streets.Meshes from corner in Enumerable.Range(0, mesh.Triangles().Length / 3) select GetTriangle(mesh, corner * 3)];

    static (Vector2, Vector2, Vector2) GetTriangle(Mesh mesh, int corner)
    {
        var corners = mesh.Triangles().Slice(corner, 3);
        return (mesh.Positions[corners[0]].ToVector2(), mesh.Positions[corners[1]].ToVector2(), mesh.Positions[corners[2]].ToVector2());
    }

    static bool Contains((Vector2 A, Vector2 B, Vector2 C) triangle, Vector2 point)
    {
        float ab = MeshUtils.Cross(triangle.A, triangle.B, point), bc = MeshUtils.Cross(triangle.B, triangle.C, point), ca = MeshUtils.Cross(triangle.C, triangle.A, point);
        return ab >= 0 && bc >= 0 && ca >= 0 || ab <= 0 && bc <= 0 && ca <= 0;
    }
}
