using Corvane.Gui.Shell;
using Corvane.Modules;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Games;

/// <summary>The land of an expedition. The player's traveller goes where it is tapped.</summary>
public sealed class ExpeditionScene(ExpeditionSceneData data) : GameScene
{
    /// <summary>How much larger people are than in the town: there is less around them.</summary>
    const float PeopleSize = 1.15f;

    readonly ExpeditionLandscape _landscape = new();

    public ExpeditionSceneData SceneData => data;

    /// <summary>Whose map it is. Null when the player has never come here.</summary>
    public ExpeditionData? ExpeditionData => ExpeditionScenes.InstanceReadonly.GetExpedition(data);

    public ActiveExpedition? ActiveExpedition => ExpeditionSystem.GetActiveExpedition(ExpeditionData);

    public override RectF viewArea => new(data.gridRect.x * ExpeditionSceneGrid.CELL_SIZE, data.gridRect.y * ExpeditionSceneGrid.CELL_SIZE, data.gridRect.width * ExpeditionSceneGrid.CELL_SIZE, data.gridRect.height * ExpeditionSceneGrid.CELL_SIZE);

    /// <summary>Known once the land has loaded.</summary>
    public override RectF Reach => _landscape.Terrain?.Reach ?? viewArea;

    public override WorldCameraSettings cameraSettings => new(4, 12, 6);

    public override MainScreen.StateType DefaultMainScreenState => MainScreen.StateType.Expedition;

    protected override void SetCameraStartPosition()
    {
        WorldController.Instance!.CameraController.SetScene(this);
        ExpeditionAvatar.Get(this)!.FocusCamera();
    }

    protected override void AddWorldComponents()
    {
        WorldComponentT[] components =
        [
            _landscape,
            new ExpeditionSceneGrid(data.gridRect, data.IsPassable),
            new GameSceneMovables { entityScale = PeopleSize },
            new ExpeditionPlayerMap(),
            new ExpeditionAvatar(),
            new ExpeditionCharacters(),
            new ExpeditionSceneClouds(),
            new ExpeditionSceneGoalHint(),
            new ExpeditionSceneDemolitionQueue(),
            new SoundWorldComponent(),
        ];
        foreach (var component in components)
            Object.AddChild(component);
    }
}
