namespace Corvane;

/// <summary>An asset that starts something when the bundle that holds it has been loaded.</summary>
public abstract class AssetManifest : IDisposable
{
    public event Action? Disposed;

    /// <summary>Called once, after loading.</summary>
    public virtual void Initialize() { }

    public virtual void Dispose() => Disposed?.Invoke();
}
