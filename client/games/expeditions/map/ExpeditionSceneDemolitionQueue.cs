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

    readonly InterruptibleProcess _process = new();
    ExpeditionSceneGrid _grid = null!;
    ExpeditionAvatar _avatar = null!;
    Tween? _demolishAnim;

    /// <summary>Locked while the queue checks that the player can pay for an obstacle. The check may open a screen, which mustn't empty the queue.</summary>
    readonly NestedLock _checking = new();
    readonly NestedLock _working = new();

    public bool IsActive => _working.Locked;

    public bool IsObstacleInQueue(ExpeditionObstacleBehaviour obstacle) => _processedObstacles.Contains(obstacle);

    public void AddToQueue(ExpeditionObstacleBehaviour obstacle)
    {
        if (!_processedObstacles.Add(obstacle))
            return;
        _queue.Enqueue(obstacle);
        if (!IsActive)
            ResolveQueue().Forget();
    }

    public void ClearQueue()
    {
        _queue.Clear();
        _processedObstacles.Clear();
        if (!IsActive)
            return;
        _process.New();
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

    async Task ResolveQueue()
    {
        using var working = _working.Lock();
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

    async Task DemolishObstacle(ExpeditionObstacleBehaviour obstacle, InterruptibleProcess.Token token)
    {
        bool arrived = await _avatar.MoveTo(obstacle.GetNearestAvatarPosition(_grid));
        if (token.interrupted)
            return;
        if (!arrived || !await CanClear(obstacle, fullClear: false))
        {
            ClearQueue();
            return;
        }
        if (token.interrupted)
            return;
        _demolishAnim = _avatar.PlayDemolishAnim(obstacle);
        await _demolishAnim.Ended;
        if (!token.interrupted)
            await obstacle.Clear();
    }

    async Task<bool> CanClear(ExpeditionObstacleBehaviour obstacle, bool fullClear)
    {
        using var checking = _checking.Lock();
        return await obstacle.CanClear(fullClear);
    }

    void OnScenarioChanged(Scenario.Changed change)
    {
        if (change.scenario.IsActive)
            ClearQueue();
    }

    void OnScreenOpen()
    {
        if (!_checking.Locked)
            ClearQueue();
    }

    /// <summary>If the player's energy was only enough for a part of the obstacle, offers more energy and empties the queue.</summary>
    void OnObstacleClear(ExpeditionObstacleBehaviour.ClearObstacleEvent change)
    {
        if (change.fullClear)
            return;
        if (IsActive)
            CanClear(change.behaviour, fullClear: true).Forget();
        ClearQueue();
    }
}
