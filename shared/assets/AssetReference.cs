namespace Corvane;

/// <summary>Refers to an asset without loading it. The code that needs the asset loads it from the bundles.</summary>
/// <remarks>Two references are equal if they name the same asset, even if their types differ. An empty reference equals null.</remarks>
public abstract class AssetReference
{
    /// <summary>The name of the asset in the bundles, or an empty text if there is none.</summary>
    public string guid = "";

    public override bool Equals(object? other) =>
        other is null ? guid.Length == 0 : other is AssetReference reference && reference.guid == guid;

    public override int GetHashCode() => guid.Length == 0 ? 0 : guid.GetHashCode();

    public override string ToString() => guid;

    public static bool operator ==(AssetReference? a, AssetReference? b) =>
        ReferenceEquals(a, b) || (a is null ? b!.Equals(a) : a.Equals(b));

    public static bool operator !=(AssetReference? a, AssetReference? b) => !(a == b);
}

public static partial class Extensions
{
    /// <summary>Returns whether there is no reference, or one that names no asset.</summary>
    public static bool IsNull(this AssetReference? reference) => string.IsNullOrEmpty(reference?.guid);
}
