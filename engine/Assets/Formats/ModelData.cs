namespace Engine.Formats;

/// <summary>A model as its file holds it: rigid parts that form a tree, and the movements made for them.</summary>
/// <param name="Parts">Every part stands after its parent; the first one is the root.</param>
public sealed record ModelData(IReadOnlyList<ModelPart> Parts, IReadOnlyList<ModelMovement> Movements)
{
    /// <summary>Seen from the front, as tall as wide: how much room the model takes at rest.</summary>
    public Bounds Bounds
    {
        get
        {
            var places = new Vector3[Parts.Count];
            var all = Bounds.Empty;
            for (int i = 0; i < Parts.Count; i++)
            {
                places[i] = Parts[i].Position + (i > 0 ? places[Parts[i].Parent] : default);
                if (Parts[i].Mesh is not { } mesh)
                    continue;
                foreach (var position in mesh.Positions)
                    all = all.Join(new(position + places[i], position + places[i]));
            }
            return all;
        }
    }
}

/// <summary>One rigid piece.</summary>
/// <param name="Parent">Index of the part that carries it, -1 for the root.</param>
/// <param name="Position">Where its joint lies, seen from the parent's joint.</param>
/// <param name="Mesh">Null for a part that only carries others. Parts may share one mesh; it is stored and loaded once.</param>
/// <param name="FarMesh">The plainer shape for the map, where a model is small on the screen.</param>
public sealed record ModelPart(string Name, int Parent, Vector3 Position, MeshData? Mesh, MeshData? FarMesh);

/// <summary>Triangles with one colour a vertex. Front faces run clockwise as the viewer sees them.</summary>
public sealed record MeshData(Vector3[] Positions, Vector3[] Normals, Color[] Colors, int[] Triangles)
{
    /// <summary>Texture coordinates, for the few meshes whose material wants them.</summary>
    public Vector2[]? UV { get; init; }
}

/// <summary>A baked movement: poses at even distances in time, from the first moment to the last.</summary>
/// <param name="Events">Seconds from the start, and the name of what happens then.</param>
public sealed record ModelMovement(
    string Name, float Seconds, bool Loops, IReadOnlyList<PartTrack> Tracks, IReadOnlyList<(float At, string Name)> Events);

/// <summary>The poses of one part. Parts without a track stay at rest.</summary>
public sealed record PartTrack(int Part, PartPose[] Poses)
{
    /// <param name="moment">From 0 to 1.</param>
    public PartPose At(float moment)
    {
        float place = Math.Clamp(moment, 0, 1) * (Poses.Length - 1);
        int first = Math.Min((int)place, Poses.Length - 2);
        return PartPose.Between(Poses[first], Poses[first + 1], place - first);
    }
}

/// <summary>How far a part is away from rest.</summary>
public readonly record struct PartPose(Vector3 Shift, Quaternion Turn, Vector3 Scale)
{
    public static PartPose Rest => new(default, Quaternion.Identity, Vector3.One);

    public static PartPose Between(PartPose from, PartPose to, float amount) => new(
        Vector3.Lerp(from.Shift, to.Shift, amount),
        Quaternion.Slerp(from.Turn, to.Turn, amount),
        Vector3.Lerp(from.Scale, to.Scale, amount));
}
