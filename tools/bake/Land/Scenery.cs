using Engine;
using Engine.Formats;

namespace Corvane.Bake.Land;

/// <summary>Woods, bushes, benches and lanterns: many places that share few meshes.</summary>
/// <param name="readModel">Gives a built model, null when there is none of that name.</param>
sealed class Scenery(LandData land, LandMap map, Func<string, ModelData?> readModel)
{
    /// <summary>From tree to tree.</summary>
    const float TreeDistance = 1.5f;

    /// <summary>Trees in a clump, along each side; a clump is drawn at once.</summary>
    const int ClumpSide = 4;

    readonly Random _random = new(11);
    readonly Dictionary<(string, int), (MeshData? Near, MeshData? Far)> _turned = [];
    readonly Dictionary<string, ModelData[]> _kinds = [];

    public IEnumerable<ModelPart> Build() => [.. Woods(), .. Plants()];

    IEnumerable<ModelPart> Woods()
    {
        MeshData[] clumps = [.. Enumerable.Range(0, 5).Select(_ => Clump())];
        var reach = map.Reach;
        float size = ClumpSide * TreeDistance;
        for (float x = reach.x; x < reach.xMax; x += size)
            for (float y = reach.y; y < reach.yMax; y += size)
            {
                Vector2[] trees = [.. Enumerable.Range(0, ClumpSide * ClumpSide).Select(i => new Vector2(x, y) + Slot(i))];
                if (trees.All(tree => map.IsWood(tree) && map.HeightAt(tree) == 0))
                    yield return new("woods", 0, ToGame(new(x, y)), clumps[_random.Next(clumps.Length)], null);
                else
                    foreach (var tree in trees)
                        if (map.IsWood(tree))
                            yield return new("tree", 0, ToGame(tree + Scatter(), map.HeightAt(tree)), FarTree(), null);
            }
    }

    static Vector2 Slot(int index) => new Vector2(index % ClumpSide + .5f, index / ClumpSide + .5f) * TreeDistance;

    Vector2 Scatter() => new Vector2(_random.NextSingle() - .5f, _random.NextSingle() - .5f) * 1.1f;

    MeshData FarTree() => Turned(_random.NextSingle() < .8f ? "pine" : "oak").Far!;

    MeshData Clump() => Join(Enumerable.Range(0, ClumpSide * ClumpSide).Select(i => (FarTree(), ToGame(Slot(i) + Scatter()), .8f + .45f * _random.NextSingle())));

    IEnumerable<ModelPart> Plants()
    {
        foreach (var group in land.plants)
            foreach (var at in group.at)
            {
                var (near, far) = Turned(group.model, isFacingFront: group.model is "bench" or "jetty" or "lantern");
                yield return new(group.model, 0, ToGame(at, map.HeightAt(at)), near, far);
            }
    }

    /// <summary>One of the kinds of a plant, turned by some quarters.</summary>
    (MeshData? Near, MeshData? Far) Turned(string model, bool isFacingFront = false)
    {
        if (!_kinds.TryGetValue(model, out var kinds))
        {
            _kinds[model] = kinds = [.. Enumerable.Range(1, 9).Select(kind => readModel(model + kind)).Prepend(readModel(model)).OfType<ModelData>()];
            if (kinds.Length == 0)
                throw new InvalidDataException($"There is no model '{model}', which stands on the land.");
        }
        int kind = _random.Next(kinds.Length), quarters = isFacingFront ? 0 : _random.Next(4);
        if (!_turned.TryGetValue((model, kind * 4 + quarters), out var meshes))
        {
            var part = kinds[kind].Parts[0];
            _turned[(model, kind * 4 + quarters)] = meshes = (Turn(part.Mesh, quarters), Turn(part.FarMesh, quarters));
        }
        return meshes;
    }

    static MeshData? Turn(MeshData? mesh, int quarters)
    {
        if (mesh == null || quarters == 0)
            return mesh;
        var turn = Matrix4x4.CreateRotationY(quarters * MathF.PI / 2);
        return mesh with { Positions = [.. mesh.Positions.Select(at => Vector3.Transform(at, turn))], Normals = [.. mesh.Normals.Select(normal => Vector3.Transform(normal, turn))] };
    }

    static MeshData Join(IEnumerable<(MeshData Mesh, Vector3 At, float Scale)> pieces)
    {
        var (positions, normals, colors, triangles) = (new List<Vector3>(), new List<Vector3>(), new List<Color>(), new List<int>());
        foreach (var (mesh, at, scale) in pieces)
        {
            int first = positions.Count;
            positions.AddRange(mesh.Positions.Select(position => position * scale + at));
            normals.AddRange(mesh.Normals);
            colors.AddRange(mesh.Colors);
            triangles.AddRange(mesh.Triangles.Select(corner => corner + first));
        }
        return new([.. positions], [.. normals], [.. colors], [.. triangles]);
    }

    /// <summary>The farm's y runs towards the viewer, the game's z away from it.</summary>
    static Vector3 ToGame(Vector2 cells, float height = 0) => new(cells.X, height, -cells.Y);
}
