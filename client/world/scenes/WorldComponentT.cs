namespace Corvane.World;

/// <summary>A service of one scene: its farm map, its traffic. All of a scene load at the same time, and may wait for one another.</summary>
public abstract class WorldComponentT : Component, IWorldComponent
{
    readonly TaskCompletionSource _loadSceneCompletion = new();
    readonly HashSet<WorldComponentT> _loadSceneWaiters = [];

    /// <summary>The scene that it was loaded for.</summary>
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
            // A restart of the game takes the scene away while it still loads.
            var gone = new OperationCanceledException("The scene is gone.", failure);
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

    /// <summary>Ends when it has loaded.</summary>
    /// <param name="waiter">Who asks. Two that wait for each other would never load: the one that comes second goes on at once.</param>
    internal async Task WaitLoadScene(WorldComponentT waiter)
    {
        if (waiter.IsWaiting(this))
        {
            Log.Error($"{Type.Name} already waits {waiter.Type.Name}");
            return;
        }
        _loadSceneWaiters.Add(waiter);
        try
        {
            await _loadSceneCompletion.Task;
        }
        finally
        {
            _loadSceneWaiters.Remove(waiter);
        }
    }

    /// <summary>The other one waits for this one, or for somebody who does.</summary>
    bool IsWaiting(WorldComponentT other) => _loadSceneWaiters.Any(waiter => waiter == other || waiter.IsWaiting(other));
}
