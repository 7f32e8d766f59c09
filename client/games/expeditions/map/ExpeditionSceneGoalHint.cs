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

    /// <summary>What lies nearer to the sides of the window is brought into the middle, in shares of its size.</summary>
    const float ScreenMargin = .2f;

    ExpeditionSceneGrid _grid = null!;
    ExpeditionPlayerMap _map = null!;

    /// <summary>Where the player is being led. Null: nowhere.</summary>
    Hint? _hint;

    /// <summary>The player is led somewhere.</summary>
    public bool HintShown => _hint != null;

    /// <summary>What they have to clear first. Null when it can't be helped by clearing.</summary>
    public ExpeditionObstacleBehaviour? PathObstacle => _hint?.Route.Obstacle;

    public Task ShowNode(IENodeWithHint node) => Lead(() => node.GetHintTargets().Select(_map.GetEntity).OfType<ExpeditionEntityBehaviour>(), showPath: true, node as ExpeditionNode);

    /// <param name="entities">The player needs one of them.</param>
    /// <param name="showPath">Draws the way; else the player is only told what is on it.</param>
    public Task ShowEntities(IReadOnlyList<ExpeditionEntityBehaviour> entities, bool showPath) => Lead(() => entities, showPath);

    /// <summary>Something more important begins.</summary>
    public void InterruptHint() => ClearHint();

    /// <summary>The player taps something else than what they were shown.</summary>
    public void TryCloseHint(EntityBehaviour? entity)
    {
        if (_hint is { } hint && !hint.Route.Signs.Any(sign => sign is ExpeditionObstacleBehaviour && sign == entity))
            ClearHint();
    }

    /// <summary>The player taps the ground.</summary>
    public void TryCloseHint(Vector3 point) => TryCloseHint(_grid[ExpeditionSceneGrid.GetWorldToCellPosition(point)].Entity);

    protected override async Task OnLoadScene()
    {
        _grid = (await ExpeditionSceneGrid.GetAsync(this, Scene))!;
        _map = (await ExpeditionPlayerMap.GetAsync(this, Scene))!;
        // They hear first of what was cleared.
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

    /// <summary>Shows the goal, and then what is in the way.</summary>
    async Task Lead(Func<IEnumerable<ExpeditionEntityBehaviour>> things, bool showPath, ExpeditionNode? node = null)
    {
        ClearHint();
        if (FindRoute(things) is not { } route)
            return;
        var hint = _hint = new(things, showPath, node, route);
        DrawWay(hint);
        await ScreenController.LeaveFor(() => Lead(hint, showPath));
    }

    async Task Lead(Hint hint, bool showPath)
    {
        if (_hint != hint)
            return;
        await ShowSigns(hint);
        if (_hint == hint && showPath)
        {
            await MoveCameraTo(hint.Route.Targets[0]);
            if (hint.Route.Obstacle != null)
                await MainGoalCameraDelay;
        }
        if (_hint == hint && hint.Route.Obstacle is { } obstacle)
            await (showPath ? MoveCameraTo(obstacle) : BringIntoSight(obstacle));
    }

    /// <summary>Leads to the same, as things are now.</summary>
    async Task Refresh(Hint hint)
    {
        if (FindRoute(hint.Things) is not { } route)
        {
            ClearHint();
            return;
        }
        var before = hint.Route;
        hint.Route = route;
        DrawWay(hint);
        CloseSigns(before.Signs.Except(route.Signs));
        await ShowSigns(hint);
        // Whoever is being led there already sees it soon.
        if (_hint == hint && route.Obstacle is { } obstacle && !WorldController.Instance!.CameraController.IsMoving)
            await BringIntoSight(obstacle);
    }

    ExpeditionRoute? FindRoute(Func<IEnumerable<ExpeditionEntityBehaviour>> things)
    {
        var map = ((ExpeditionScene)Scene).SceneData;
        return ExpeditionRoute.Find(_grid, map.passSize, ExpeditionScenes.InstanceReadonly.GetAvatarPosition(map), things());
    }

    void DrawWay(Hint hint)
    {
        hint.Way.DestroyObject();
        hint.Way = hint.ShowPath ? Object.AddChild(new ExpeditionWay(hint.Route.Path)) : null;
    }

    static Task ShowSigns(Hint hint) => Task.WhenAll(hint.Route.Signs.Select(sign => sign.ShowTooltip(canShowHint: hint.ShowPath || sign == hint.Route.Obstacle)).ToArray());

    static void CloseSigns(IEnumerable<ExpeditionEntityBehaviour> signs)
    {
        foreach (var sign in signs)
            sign.Alive()?.CloseTooltip();
    }

    static async Task BringIntoSight(ExpeditionObstacleBehaviour obstacle)
    {
        if (obstacle.TooltipPosition is not { } place || WorldController.Instance is not { } world)
            return;
        var seen = world.WorldToScreenPos(place) / App.Window.Size;
        if (seen.X is < ScreenMargin or > 1 - ScreenMargin || seen.Y is < ScreenMargin or > 1 - ScreenMargin)
            await MoveCameraTo(obstacle);
    }

    static async Task MoveCameraTo(ExpeditionEntityBehaviour entity) => await WorldController.Instance!.CameraController.MoveCameraTo(entity.Object.WorldPosition);

    void ClearHint()
    {
        if (_hint is not { } hint)
            return;
        _hint = null;
        hint.Way.DestroyObject();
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
        else if (hint.Route.Targets.Contains(change.behaviour))
            Lead(hint.Things, hint.ShowPath, hint.Node).Forget();
        else
            Refresh(hint).Forget();
    }

    /// <param name="things">The player needs one of them.</param>
    /// <param name="showPath">The way is drawn.</param>
    /// <param name="node">For which they are needed. None: the player has asked for the things themselves.</param>
    /// <param name="route">As it is now.</param>
    sealed class Hint(Func<IEnumerable<ExpeditionEntityBehaviour>> things, bool showPath, ExpeditionNode? node, ExpeditionRoute route)
    {
        public Func<IEnumerable<ExpeditionEntityBehaviour>> Things => things;
        public bool ShowPath => showPath;
        public ExpeditionNode? Node => node;
        public ExpeditionRoute Route { get; set; } = route;
        public ExpeditionWay? Way { get; set; }
    }
}
