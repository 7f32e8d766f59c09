using Corvane.Story;
using Corvane.World;

namespace Corvane.Games;

/// <summary>Hides the land that the player hasn't reached yet. Cleared obstacles and finished bridges reveal more of it.</summary>
public sealed class ExpeditionSceneClouds : WorldComponent<ExpeditionSceneClouds>
{
    /// <summary>The fog, which decides what the clouds hide. Null until the other parts of the map have loaded.</summary>
    FogOfWar? _fog;

    ExpeditionDrawClouds _drawnClouds = null!;

    /// <summary>Dispatched when the clouds over an entity disappear, and again whenever the map loads.</summary>
    public readonly record struct UncoverEntity(ExpeditionEntityBehaviour entity) : EventManager.IEvent;

    ExpeditionSceneData SceneData => ((ExpeditionScene)Scene).SceneData;

    /// <summary>Reveals all land that can be reached from the avatar's position.</summary>
    public void CalculateClouds()
    {
        if (_fog == null)
            return;
        var uncovered = _fog.Reveal(ExpeditionScenes.InstanceReadonly.GetAvatarPosition(SceneData));
        _drawnClouds.Refresh();
        foreach (var entity in uncovered)
            EventManager.Instance.Dispatch(new UncoverEntity(entity));
    }

    protected override async Task OnLoadScene()
    {
        // The fog depends on the positions of the avatar, the buildings and the obstacles, and the clouds depend on the height of the land.
        var grid = (await ExpeditionSceneGrid.GetAsync(this, Scene))!;
        var avatar = (await ExpeditionAvatar.GetAsync(this, Scene))!;
        await ExpeditionPlayerMap.GetAsync(this, Scene);
        var landscape = (await ExpeditionLandscape.GetAsync(this, Scene))!;
        _fog = new(grid, SceneData.passSize, SceneData.frontierSize);
        if (avatar.LastPosition is { } cell)
            _fog.Open(cell);
        _drawnClouds = Object.AddChild(await ExpeditionDrawClouds.Create(grid, landscape.Terrain!));
        CalculateClouds();
        Own(EventManager.Instance.AddHandler<ExpeditionObstacleBehaviour.ClearObstacleEvent>(change =>
        {
            if (change.fullClear)
                CalculateClouds();
        }));
        Own(EventManager.Instance.AddHandler<Scenario.Changed>(RevealRoutes));
    }

    /// <summary>Reveals the water along the routes on which a scenario moves objects, such as a boat. Does nothing at the end of the scenario.</summary>
    void RevealRoutes(Scenario.Changed change)
    {
        if (!change.scenario.IsActive)
            return;
        foreach (var move in change.scenario.Data.Nodes.OfType<MoveObjectStepData>())
            _fog!.OpenFairway(Array.ConvertAll(move.positions, FieldSpace.ToWorldWithHeight));
        _drawnClouds.Refresh();
    }
}
