namespace Corvane.World;

/// <summary>A service of one scene, such as the farm's map or the traffic. All services of a scene load at the same time and can wait for each other.</summary>
public abstract class WorldComponentT : Component, IWorldComponent
{
    readonly TaskCompletionSource _loadSceneCompletion = new();

    readonly HashSet<WorldComponentT> _loadSceneWaiters = [];

    /// <summary>The scene to which the component belongs. Set when loading begins.</summary>
    public GameScene Scene { get; private set; } = null!;

    /// <summary>The type by which the component is found in its scene.</summary>
    public abstract Type Type { get; }

    /// <summary>Loads the component. Called once, by the scene. Derived classes override <see cref="OnLoadScene"/> instead.</summary>
    public async Task LoadScene(GameScene scene)
    {
        Scene = scene;
        try
        {
            await OnLoadScene();
            _loadSceneCompletion.SetResult();
        }
        catch (Exception failure)
        {
            // If the game restarts meanwhile, it destroys the scene. Then any error only means that loading was cancelled.
            bool isCancelled = IsDestroyed && failure is not OperationCanceledException;
            _loadSceneCompletion.SetException(
                isCancelled ? new OperationCanceledException($"The game has restarted while {Type.Name} was loading.", failure) : failure);
        }
        // Throws if loading has failed.
        await _loadSceneCompletion.Task;
    }

    /// <summary>Called when all components of the scene have loaded.</summary>
    public virtual void WorldLoaded() { }

    /// <summary>Loads what the component needs. To use another component here, wait for it with <see cref="WorldComponent{T}.GetAsync"/>.</summary>
    protected virtual Task OnLoadScene() => Task.CompletedTask;

    /// <summary>Waits until this component has loaded, because <paramref name="waiter"/> needs it.</summary>
    /// <remarks>If this component is already waiting for <paramref name="waiter"/>, logs an error and returns. Otherwise, both would wait forever.</remarks>
    internal async Task WaitLoadScene(WorldComponentT waiter)
    {
        if (waiter.IsWaiting(this))
        {
            Log.Error($"{Type.Name} already waits {waiter.Type.Name}");
            return;
        }
        _loadSceneWaiters.Add(waiter);
        using var end = new Finally(() => _loadSceneWaiters.Remove(waiter));
        await _loadSceneCompletion.Task;
    }

    /// <summary>Returns whether <paramref name="other"/> is waiting for this component, directly or through others.</summary>
    bool IsWaiting(WorldComponentT other) => _loadSceneWaiters.Any(waiter => waiter == other || waiter.IsWaiting(other));
}
