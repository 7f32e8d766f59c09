namespace Corvane;

/// <summary>Registered like any manifest; it has nothing to do at the start.</summary>
public sealed class BundlerAddAssetFlags : AssetManifest
{
    public override void Initialize() { }
}
