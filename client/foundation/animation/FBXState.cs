namespace Corvane;

/// <summary>An animation state of a model: a name, and the clips that play at the same time.</summary>
public sealed record FBXState(string name, params Clip[] fbxclips)
{
    public Clip[] additional { get; init; } = [];

    /// <summary>A part of the model that is visible only in this state, or null.</summary>
    public SceneObject? root { get; init; }

    /// <summary>Creates an object that is shown during this state. Used only if <see cref="root"/> is null and the previous state had its own object.</summary>
    public Func<SceneObject>? original { get; init; }

    public int totalClips => fbxclips.Length + additional.Length;

    public IEnumerable<Clip> IterateClips => fbxclips.Concat(additional);
}
