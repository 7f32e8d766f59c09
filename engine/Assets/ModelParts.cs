namespace Engine;

/// <summary>The parts of an object that was built from a <see cref="Model"/>, in the order of the model. A <see cref="ModelClip"/> moves them.</summary>
public sealed class ModelParts : Component
{
    readonly SceneObject[] _parts;
    readonly Vector3[] _rest;

    internal ModelParts(SceneObject[] parts)
    {
        _parts = parts;
        _rest = Array.ConvertAll(parts, part => part.Position);
    }

    /// <summary>The model from which the parts were built. Null if the object wasn't built from a model.</summary>
    public Model? Model { get; internal init; }

    public int Count => _parts.Length;

    public SceneObject this[int index] => _parts[index];

    /// <summary>Returns the part with this name, or null if there is none.</summary>
    public SceneObject? Find(string name)
    {
        foreach (var part in _parts)
            if (part.Name == name)
                return part;
        return null;
    }

    /// <summary>Shows the pose at one moment of a movement. The parts stay like this until something else moves them.</summary>
    /// <param name="clip">The movement.</param>
    /// <param name="time">The time in seconds. Times beyond the end of the movement count from its start again.</param>
    public void ShowAt(ModelClip clip, float time)
    {
        var pose = new ModelPose(this);
        pose.Clear();
        clip.Show(Object, time / clip.Seconds % 1, pose, weight: 1);
        pose.Apply();
    }

    /// <summary>Returns the position of a part at rest, relative to its parent.</summary>
    internal Vector3 RestPosition(int index) => _rest[index];
}
