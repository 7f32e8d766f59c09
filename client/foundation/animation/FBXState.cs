namespace Corvane;

/// <summary>What a model does under one name: clips that play together, each at full weight.</summary>
public sealed record FBXState(string name, params Clip[] fbxclips)
{
    public Clip[] additional { get; init; } = [];

    /// <summary>Part of the model that is seen only in this state.</summary>
    public SceneObject? root { get; init; }

    /// <summary>Without a <see cref="root"/>: makes an object to show in place of that of the state before.</summary>
    public Func<SceneObject>? original { get; init; }

    public int totalClips => fbxclips.Length + additional.Length;

    public IEnumerable<Clip> IterateClips => fbxclips.Concat(additional);
}
