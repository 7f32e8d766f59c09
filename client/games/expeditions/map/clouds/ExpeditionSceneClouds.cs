using Corvane.Modules;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Games;

/// <summary>Hides the land where the player hasn't been. It opens with every obstacle that is cleared, and behind every bridge.</summary>
public sealed class ExpeditionSceneClouds : WorldComponent<ExpeditionSceneClouds>
{
    FogOfWar? _fog;
    ExpeditionDrawClouds _drawnClouds = null!;

    /// <summary>Something has come out of the clouds.</summary>
    public readonly record struct UncoverEntity(ExpeditionEntityBehaviour entity) : EventManager.IEvent;

    ExpeditionSceneData SceneData => ((ExpeditionScene)Scene).SceneData;

    /// <summary>Looks around from where the player's traveller is.</summary>
    public void CalculateClouds()
    {
        if (_fog == null)
            return;
        var uncovered = _fog.Reveal(ExpeditionScenes.InstanceReadonly.GetAvatarPosition(SceneData));
        _drawnClouds.Refresh();
        // Who hears of it may change the map.
        foreach (var entity in uncovered)
            EventManager.Instance.Dispatch(new UncoverEntity(entity));
    }

    protected override async Task OnLoadScene()
    {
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
        Own(EventManager.Instance.AddHandler<Scenario.Changed>(change =>
        {
            if (change.scenario.IsActive)
                MakeWay(change.scenario.Data);
        }));
    }

    /// <summary>What sails in a scene can be seen all the way.</summary>
    void MakeWay(ScenarioData scene)
    {
        foreach (var move in scene.Nodes.OfType<MoveObjectStepData>())
            _fog!.OpenFairway(Array.ConvertAll(move.positions, ScenarioStep.ToWorld));
        _drawnClouds.Refresh();
    }
}
