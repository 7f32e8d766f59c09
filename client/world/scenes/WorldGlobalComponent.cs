namespace Corvane.World;

/// <summary>A service that all scenes of the world share. It is notified whenever a scene loads.</summary>
public abstract class WorldGlobalComponent : IWorldComponent, IDisposable
{
    public abstract Type Type { get; }

    public virtual Task LoadScene(GameScene scene) => Task.CompletedTask;

    public virtual void WorldLoaded() { }

    public virtual void Dispose() { }
}

/// <inheritdoc/>
/// <typeparam name="T">The derived class itself, by which the component is found.</typeparam>
public abstract class WorldGlobalComponent<T> : WorldGlobalComponent where T : WorldGlobalComponent<T>
{
    public sealed override Type Type => typeof(T);

    public static T? Get() => WorldController.Instance?.GetGlobalComponent<T>();
}
