namespace Engine;

/// <summary>The moving parts of a built <see cref="Model"/>, in its order. Movements write to them.</summary>
public sealed class ModelParts : Component
{
    readonly SceneObject[] _parts;
    readonly Vector3[] _rest;

    internal ModelParts(SceneObject[] parts)
    {
        _parts = parts;
        _rest = Array.ConvertAll(parts, part => part.Position);
    }

    /// <summary>What they were built from; null for parts put together by hand.</summary>
    public Model? Model { get; internal init; }

    public int Count => _parts.Length;

    public SceneObject this[int index] => _parts[index];

    /// <summary>The part of that name, on whichever other part it hangs. Null when the model has none.</summary>
    public SceneObject? Find(string name)
    {
        foreach (var part in _parts)
            if (part.Name == name)
                return part;
        return null;
    }

    /// <summary>Brings them to one moment of a movement, in which they stay while nothing else moves them.</summary>
    /// <param name="clip">The movement.</param>
    /// <param name="time">In seconds. Beyond its end it counts from the start again.</param>
    public void ShowAt(ModelClip clip, float time)
    {
        var pose = new ModelPose(this);
        pose.Clear();
        clip.Show(Object, time / clip.Seconds % 1, pose, weight: 1);
        pose.Apply();
    }

    /// <summary>Where the part is when nothing moves it.</summary>
    internal Vector3 RestPosition(int index) => _rest[index];
}
