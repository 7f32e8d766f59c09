namespace Corvane;

/// <summary>Replaces a negative scale of a model by mirrored meshes and a positive scale.</summary>
/// <remarks>The model looks the same. Models with the same mirroring share the meshes.</remarks>
public sealed class MirrorMesh : Component
{
    static readonly Dictionary<(Mesh Mesh, Matrix4x4 Mirror), Mesh> Mirrored = [];

    /// <summary>Replaces the meshes with mirrored ones if the model's scale is negative. Must be called when the model has its final scale.</summary>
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
            // Parts may be rotated, so the mirroring of the whole model is converted to the space of each part.
            var transform = PlaceOf(renderer.Object);
            Matrix4x4.Invert(transform, out var back);
            renderer.Mesh = GetMirrored(renderer.Mesh!, transform * Matrix4x4.CreateScale(sign) * back);
        }
        Object.Scale *= sign;
    }

    /// <summary>Returns the mirrored copy of a mesh. For a mirrored mesh, returns the original.</summary>
    static Mesh GetMirrored(Mesh mesh, Matrix4x4 mirror)
    {
        if (Mirrored.TryGetValue((mesh, mirror), out var known))
            return known;
        var copy = Mirrored[(mesh, mirror)] = mesh.Transformed(mirror);
        Mirrored[(copy, mirror)] = mesh;
        return copy;
    }

    /// <summary>Returns the transformation from the space of a part to that of this object.</summary>
    Matrix4x4 PlaceOf(SceneObject part) => part == Object
        ? Matrix4x4.Identity
        : Matrix4x4.CreateScale(part.Scale)
            * Matrix4x4.CreateFromQuaternion(part.Rotation)
            * Matrix4x4.CreateTranslation(part.Position)
            * PlaceOf(part.Parent!);

    static float SignOf(float value) => value < 0 ? -1 : 1;
}
