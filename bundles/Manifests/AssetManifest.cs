namespace Corvane;

/// <summary>The base class of data that a provider of bundles loads when it starts. Manifests are found by their names.</summary>
public abstract class AssetManifest : DataAsset
{
    /// <summary>Raised when the manifest is disposed together with its provider.</summary>
    public event Action? Disposed;

    /// <summary>Prepares the manifest for use. Called once, after loading.</summary>
    public abstract void Initialize();

    protected override void OnDispose() => Disposed?.Invoke();
}
