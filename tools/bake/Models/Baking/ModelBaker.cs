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
        var nearMeshes = Split(SoftShade.Bake(near.Soup, source.Shade, .3f, source.ShadeDetail), near.Parts);
        var farMeshes = Split(SoftShade.Bake(far.Soup, source.Shade, .8f, Math.Min(source.ShadeDetail, 2)), near.Parts);
        var parts = near.Parts.Select((part, i) =>
            new ModelPart(part.Name, part.Parent, ToGame(part.Joint - Parent(near.Parts, part).Joint), nearMeshes[i], farMeshes[i]));
        return new([.. parts], [.. source.Movements.Select(movement => movement.Bake(near.Parts))]);
    }

    static KitPart Parent(IReadOnlyList<KitPart> parts, KitPart part) => part.Parent < 0 ? default : parts[part.Parent];

    /// <summary>Converts a point from the kit to the game: scales it, and reverses z, which points towards the viewer only in the kit.</summary>
    public static Vector3 ToGame(Vector3 point) => new Vector3(point.X, point.Y, -point.Z) / UnitsPerCell;

    /// <summary>Returns the index of a triangle's corner in the game. Reversing z turns triangles inside out, so two of their corners are swapped.</summary>
    static int Mirrored(int corner) => corner % 3 == 0 ? corner : corner / 3 * 3 + 3 - corner % 3;

    /// <summary>Returns a mesh for each part, or null for parts without triangles.</summary>
    public static MeshData?[] Split(Soup soup, IReadOnlyList<KitPart> parts)
    {
        var corners = parts.Select(_ => new List<int>()).ToArray();
        for (int triangle = 0; triangle < soup.Count; triangle++)
            if (soup.Parts[triangle] != Soup.Unseen)
                corners[soup.Parts[triangle]].AddRange([Mirrored(triangle * 3), Mirrored(triangle * 3 + 1), Mirrored(triangle * 3 + 2)]);
        return [.. corners.Select((own, part) => own.Count == 0 ? null : new MeshData(
            [.. own.Select(i => ToGame(soup.Positions[i] - parts[part].Joint))],
            [.. own.Select(i => soup.Normals[i] * new Vector3(1, 1, -1))],
            [.. own.Select(i => new Color(soup.Paints[i].R, soup.Paints[i].G, soup.Paints[i].B))],
            [.. Enumerable.Range(0, own.Count)]))];
    }
}
