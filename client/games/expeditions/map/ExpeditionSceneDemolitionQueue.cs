using Corvane.Gui;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Games;

/// <summary>Makes the player's avatar clear obstacles one after another. Most other actions of the player empty the queue.</summary>
public sealed class ExpeditionSceneDemolitionQueue : WorldComponent<ExpeditionSceneDemolitionQueue>
{
    readonly Queue<ExpeditionObstacleBehaviour> _queue = [];

    /// <summary>All obstacles that were added since the last call of <see cref="ClearQueue"/>, including cleared ones.</summary>
    readonly HashSet<ExpeditionObstacleBehaviour> _processedObstacles = [];

    /// <summary>Interrupts the work on the current obstacle when the queue is emptied.</summary>
    readonly InterruptibleProcess _process = new();

    /// <summary>Locked while the player is asked to pay for an obstacle. The screen that may open for this mustn't empty the queue.</summary>
    readonly NestedLock _asking = new();

    ExpeditionSceneGrid _grid = null!;
    ExpeditionAvatar _avatar = null!;
    Tween? _demolishAnim;

    /// <summary>Whether the avatar is working. If the queue is emptied, this stays true until the current step of the work has ended.</summary>
    public bool IsActive { get; private set; }

    /// <summary>Returns whether an obstacle was added since the queue was last emptied. The avatar may have cleared it already.</summary>
    public bool IsObstacleInQueue(ExpeditionObstacleBehaviour obstacle) => _processedObstacles.Contains(obstacle);

    public void AddToQueue(ExpeditionObstacleBehaviour obstacle)
    {
        if (!_processedObstacles.Add(obstacle))
            return;
        _queue.Enqueue(obstacle);
        if (!IsActive)
            ResolveQueue().Forget();
    }

    /// <summary>Empties the queue. If the avatar is working, it stops.</summary>
    public void ClearQueue()
    {
        _queue.Clear();
        _processedObstacles.Clear();
        if (!IsActive)
            return;
        _process.Interrupt();
        _avatar.TryInterruptMove();
        _demolishAnim?.Complete();
    }

    protected override async Task OnLoadScene()
    {
        _grid = (await ExpeditionSceneGrid.GetAsync(this, Scene))!;
        _avatar = (await ExpeditionAvatar.GetAsync(this, Scene))!;
        var events = EventManager.Instance;
        Own(events.AddHandler<Scenario.Changed>(OnScenarioChanged));
        Own(events.AddHandler<ExpeditionObstacleBehaviour.ClearObstacleEvent>(OnObstacleClear));
        Own(events.AddHandler<ScreenController.ScreenOpen>(_ => OnScreenOpen()));
        Own(events.AddHandler<WorldController.OnChangeSceneToHome>(_ => ClearQueue()));
        Own(ClearQueue);
    }

    /// <summary>Works until the queue is empty, including obstacles that are added in the meantime.</summary>
    async Task ResolveQueue()
    {
        IsActive = true;
        using var end = new Finally(() => IsActive = false);
        try
        {
            while (!IsDestroyed && _queue.TryDequeue(out var obstacle))
                await DemolishObstacle(obstacle, _process.New());
        }
        catch
        {
            ClearQueue();
            throw;
        }
    }

    /// <summary>Makes the avatar walk to an obstacle and clear it. If the player can't pay for that, empties the queue.</summary>
    /// <param name="token">Interrupted when the queue is emptied. The work then ends after the current step.</param>
    async Task DemolishObstacle(ExpeditionObstacleBehaviour obstacle, InterruptibleProcess.Token token)
    {
        bool canClear = await _avatar.MoveTo(obstacle.GetNearestAvatarPosition(_grid));
        if (canClear && !token.interrupted)
            using (_asking.Lock())
                canClear = await obstacle.CanClear(fullClear: false);
        // New obstacles may already be in the queue, so an interrupted demolition must not empty it again.
        if (token.interrupted)
            return;
        if (!canClear)
        {
            ClearQueue();
            return;
        }
        _demolishAnim = _avatar.PlayDemolishAnim(obstacle);
        await _demolishAnim.Ended;
        if (!token.interrupted)
            await obstacle.Clear();
    }

    void OnScenarioChanged(Scenario.Changed change)
    {
        if (change.scenario.IsActive)
            ClearQueue();
    }

    void OnScreenOpen()
    {
        if (!_asking.Locked)
            ClearQueue();
    }

    /// <summary>If the player's energy was only enough for a part of the obstacle, empties the queue and offers energy for the rest.</summary>
    void OnObstacleClear(ExpeditionObstacleBehaviour.ClearObstacleEvent change)
    {
        if (change.fullClear)
            return;
        ClearQueue();
        // Called only for the offer. To continue, the player must click the obstacle again.
        change.behaviour.CanClear(fullClear: true).Forget();
    }
}
