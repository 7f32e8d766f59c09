namespace Corvane;

/// <summary>An animation state of a model: a name, and the clips that play at the same time. Some states also show an object of their own.</summary>
public sealed record FBXState(string name, params Clip[] fbxclips)
{
    /// <summary>More clips of the state. They are played together with <c>fbxclips</c>, exactly like these.</summary>
    public Clip[] additional { get; init; } = [];

    /// <summary>A part of the model that is visible only in this state, or null. <see cref="StateObject"/> shows and hides it.</summary>
    public SceneObject? root { get; init; }

    /// <summary>Creates an object that replaces that of the previous state. Not used if that state had none, or if this one has a <see cref="root"/>.</summary>
    public Func<SceneObject>? original { get; init; }

    public int totalClips => fbxclips.Length + additional.Length;

    public IEnumerable<Clip> IterateClips => fbxclips.Concat(additional);
}
