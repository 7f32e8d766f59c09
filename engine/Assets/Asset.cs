namespace Engine;

/// <summary>Loaded or generated content.</summary>
/// <remarks>Who makes it disposes it: the pack for what it loaded, code for what it built (usually through <see cref="Component.Own{T}(T)"/>).
/// A disposed asset counts as destroyed. Drawing with one draws nothing and logs once.
/// GPU memory of a forgotten asset is freed by the main thread after collection and named in the log.</remarks>
public abstract class Asset : IDestroyable, IDisposable
{
    bool _reported;

    public string Name { get; set; } = "";
    public bool IsDestroyed { get; private set; }

    public void Dispose()
    {
        if (IsDestroyed)
            return;
        IsDestroyed = true;
        OnDispose();
    }

    /// <summary>Frees what the asset holds beside managed memory. Runs once.</summary>
    protected virtual void OnDispose() { }

    /// <summary>For pools: a disposed asset lives again.</summary>
    private protected void Revive() => IsDestroyed = false;

    /// <summary>False for a disposed asset, which the log then names once.</summary>
    internal bool IsUsable()
    {
        if (!IsDestroyed)
            return true;
        if (!_reported)
            Log.Warning($"{GetType().Name} '{Name}' is drawn with, but it was disposed.", this);
        _reported = true;
        return false;
    }
}
