namespace Corvane;

/// <summary>A manifest without data. The class is only needed to load bundles that contain such a manifest.</summary>
public sealed class BundlerAddAssetFlags : AssetManifest
{
    public override void Initialize() { }
}
