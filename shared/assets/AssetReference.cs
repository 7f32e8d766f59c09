namespace Corvane;

/// <summary>Refers to an asset without loading it. The code that needs the asset loads it from the bundles.</summary>
/// <remarks>Two references are equal if they name the same asset, even if their types differ. An empty reference equals null.</remarks>
public abstract class AssetReference
{
    /// <summary>The name of the asset in the bundles, or an empty text if there is none.</summary>
    /// <remarks>Don't change this after the content is loaded, because references are used as keys of dictionaries.</remarks>
    public string guid = "";

    public static bool operator ==(AssetReference? a, AssetReference? b) => (a?.guid ?? "") == (b?.guid ?? "");

    public static bool operator !=(AssetReference? a, AssetReference? b) => !(a == b);

    public override bool Equals(object? other) => other is null or AssetReference && this == (AssetReference?)other;

    /// <summary>Returns the hash code of the name. For an empty reference, it is 0, as for null.</summary>
    public override int GetHashCode() => guid.Length == 0 ? 0 : guid.GetHashCode();

    public override string ToString() => guid;
}

public static partial class Extensions
{
    /// <summary>Returns whether there is no reference, or one that names no asset.</summary>
    public static bool IsNull(this AssetReference? reference) => string.IsNullOrEmpty(reference?.guid);
}
