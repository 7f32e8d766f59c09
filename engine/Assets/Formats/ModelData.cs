namespace Engine.Formats;

/// <summary>The content of a model file: a tree of rigid parts, and the movements of these parts.</summary>
/// <param name="Parts">The parts. The first one is the root, and each part comes after its parent.</param>
/// <param name="Movements">The movements, such as walking.</param>
public sealed record ModelData(IReadOnlyList<ModelPart> Parts, IReadOnlyList<ModelMovement> Movements)
{
    /// <summary>The box around the model when all parts are at rest.</summary>
    public Bounds Bounds
    {
        get
        {
            var positions = new Vector3[Parts.Count];
            var all = Bounds.Empty;
            for (int i = 0; i < Parts.Count; i++)
            {
                positions[i] = Parts[i].Position + (i > 0 ? positions[Parts[i].Parent] : default);
                if (Parts[i].Mesh is not { } mesh)
                    continue;
                foreach (var position in mesh.Positions)
                    all = all.Join(new(position + positions[i], position + positions[i]));
            }
            return all;
        }
    }
}

/// <summary>A rigid part of a model.</summary>
/// <param name="Name">The name of the part.</param>
/// <param name="Parent">The index of the part to which this one is attached, or -1 for the root.</param>
/// <param name="Position">The position of the part's joint, relative to the joint of its parent.</param>
/// <param name="Mesh">The mesh, or null for a part that only carries other parts. Parts may share a mesh, which is then stored and loaded once.</param>
/// <param name="FarMesh">A simpler mesh that is shown while the model is small on the screen, or null.</param>
public sealed record ModelPart(string Name, int Parent, Vector3 Position, MeshData? Mesh, MeshData? FarMesh);

/// <summary>The triangles of a mesh, with one colour per vertex. Seen from the front, the corners of each triangle run clockwise.</summary>
public sealed record MeshData(Vector3[] Positions, Vector3[] Normals, Color[] Colors, int[] Triangles)
{
    /// <summary>The texture coordinates of the vertices, or null. Only few materials need them.</summary>
    public Vector2[]? UV { get; init; }
}

/// <summary>A movement of a model, stored as poses at equal intervals of time.</summary>
/// <param name="Name">The name of the movement, such as "walk".</param>
/// <param name="Seconds">The duration.</param>
/// <param name="Loops">Whether the movement was made to be repeated. Animators ignore this: their states have a setting of their own.</param>
/// <param name="Tracks">The poses of each part that moves. An array, because this is faster when hundreds of objects play the movement.</param>
/// <param name="Events">The events during the movement: the time in seconds from the start, and the name.</param>
public sealed record ModelMovement(
    string Name, float Seconds, bool Loops, PartTrack[] Tracks, IReadOnlyList<(float At, string Name)> Events);

/// <summary>The poses of one part during a movement. Parts without a track stay at rest.</summary>
public sealed record PartTrack(int Part, PartPose[] Poses)
{
    /// <summary>Returns the pose at a moment of the movement, mixed from the two nearest poses.</summary>
    /// <param name="moment">The moment, from 0 (start) to 1 (end).</param>
    public PartPose At(float moment)
    {
        float frame = Math.Clamp(moment, 0, 1) * (Poses.Length - 1);
        int first = Math.Min((int)frame, Poses.Length - 2);
        return PartPose.Between(Poses[first], Poses[first + 1], frame - first);
    }
}

/// <summary>How much a part's position, rotation and size differ from those that it has at rest.</summary>
public readonly record struct PartPose(Vector3 Shift, Quaternion Turn, Vector3 Scale)
{
    public static PartPose Rest => new(default, Quaternion.Identity, Vector3.One);

    public static PartPose Between(PartPose from, PartPose to, float amount) => new(
        Vector3.Lerp(from.Shift, to.Shift, amount),
        Quaternion.Slerp(from.Turn, to.Turn, amount),
        Vector3.Lerp(from.Scale, to.Scale, amount));
}
