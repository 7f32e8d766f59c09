namespace Corvane;

/// <summary>Lets a model that a negative scale mirrors keep its looks with a positive one: it gets mirrored meshes, which all share that are mirrored alike.</summary>
public sealed class MirrorMesh : Component
{
    static readonly Dictionary<(Mesh Mesh, Matrix4x4 Mirror), Mesh> Mirrored = [];

    /// <summary>Whoever places models calls it, once they stand as they should.</summary>
    public void FlipMesh()
    {
        var sign = Vector3.One;
        for (var thing = Object; thing != null; thing = thing.Parent)
            sign *= new Vector3(SignOf(thing.Scale.X), SignOf(thing.Scale.Y), SignOf(thing.Scale.Z));
        MeshRenderer[] renderers = [.. Object.AllBelow<MeshRenderer>().ToArray().Where(renderer => renderer.Mesh != null)];
        if (sign == Vector3.One || renderers.Length == 0)
            return;
        foreach (var renderer in renderers)
        {
            // Parts may be turned: each is mirrored as the whole is.
            var place = PlaceOf(renderer.Object);
            Matrix4x4.Invert(place, out var back);
            renderer.Mesh = GetMirrored(renderer.Mesh!, place * Matrix4x4.CreateScale(sign) * back);
        }
        Object.Scale *= sign;
    }

    /// <summary>Mirrored twice, a model has its first meshes again.</summary>
    static Mesh GetMirrored(Mesh mesh, Matrix4x4 mirror)
    {
        if (Mirrored.TryGetValue((mesh, mirror), out var known))
            return known;
        var copy = Mirrored[(mesh, mirror)] = mesh.Transformed(mirror);
        Mirrored[(copy, mirror)] = mesh;
        return copy;
    }

    /// <summary>Within this object.</summary>
    Matrix4x4 PlaceOf(SceneObject part) => part == Object
        ? Matrix4x4.Identity
        : Matrix4x4.CreateScale(part.Scale) * Matrix4x4.CreateFromQuaternion(part.Rotation) * Matrix4x4.CreateTranslation(part.Position) * PlaceOf(part.Parent!);

    static float SignOf(float value) => value < 0 ? -1 : 1;
}
