namespace Corvane;

/// <summary>A data asset that a provider of bundles loads and registers by its name at the start.</summary>
public abstract class AssetManifest : DataAsset
{
    /// <summary>Raised when the bundles that it came from are given up.</summary>
    public event Action? Disposed;

    /// <summary>Called once, after loading.</summary>
    public abstract void Initialize();

    protected override void OnDispose() => Disposed?.Invoke();
}
