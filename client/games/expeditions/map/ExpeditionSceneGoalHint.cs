using Corvane.Gui;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Games;

/// <summary>Leads the player to the nearest of several entities. Draws the path, and puts signs above the entities and the obstacle to clear first.</summary>
public sealed class ExpeditionSceneGoalHint : WorldComponent<ExpeditionSceneGoalHint>
{
    /// <summary>How long the camera shows the goal before it moves to the obstacle that the player must clear first, in seconds.</summary>
    const float MainGoalCameraDelay = 1.5f;

    /// <summary>The width of the window's margins, as a share of its size. The camera moves to an obstacle that is in a margin or outside the window.</summary>
    const float ScreenMargin = .2f;

    ExpeditionSceneGrid _grid = null!;
    ExpeditionPlayerMap _map = null!;

    Hint? _hint;

    public bool HintShown => _hint != null;

    /// <summary>The obstacle that the player must clear to reach the goal of the hint, or null if there is none.</summary>
    public ExpeditionObstacleBehaviour? PathObstacle => _hint?.Route.Obstacle;

    public Task ShowNode(IENodeWithHint node) =>
        Show(() => node.GetHintTargets().Select(_map.GetEntity).OfType<ExpeditionEntityBehaviour>(), showPath: true, node as ExpeditionNode);

    /// <param name="entities">The entities. The player needs only one of them.</param>
    /// <param name="showPath">Whether to draw the path and show the goal. Otherwise, only the obstacle to clear first gets a sign.</param>
    public Task ShowEntities(IReadOnlyList<ExpeditionEntityBehaviour> entities, bool showPath) => Show(() => entities, showPath);

    /// <summary>Stops leading the player to an entity. Called before a quest's first scenario and before a tutorial.</summary>
    public void InterruptHint() => ClearHint();

    /// <summary>Hides the hint, unless the player has clicked an obstacle to which the hint leads.</summary>
    public void TryCloseHint(EntityBehaviour? entity)
    {
        if (_hint is { } hint && !hint.Route.Signs.Any(sign => sign is ExpeditionObstacleBehaviour && sign == entity))
            ClearHint();
    }

    /// <summary>Hides the hint after a click on the map, unless the clicked cell contains an obstacle that the hint marks.</summary>
    public void TryCloseHint(Vector3 point) => TryCloseHint(_grid[ExpeditionSceneGrid.GetWorldToCellPosition(point)].Entity);

    protected override async Task OnLoadScene()
    {
        _grid = (await ExpeditionSceneGrid.GetAsync(this, Scene))!;
        _map = (await ExpeditionPlayerMap.GetAsync(this, Scene))!;
        // The clouds must be updated before the hint when an obstacle is cleared, so they must subscribe first.
        await ExpeditionSceneClouds.GetAsync(this, Scene);
        Own(Expeditions.Follow(OnExpeditionsChanged));
        Own(EventManager.Instance.AddHandler<ExpeditionObstacleBehaviour.ClearObstacleEvent>(OnObstacleClear));
        Own(EventManager.Instance.AddHandler<Scenario.Changed>(change =>
        {
            if (change.scenario.IsActive)
                ClearHint();
        }));
        Own(() => _hint = null);
    }

    async Task Show(Func<IEnumerable<ExpeditionEntityBehaviour>> findGoals, bool showPath, ExpeditionNode? node = null)
    {
        ClearHint();
        if (FindRoute(findGoals) is not { } route)
            return;
        var hint = _hint = new(findGoals, showPath, node, route);
        DrawPath(hint);
        await ScreenController.LeaveFor(() => Present(hint));
    }

    /// <summary>Shows the signs of a new hint, then its goal, and then the obstacle to clear first. Stops if the hint is hidden or replaced.</summary>
    async Task Present(Hint hint)
    {
        if (_hint == hint)
            await ShowSigns(hint);
        if (_hint == hint && hint.ShowPath)
        {
            await MoveCameraTo(hint.Route.Targets[0]);
            if (hint.Route.Obstacle != null)
                await MainGoalCameraDelay;
        }
        if (_hint == hint && hint.Route.Obstacle is { } obstacle)
            await (hint.ShowPath ? MoveCameraTo(obstacle) : BringIntoSight(obstacle));
    }

    /// <summary>Updates the path and the signs of a hint after the map has changed.</summary>
    async Task Refresh(Hint hint)
    {
        if (FindRoute(hint.FindGoals) is not { } route)
        {
            ClearHint();
            return;
        }
        var before = hint.Route;
        hint.Route = route;
        DrawPath(hint);
        CloseSigns(before.Signs.Except(route.Signs));
        await ShowSigns(hint);
        // If the camera is moving, it is already on its way to the goal or the obstacle, and mustn't be redirected.
        if (_hint == hint && route.Obstacle is { } obstacle && !WorldController.Instance!.CameraController.IsMoving)
            await BringIntoSight(obstacle);
    }

    ExpeditionRoute? FindRoute(Func<IEnumerable<ExpeditionEntityBehaviour>> findGoals)
    {
        var map = ((ExpeditionScene)Scene).SceneData;
        return ExpeditionRoute.Find(_grid, map.passSize, ExpeditionScenes.InstanceReadonly.GetAvatarPosition(map), findGoals());
    }

    void DrawPath(Hint hint)
    {
        hint.PathView.DestroyObject();
        hint.PathView = hint.ShowPath ? Object.AddChild(new ExpeditionPathView(hint.Route.Path)) : null;
    }

    static Task ShowSigns(Hint hint) =>
        Task.WhenAll(hint.Route.Signs.Select(sign => sign.ShowTooltip(canShowHint: hint.ShowPath || sign == hint.Route.Obstacle)).ToArray());

    static void CloseSigns(IEnumerable<ExpeditionEntityBehaviour> signs)
    {
        foreach (var sign in signs)
            sign.Alive()?.CloseTooltip();
    }

    static async Task BringIntoSight(ExpeditionObstacleBehaviour obstacle)
    {
        if (obstacle.TooltipPosition is not { } position || WorldController.Instance is not { } world)
            return;
        var seen = world.WorldToScreenPos(position) / App.Window.Size;
        if (seen.X is < ScreenMargin or > 1 - ScreenMargin || seen.Y is < ScreenMargin or > 1 - ScreenMargin)
            await MoveCameraTo(obstacle);
    }

    static async Task MoveCameraTo(ExpeditionEntityBehaviour entity) =>
        await WorldController.Instance!.CameraController.MoveCameraTo(entity.Object.WorldPosition);

    void ClearHint()
    {
        if (_hint is not { } hint)
            return;
        _hint = null;
        hint.PathView.DestroyObject();
        CloseSigns(hint.Route.Signs);
    }

    void OnExpeditionsChanged()
    {
        if (_hint is not { Node: { } node } hint)
            return;
        if (Expeditions.InstanceReadonly.GetNodeState(node) == NodeState.InProgress)
            Refresh(hint).Forget();
        else
            ClearHint();
    }

    void OnObstacleClear(ExpeditionObstacleBehaviour.ClearObstacleEvent change)
    {
        if (_hint is not { } hint)
            return;
        if (!change.fullClear)
            ClearHint();
        // One of the goals is cleared. If there are others, a new hint leads to them.
        else if (hint.Route.Targets.Contains(change.behaviour))
            Show(hint.FindGoals, hint.ShowPath, hint.Node).Forget();
        else
            Refresh(hint).Forget();
    }

    /// <param name="findGoals">Returns the possible goals. The player needs only one of them.</param>
    /// <param name="node">The node for which the player needs the goal, or null.</param>
    sealed class Hint(Func<IEnumerable<ExpeditionEntityBehaviour>> findGoals, bool showPath, ExpeditionNode? node, ExpeditionRoute route)
    {
        public Func<IEnumerable<ExpeditionEntityBehaviour>> FindGoals => findGoals;
        public bool ShowPath => showPath;
        public ExpeditionNode? Node => node;
        public ExpeditionRoute Route { get; set; } = route;
        public ExpeditionPathView? PathView { get; set; }
    }
}
