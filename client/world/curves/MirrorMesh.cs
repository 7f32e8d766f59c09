namespace Corvane.World;

/// <summary>Replaces the mirroring scale of a placed model by mirrored meshes, which all models share that are mirrored alike.</summary>
public sealed class MirrorMesh : Component
{
    static readonly Dictionary<(Mesh, Vector3), Mesh> Mirrored = [];

    public void FlipMesh()
    {
        var sign = new Vector3(SignOf(Object.Scale.X), SignOf(Object.Scale.Y), SignOf(Object.Scale.Z));
        if (sign == Vector3.One)
            return;
        foreach (var renderer in Object.AllBelow<MeshRenderer>())
            if (renderer.Mesh is { } mesh)
                renderer.Mesh = Mirrored.TryGetValue((mesh, sign), out var known) ? known : Mirrored[(mesh, sign)] = mesh.Scaled(sign);
        Object.Scale *= sign;
    }

    static float SignOf(float value) => value < 0 ? -1 : 1;
}
