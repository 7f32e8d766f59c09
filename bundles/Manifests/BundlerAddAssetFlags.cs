namespace Corvane;

/// <summary>A manifest without data. It is loaded like any other manifest but has no effect.</summary>
public sealed class BundlerAddAssetFlags : AssetManifest
{
    public override void Initialize() { }
}
