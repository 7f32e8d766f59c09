using Engine;
using Engine.Formats;

namespace Corvane.Bake.Models;

/// <summary>Converts the shapes of a <see cref="Kit"/> to a model for the game.</summary>
static class ModelBaker
{
    /// <summary>The length of a farm cell in the units of a <see cref="Kit"/>. In the game it is 1.</summary>
    public const float UnitsPerCell = 1.65f;

    public static ModelData Bake(ModelSource source)
    {
        var (near, far) = source.BuildBoth();
        return Bake(source, near, far);
    }

    public static ModelData Bake(ModelSource source, Kit near, Kit far)
    {
        // The simplified shape gets fewer triangles: only its long edges are halved, and at most twice.
        var nearShape = SoftShade.Bake(near.Soup, source.Shade, shortestEdge: .3f, splits: source.ShadeDetail);
        var farShape = SoftShade.Bake(far.Soup, source.Shade, shortestEdge: .8f, splits: Math.Min(source.ShadeDetail, 2));

        // Both shapes have the same parts, because the same method has built them.
        var kitParts = near.Parts;
        MeshData?[] nearMeshes = Split(nearShape, kitParts), farMeshes = Split(farShape, kitParts);
        var parts = kitParts.Select((part, i) =>
        {
            var parentJoint = part.Parent < 0 ? default : kitParts[part.Parent].Joint;
            return new ModelPart(part.Name, part.Parent, ToGame(part.Joint - parentJoint), nearMeshes[i], farMeshes[i]);
        });
        return new([.. parts], [.. source.Movements.Select(movement => movement.Bake(kitParts))]);
    }

    /// <summary>Returns a mesh for each part, or null for parts without triangles.</summary>
    public static MeshData?[] Split(Soup soup, IReadOnlyList<KitPart> parts)
    {
        var corners = parts.Select(_ => new List<int>()).ToArray();
        for (int triangle = 0; triangle < soup.Count; triangle++)
        {
            int part = soup.Parts[triangle], first = triangle * 3;
            // Reversing z turns triangles inside out, so two of their corners are swapped.
            if (part != Soup.Unseen)
                corners[part].AddRange([first, first + 2, first + 1]);
        }
        return [.. parts.Select((part, i) => corners[i].Count == 0 ? null : CreateMesh(soup, corners[i], part.Joint))];
    }

    /// <summary>Creates the mesh of a part.</summary>
    /// <param name="corners">The indices of the part's corners. Three consecutive ones form a triangle.</param>
    /// <param name="joint">The origin of the mesh.</param>
    static MeshData CreateMesh(Soup soup, List<int> corners, Vector3 joint) => new(
        [.. corners.Select(i => ToGame(soup.Positions[i] - joint))],
        [.. corners.Select(i => soup.Normals[i] * new Vector3(1, 1, -1))],
        [.. corners.Select(i => new Color(soup.Paints[i].R, soup.Paints[i].G, soup.Paints[i].B))],
        [.. Enumerable.Range(0, corners.Count)]);

    /// <summary>Converts a point from the kit to the game: scales it, and reverses z, which points towards the viewer only in the kit.</summary>
    public static Vector3 ToGame(Vector3 point) => new Vector3(point.X, point.Y, -point.Z) / UnitsPerCell;

    /// <summary>Converts a rotation from the kit to the game. Reversing z also reverses rotations about the x and the y axis.</summary>
    public static Quaternion ToGame(Quaternion turn) => new(-turn.X, -turn.Y, turn.Z, turn.W);
}
