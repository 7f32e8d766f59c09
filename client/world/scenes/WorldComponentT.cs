namespace Corvane.World;

/// <summary>A service of one scene, such as the farm's map or the traffic. All services of a scene load at the same time and can wait for each other.</summary>
public abstract class WorldComponentT : Component, IWorldComponent
{
    readonly TaskCompletionSource _loadSceneCompletion = new();
    readonly HashSet<WorldComponentT> _loadSceneWaiters = [];

    /// <summary>The scene to which the component belongs. Set when loading begins.</summary>
    public GameScene Scene { get; private set; } = null!;

    public abstract Type Type { get; }

    public async Task LoadScene(GameScene scene)
    {
        Scene = scene;
        try
        {
            await OnLoadScene();
            _loadSceneCompletion.TrySetResult();
        }
        catch (Exception failure) when (IsDestroyed && failure is not OperationCanceledException)
        {
            // The game has restarted and destroyed the scene while it was loading.
            var gone = new OperationCanceledException($"The game has restarted while {Type.Name} was loading.", failure);
            _loadSceneCompletion.TrySetException(gone);
            throw gone;
        }
        catch (Exception failure)
        {
            _loadSceneCompletion.TrySetException(failure);
            throw;
        }
    }

    public virtual void WorldLoaded() { }

    protected virtual Task OnLoadScene() => Task.CompletedTask;

    /// <summary>Waits until this component has loaded. If it already waits for <paramref name="waiter"/>, returns immediately to avoid a deadlock.</summary>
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

    /// <summary>Whether another component waits for this one, directly or through others.</summary>
    bool IsWaiting(WorldComponentT other) => _loadSceneWaiters.Any(waiter => waiter == other || waiter.IsWaiting(other));
}
