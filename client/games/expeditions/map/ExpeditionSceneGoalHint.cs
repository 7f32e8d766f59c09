using Corvane.Gui;
using Corvane.Modules;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Games;

/// <summary>Leads the player to the nearest of several things: along a way on the ground, and to what has to be cleared first.</summary>
public sealed class ExpeditionSceneGoalHint : WorldComponent<ExpeditionSceneGoalHint>
{
    /// <summary>Seconds for which the goal is seen before what stands in the way.</summary>
    const float MainGoalCameraDelay = 1.5f;

    /// <summary>Signs that can still be told apart.</summary>
    const int MostTargets = 5;

    /// <summary>What lies nearer to the sides of the window is brought into the middle, in shares of its size.</summary>
    const float ScreenMargin = .2f;

    readonly InterruptibleProcess _process = new();
    readonly HashSet<ExpeditionEntityBehaviour> _targets = [];
    ExpeditionSceneGrid _grid = null!;
    ExpeditionPlayerMap _map = null!;

    /// <summary>What it was asked for: a task, or the things themselves.</summary>
    IENodeWithHint? _node;
    IReadOnlyList<ExpeditionEntityBehaviour> _entities = [];

    Vector2Int[] _path = [];
    ExpeditionWay? _way;
    ExpeditionObstacleBehaviour? _pathObstacle;
    bool _showPath, _isShowingPath;

    /// <summary>The player is led somewhere.</summary>
    public bool HintShown { get; private set; }

    /// <summary>What they have to clear first. Null when it can't be helped by clearing.</summary>
    public ExpeditionObstacleBehaviour? PathObstacle => _pathObstacle;

    ExpeditionSceneData SceneData => ((ExpeditionScene)Scene).SceneData;

    Vector2Int AvatarCell => ExpeditionScenes.InstanceReadonly.GetAvatarPosition(SceneData);

    public Task ShowNode(IENodeWithHint node)
    {
        ClearHint();
        _showPath = true;
        return ShowNode(node, showGoal: true);
    }

    /// <param name="entities">The player needs one of them.</param>
    /// <param name="showPath">Draws the way; else the player is only told what is on it.</param>
    public Task ShowEntities(IReadOnlyList<ExpeditionEntityBehaviour> entities, bool showPath)
    {
        ClearHint();
        _showPath = showPath;
        return Show(entities, showGoal: true);
    }

    /// <summary>Something more important begins.</summary>
    public void InterruptHint()
    {
        _process.New();
        _isShowingPath = false;
        ClearHint();
    }

    /// <summary>The player taps something else than what they were shown.</summary>
    public void TryCloseHint(EntityBehaviour? entity)
    {
        if (entity is not ExpeditionObstacleBehaviour obstacle || obstacle != _pathObstacle && !_targets.Contains(obstacle))
            ClearHint();
    }

    /// <summary>The player taps the ground.</summary>
    public void TryCloseHint(Vector3 point) => TryCloseHint(_grid[ExpeditionSceneGrid.GetWorldToCellPosition(point)].Entity);

    protected override async Task OnLoadScene()
    {
        _grid = (await ExpeditionSceneGrid.GetAsync(this, Scene))!;
        _map = (await ExpeditionPlayerMap.GetAsync(this, Scene))!;
        Own(Expeditions.Follow(OnExpeditionsChanged));
        Own(EventManager.Instance.AddHandler<ExpeditionObstacleBehaviour.ClearObstacleEvent>(OnObstacleClear));
        Own(EventManager.Instance.AddHandler<Scenario.Changed>(change =>
        {
            if (change.scenario.IsActive)
                ClearHint();
        }));
    }

    Task ShowNode(IENodeWithHint node, bool showGoal)
    {
        _node = node;
        return Show([.. node.GetHintTargets().Select(_map.GetEntity).OfType<ExpeditionEntityBehaviour>()], showGoal);
    }

    async Task Show(IReadOnlyList<ExpeditionEntityBehaviour> entities, bool showGoal)
    {
        var avatar = ExpeditionAvatar.Get(Scene)!.AvatarPosition;
        ExpeditionEntityBehaviour[] near = [.. entities.Where(entity => entity is { IsDestroyed: false, Spawned: true }).OrderBy(entity => Vector3.Distance(avatar, entity.Object.WorldPosition))];
        _targets.UnionWith(near.Where(entity => entity.IsDiscovered).Take(MostTargets));
        // Signs above the clouds would only tell how much there is. One of them leads on.
        if (_targets.Count == 0)
            _targets.UnionWith(near.Take(1));
        if (_targets.FirstOrDefault() is not { } nearest)
            return;
        (HintShown, _entities) = (true, entities);
        FindPath(nearest);
        // Who is being led there already only learns of the new way.
        if (!showGoal && _isShowingPath)
            return;
        using var locked = ScreenController.LockScreen();
        var token = _process.New();
        _isShowingPath = true;
        try
        {
            await ScreenController.Instance.CloseAllScreens();
            await Task.WhenAll(_targets.Select(target => target.ShowTooltip(_showPath)));
            if (!nearest.IsDiscovered)
                FindPathObstacle();
            if (showGoal && _showPath)
                await ShowGoal(nearest, token);
            if (!token.interrupted && _pathObstacle is { } obstacle)
                await ShowPathObstacle(obstacle, canMoveCamera: !showGoal || !_showPath);
        }
        finally
        {
            if (!token.interrupted)
                _isShowingPath = false;
        }
    }

    async Task ShowGoal(ExpeditionEntityBehaviour goal, InterruptibleProcess.Token token)
    {
        if (token.interrupted)
            return;
        await MoveCameraTo(goal);
        if (_pathObstacle == null)
            return;
        await MainGoalCameraDelay;
        if (!token.interrupted && _pathObstacle is { } obstacle)
            await MoveCameraTo(obstacle);
    }

    async Task ShowPathObstacle(ExpeditionObstacleBehaviour obstacle, bool canMoveCamera)
    {
        await obstacle.ShowTooltip(canShowHint: true);
        if (!canMoveCamera || obstacle.TooltipPosition is not { } place || WorldController.Instance is not { } world)
            return;
        var seen = world.WorldToScreenPos(place) / App.Window.Size;
        if (seen.X is < ScreenMargin or > 1 - ScreenMargin || seen.Y is < ScreenMargin or > 1 - ScreenMargin)
            await MoveCameraTo(obstacle);
    }

    static async Task MoveCameraTo(ExpeditionEntityBehaviour entity) => await WorldController.Instance!.CameraController.MoveCameraTo(entity.Object.WorldPosition);

    /// <summary>What is in the way makes it longer, and so does whatever narrows it.</summary>
    void FindPath(ExpeditionEntityBehaviour goal)
    {
        int passSize = SceneData.passSize;
        var (area, weights) = (_grid.gridRect, GetWeights());
        _path = GridHelper.FindPath(AvatarCell, ExpeditionSceneGrid.GetWorldToCellPosition(goal.Object.WorldPosition), GetCost);
        if (!_showPath)
            return;
        _way.DestroyObject();
        _way = Object.AddChild(new ExpeditionWay(_path));

        float GetCost(Vector2Int cell)
        {
            if (_grid[cell].HasFlag(ExpeditionSceneGrid.Flags.Gate))
                return 0;
            float cost = 0;
            int left = cell.x - passSize / 2, bottom = cell.y + passSize / 2 - passSize + 1;
            for (int x = left; x < left + passSize; x++)
                for (int y = bottom; y < bottom + passSize; y++)
                    cost += area.Contains(new(x, y)) ? weights[(x - area.x) * area.height + y - area.y] : GridHelper.Closed;
            return cost;
        }
    }

    /// <summary>Each cell is asked for by all that lie around it.</summary>
    float[] GetWeights()
    {
        var weights = new float[_grid.gridRect.width * _grid.gridRect.height];
        int index = 0;
        foreach (var cell in _grid.gridRect.Cells)
            weights[index++] = GridHelper.CellWeight(_grid, cell);
        return weights;
    }

    /// <summary>What has to be cleared first: the nearest obstacle to where the way is blocked.</summary>
    void FindPathObstacle()
    {
        _pathObstacle = null;
        int blocked = Array.FindIndex(_path, cell => !_grid[cell].CanMoveAvatar);
        if (blocked < 0)
            return;
        var cell = _path[blocked];
        var step = cell - (blocked > 0 ? _path[blocked - 1] : AvatarCell);
        for (int i = 0; i < SceneData.passSize && _pathObstacle == null; i++)
            _pathObstacle = GridHelper.GetQuad(cell + step * i, SceneData.passSize)
                .Select(place => (Place: place, Obstacle: GetPathObstacle(place))).Where(found => found.Obstacle != null)
                .OrderBy(found => GridHelper.GetDistance(found.Place, cell)).ThenBy(found => found.Obstacle!.EnergyLeft).FirstOrDefault().Obstacle;
        if (_pathObstacle == null)
            Log.Warning($"Cannot find obstacles for position = {cell}");
    }

    ExpeditionObstacleBehaviour? GetPathObstacle(Vector2Int cell) =>
        !_grid[cell].HasClouds && _grid[cell].Entity is ExpeditionObstacleBehaviour obstacle && !_targets.Contains(obstacle) ? obstacle : null;

    void ClearHint()
    {
        if (!HintShown)
            return;
        HintShown = false;
        _way.DestroyObject();
        (_way, _path, _node, _entities) = (null, [], null, []);
        _pathObstacle.Alive()?.CloseTooltip();
        _pathObstacle = null;
        foreach (var target in _targets)
            target.Alive()?.CloseTooltip();
        _targets.Clear();
    }

    /// <summary>Shows the same again, as things are now.</summary>
    Task Refresh(bool showGoal)
    {
        var (node, entities, showPath) = (_node, _entities, _showPath);
        ClearHint();
        _showPath = showPath;
        return node != null ? ShowNode(node, showGoal) : Show(entities, showGoal);
    }

    void OnExpeditionsChanged()
    {
        if (!HintShown || _node is not ExpeditionNode node)
            return;
        if (Expeditions.InstanceReadonly.GetNodeState(node) == NodeState.InProgress)
            Refresh(showGoal: false).Forget();
        else
            ClearHint();
    }

    void OnObstacleClear(ExpeditionObstacleBehaviour.ClearObstacleEvent change)
    {
        if (!HintShown)
            return;
        if (change.fullClear)
            Refresh(showGoal: _targets.Remove(change.behaviour)).Forget();
        else
            ClearHint();
    }
}
