namespace Corvane.World;

/// <summary>A service of the world that outlives its scenes. It takes part in the loading of each.</summary>
public abstract class WorldGlobalComponent : IWorldComponent, IDisposable
{
    public abstract Type Type { get; }

    public virtual Task LoadScene(GameScene scene) => Task.CompletedTask;

    public virtual void WorldLoaded() { }

    public virtual void Dispose() { }
}

/// <inheritdoc/>
/// <typeparam name="T">The class itself, by which it is found.</typeparam>
public abstract class WorldGlobalComponent<T> : WorldGlobalComponent where T : WorldGlobalComponent<T>
{
    public sealed override Type Type => typeof(T);

    public static T? Get() => WorldController.Instance?.GetGlobalComponent<T>();
}
