using Engine;
using Engine.Formats;

namespace Corvane.Bake.Land;

/// <summary>Plants forests that need only a few meshes. Many trees are drawn at once, and random offsets hide that they stand in rows.</summary>
/// <param name="random">The random generator for the kinds and the offsets of the trees.</param>
/// <param name="readModel">Returns a finished model, or null if none has this name.</param>
/// <param name="distance">The distance between two rows of trees, in cells.</param>
/// <param name="scatter">The range of the random offsets, in cells.</param>
/// <param name="oaks">The share of oaks. All other trees are pines.</param>
sealed class Forest(Random random, Func<string, ModelData?> readModel, float distance, float scatter, float oaks)
{
    /// <summary>The number of trees along each side of a clump. The game draws a clump as one mesh.</summary>
    const int ClumpSide = 4;

    readonly Dictionary<(string, int), (MeshData? Near, MeshData? Far)> _turned = [];
    readonly Dictionary<string, ModelData[]> _kinds = [];

    /// <summary>Plants trees in all forests of an area.</summary>
    /// <param name="reach">The area to search.</param>
    /// <param name="isWood">Whether a tree can stand at a point.</param>
    /// <param name="heightAt">Returns the height of the ground at a point.</param>
    public IEnumerable<ModelPart> Plant(RectInt reach, Func<Vector2, bool> isWood, Func<Vector2, float> heightAt)
    {
        MeshData[] clumps = [.. Enumerable.Range(0, 5).Select(_ => Clump())];
        float size = ClumpSide * distance;
        for (float x = reach.x; x < reach.xMax; x += size)
            for (float y = reach.y; y < reach.yMax; y += size)
            {
                Vector2[] trees = [.. Enumerable.Range(0, ClumpSide * ClumpSide).Select(i => new Vector2(x, y) + Slot(i))];
                if (trees.All(tree => isWood(tree) && heightAt(tree) == 0))
                    yield return new("woods", 0, Scenery.ToGame(new(x, y)), clumps[random.Next(clumps.Length)], null);
                else
                    foreach (var tree in trees)
                        if (isWood(tree))
                            yield return new("tree", 0, Scenery.ToGame(tree + Scatter(), heightAt(tree)), FarTree(), null);
            }
    }

    /// <summary>Returns the meshes of a random variant of a plant, rotated by a random multiple of 90 degrees.</summary>
    /// <param name="model">The name of the model, without the number of the variant.</param>
    /// <param name="isFacingFront">Whether the plant must not be rotated.</param>
    public (MeshData? Near, MeshData? Far) Turned(string model, bool isFacingFront = false)
    {
        if (!_kinds.TryGetValue(model, out var kinds))
        {
            _kinds[model] = kinds = [.. Enumerable.Range(1, 9).Select(kind => readModel(model + kind)).Prepend(readModel(model)).OfType<ModelData>()];
            if (kinds.Length == 0)
                throw new InvalidDataException($"The land needs the model '{model}', which doesn't exist.");
        }
        int kind = random.Next(kinds.Length), quarters = isFacingFront ? 0 : random.Next(4);
        if (!_turned.TryGetValue((model, kind * 4 + quarters), out var meshes))
        {
            var part = kinds[kind].Parts[0];
            _turned[(model, kind * 4 + quarters)] = meshes = (Turn(part.Mesh, quarters), Turn(part.FarMesh, quarters));
        }
        return meshes;
    }

    Vector2 Slot(int index) => new Vector2(index % ClumpSide + .5f, index / ClumpSide + .5f) * distance;

    Vector2 Scatter() => new Vector2(random.NextSingle() - .5f, random.NextSingle() - .5f) * scatter;

    MeshData FarTree() => Turned(random.NextSingle() < 1 - oaks ? "pine" : "oak").Far!;

    MeshData Clump() => Join(Enumerable.Range(0, ClumpSide * ClumpSide)
        .Select(i => (FarTree(), Scenery.ToGame(Slot(i) + Scatter()), .8f + .45f * random.NextSingle())));

    static MeshData? Turn(MeshData? mesh, int quarters)
    {
        if (mesh == null || quarters == 0)
            return mesh;
        var turn = Matrix4x4.CreateRotationY(quarters * MathF.PI / 2);
        return mesh with
        {
            Positions = [.. mesh.Positions.Select(at => Vector3.Transform(at, turn))],
            Normals = [.. mesh.Normals.Select(normal => Vector3.Transform(normal, turn))]
        };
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
}
