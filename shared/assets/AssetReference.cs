namespace Corvane;

/// <summary>
/// Names an asset without holding it. Configuration stores and compares references; loading them is the business of
/// the bundle layer.
/// </summary>
/// <remarks>Two references are equal when they name the same asset, whatever kinds they are. None equals an unbound one.</remarks>
public abstract class AssetReference
{
    /// <summary>The asset's name in the bundles; empty when the reference names nothing.</summary>
    public string guid = "";

    public override bool Equals(object? other) =>
        other is null ? guid.Length == 0 : other is AssetReference reference && reference.guid == guid;

    public override int GetHashCode() => guid.Length == 0 ? 0 : guid.GetHashCode();

    public override string ToString() => guid;

    public static bool operator ==(AssetReference? a, AssetReference? b) =>
        ReferenceEquals(a, b) || (a is null ? b!.Equals(a) : a.Equals(b));

    public static bool operator !=(AssetReference? a, AssetReference? b) => !(a == b);
}
