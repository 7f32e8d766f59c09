namespace Corvane;

/// <summary>A manifest without data. It is loaded like the others but does nothing.</summary>
public sealed class BundlerAddAssetFlags : AssetManifest
{
    public override void Initialize() { }
}
