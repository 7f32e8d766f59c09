/*
 * Pairs a scene with an object id, because the id alone doesn't tell which map it belongs to; all
 * comparisons end in the typed Equals.
 */
namespace Corvane;

/// <summary>A reference to an object on the map of a certain scene.</summary>
public struct SceneIdRef : IEquatable<SceneIdRef>
{
    public SceneData? scene;
    public SceneId id;

    public readonly bool Empty => scene is null || id == SceneId.None;

    /// <summary>
    /// Two separately loaded copies of one scene count as different.
    /// </summary>
    public readonly bool Equals(SceneIdRef other) => id == other.id && ReferenceEquals(scene, other.scene);

    public override readonly bool Equals(object? other) => other is SceneIdRef reference && Equals(reference);

    /// <summary>
    /// Overflow wraps instead of throwing. Item id 2 with object id 5 gives 2 * 437 + 5 = 879.
    /// </summary>
    public override readonly int GetHashCode() => unchecked((int)(scene?.itemId ?? ItemId.None) * 437 + (int)id);

    public static bool operator ==(SceneIdRef a, SceneIdRef b) => a.Equals(b);
    public static bool operator !=(SceneIdRef a, SceneIdRef b) => !a.Equals(b);
}
