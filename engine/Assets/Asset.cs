namespace Engine;

/// <summary>The base class of all loaded or generated content, such as textures, models and sounds.</summary>
/// <remarks>The creator of an asset must dispose it. A pack does this for everything it loaded, other code mostly through <see cref="Component.Own{T}(T)"/>.
/// A disposed asset counts as destroyed and can't be drawn any more. The first attempt logs a warning.
/// If an asset is never disposed, its GPU memory is freed after the garbage collection, with a warning in the log.</remarks>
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

    /// <summary>Frees what garbage collection doesn't free, such as GPU memory.</summary>
    protected virtual void OnDispose() { }

    /// <summary>Makes a disposed asset usable again. For assets that a pool reuses.</summary>
    private protected void Revive() => IsDestroyed = false;

    /// <summary>Returns whether the asset can still be drawn. Logs a warning the first time that this is called for a disposed asset.</summary>
    internal bool IsUsable()
    {
        if (!IsDestroyed)
            return true;
        if (!_reported)
            Log.Warning($"{GetType().Name} '{Name}' can't be drawn, because it was disposed.", this);
        _reported = true;
        return false;
    }
}
